#include "views/screen/board_finish.h"

#include "ads/ads_provider.h"
#include "board/game_events.h"
#include "engine/scene.h"
#include "localisation_audio_ui/audio.h"
#include "localisation_audio_ui/translator.h"

namespace Vandrel::Board {

Observable<Unit> BoardFinishView::Show(const BoardDefinition& next, int firstLevel, int lastLevel) {
    _closed = Subject<Unit>();
    Object()->SetActive(true);
    _titleText->SetValue(Translation::TranslatorProvider::GetTranslator()->Translate(next.BoardNameTid));
    _levelsText->RefreshByPosition({std::to_string(firstLevel), std::to_string(lastLevel)});
    _imageContainer->DestroyChildren();
    Instantiate(_decorations->GetBoardFinishImage(next.Id), _imageContainer);
    ServiceProvider::AudioContext()->PlayFxSound(Audio::AudioClipProvider::GetFxClip("Qlv_win_map_SFX"));
    EventsProvider::NotifyEvent()->Execute(GameEventProvider::BoardUnlockWith(std::to_string(next.BoardNumber)));
    _shown.Clear();
    _animator->WaitPlayed("Show").ContinueWith(_continueButton->Clicked().Take(1)).Subscribe(_shown, [this] { Leave(); });
    return _closed.AsObservable();
}

void BoardFinishView::Leave() {
    _animator->SetTrigger("hide");
    _animator->WaitPlayed("Hide").Subscribe(_shown, [this] {
        ServiceProvider::AdsProvider()->Hide(Ads::AdsSpaceId::DashboardBanner);
        const Subject<Unit> closed = _closed;
        Object()->SetActive(false);
        closed.OnNext(Unit());
        closed.OnCompleted();
    });
}

}  // namespace Vandrel::Board
