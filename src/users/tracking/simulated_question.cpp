/*
 * Plays the system's tracking question with a popup and keeps the answer in the device's
 * preferences. Asking first reads the stored answer and shows the popup only if that gives
 * NotDeterminated. The chosen button closes the popup, stores its text and yields the status, so
 * the text written here must stay readable by ParseAuthorization.
 */
#include "tracking/simulated_question.h"

#include <charconv>

#include "backend/player_prefs.h"
#include "engine/template.h"
#include "shell/canvases.h"

namespace Vandrel::Users {
namespace {

constexpr const char* Key = "Vandrel.IDFAStatus.Editor";

}  // namespace

IDFAStatus ParseAuthorization(const std::string& answer) {
    // The position is the stored code, so 0 is Denied and 1 is Authorized. Reordering would change
    // the meaning of answers already kept.
    constexpr IDFAStatus Codes[] = {IDFAStatus::Denied, IDFAStatus::Authorized, IDFAStatus::NotDeterminated, IDFAStatus::Restricted,
                                    IDFAStatus::NotSupported};
    std::size_t code = 0;
    // Without a colon, find returns npos and min falls back to the full size; "1:FakeId" gives
    // length 1.
    const std::size_t length = std::min(answer.find(':'), answer.size());
    const auto [end, error] = std::from_chars(answer.data(), answer.data() + length, code);
    if (error != std::errc() || end != answer.data() + length) return IDFAStatus::NotDeterminated;  // damaged: as if nobody had been asked
    return code < std::size(Codes) ? Codes[code] : IDFAStatus::Unknown;
}

IDFAStatus SimulatedStatus(const ILocalPlayerPrefs& device) { return ParseAuthorization(device.GetString(Key, "")); }

Observable<IDFAStatus> AskAsTheSystemWould(std::shared_ptr<ILocalPlayerPrefs> device) {
    // Deferred, so the stored answer is read at each subscription and not when the observable is
    // made.
    return Observable<IDFAStatus>::Defer([device] {
        const IDFAStatus known = SimulatedStatus(*device);
        if (known != IDFAStatus::NotDeterminated) return Observable<IDFAStatus>::Return(known);
        const auto canvas = Shell::CanvasBuilder::GetCanvas().WithId("system").WithName("System").WithSortOrder(900).Create();
        const auto popup = InstantiateAs<IDFAEditorNativePopup>(Template<"IDFA/IDFAEditorNativePopup">, canvas);
        const auto keep = [device](const char* answer, IDFAStatus status) {
            // Copying the pointer is enough, as the answers passed in are string literals.
            return [=] {
                device->Set(Key, answer);
                return status;
            };
        };
        return popup->OnAllowed()
            .Select(keep("1:FakeId", IDFAStatus::Authorized))
            .Merge(popup->OnDenied().Select(keep("0", IDFAStatus::Denied)))
            .Take(1);
    });
}

Observable<Unit> IDFAEditorNativePopup::Choice(const Ref<Button>& button) const {
    return button->Clicked().Do([popup = Object()] { popup->Destroy(); });
}

}  // namespace Vandrel::Users
