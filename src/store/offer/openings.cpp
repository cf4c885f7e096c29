#include "offer/openings.h"

#include "backend/game_settings.h"
#include "board/player.h"
#include "foundation/analytic_event.h"
#include "foundation/event_parameters.h"
#include "store/switches.h"
#include "streams/scheduler.h"

namespace Vandrel::Store {

void OpenProgressiveIapPopUp::Execute(bool isAutomatic) {
    if (const Maybe<IapProgress> progress = _offer->Known()) {
        _notifyEvent->Execute(AnalyticEvent::With(AnalyticType::Navigation, "progressive_iap_screen", false,
                                                  {{"type", progress->ContainsAnyStageWithRewardedVideo() ? "multivideo" : "piap"},
                                                   {"is_automatic", isAutomatic},
                                                   {"reward_configuration", progress->GetStagesRewardConfiguration()}}));
    }
    _open();
}

bool ProgressiveIAPService::IsWanted() const {
    return Switches::ProgressiveOffer(*_parts.settings) && Switches::ProgressiveOfferOpensItself(*_parts.settings);
}

void ProgressiveIAPService::TryOpenPIAP() {
    const int neededLevel = Switches::LevelOfProgressiveOffer(*_parts.settings, 1);
    if (_hasOpened || !IsWanted() || _parts.player()->Get().HighestLevelCompleted < neededLevel) return;
    _asked.Clear();
    const bool isKnown = _parts.offer->Known().HasValue();
    _parts.offer->Fetch().Subscribe(_asked, [this, isKnown](const Maybe<IapProgress>& progress) {
        if (!progress || progress->IsProgressCompleted() || progress->ExpirationDate <= Clock::UtcNow()) return;
        if (progress->ContainsAnyStageWithRewardedVideo() && !_parts.offer->IsVideoAvailable()) return;
        if (!isKnown && !_parts.isBoardInFront()) return;  // it came late: the player does something else by now
        _hasOpened = true;
        _parts.open->Execute(true);
    });
}

Observable<bool> ProgressiveIAPService::Get() {
    return Observable<bool>::Start([this] {
        const Maybe<IapProgress> progress = _parts.offer->Known();
        return progress && !progress->IsProgressCompleted() && IsWanted();
    });
}

}  // namespace Vandrel::Store
