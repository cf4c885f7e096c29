/*
 * Limits how often the game's own tracking question appears, using a count and a time kept as JSON
 * on the device. Allowing it also records it, so asking twice in a row gives yes, then no.
 */
#include "tracking/tracking_authorisation.h"

#include "backend/player_prefs.h"
#include "engine/log.h"
#include "streams/scheduler.h"

namespace Vandrel::Users {
namespace {

constexpr const char* Key = "Vandrel.IDFA.PrePromptDisplayProperties";

PrePromptDisplayProperties Kept(const IPlayerPrefs& device) {
    const std::string kept = device.GetString(Key, "");
    if (kept.empty()) return {};
    try {
        return FromJson<PrePromptDisplayProperties>(kept);
    } catch (const std::exception& error) {
        // Damaged text counts as never asked; the next yes overwrites it.
        Log(Severity::Warning, std::string("when the player was last asked about tracking: ") + error.what());
        return {};
    }
}

}  // namespace

bool TrackingAuthorisation::CanShowPrePrompt() {
    if (_status == IDFAStatus::Authorized || !ShouldShowPrePrompt()) return false;
    return _status == IDFAStatus::NotDeterminated || _status == IDFAStatus::Unknown;
}

bool TrackingAuthorisation::ShouldShowPrePrompt() {
    const PrePromptDisplayProperties kept = Kept(*_device);
    const DateTime now = Clock::UtcNow();
    // After the first showing the pause is one day, after the second and later ones seven.
    const TimeSpan pause = TimeSpan::FromDays(kept.TimeShown == 1 ? 1 : 7);
    // A count of zero skips the pause, and a negative count blocks the question for good.
    if (kept.TimeShown < 0 || (kept.TimeShown > 0 && now - kept.LastDateTimeShown < pause)) return false;
    _device->Set(Key, ToJson(PrePromptDisplayProperties{kept.TimeShown + 1, now}).ToText());
    return true;
}

}  // namespace Vandrel::Users
