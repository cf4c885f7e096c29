#pragma once

#include "foundation/json_record.h"
#include "users/tracking.h"

namespace Vandrel {
class ILocalPlayerPrefs;
}

namespace Vandrel::Users {

// How often the game's own question was allowed, and when last.
struct PrePromptDisplayProperties {
    int TimeShown = 0;
    DateTime LastDateTimeShown;
    void Fields(JsonFields& f) { f("timeShown", TimeShown)("lastSeenDate", LastDateTimeShown); }
};

// Answers for a system that never asks anybody, or, given another status, for one that does: at the first start, a day
// later, then once a week.
class TrackingAuthorisation final : public ITrackingAuthorisation {
public:
    TrackingAuthorisation(std::shared_ptr<ILocalPlayerPrefs> device, IDFAStatus status)
        : TrackingAuthorisation(std::move(device), status, Observable<IDFAStatus>::Return(status)) {}
    TrackingAuthorisation(std::shared_ptr<ILocalPlayerPrefs> device, IDFAStatus status, Observable<IDFAStatus> question)
        : _device(std::move(device)), _status(status), _question(std::move(question)) {}
    bool CanShowPrePrompt() override;
    Observable<IDFAStatus> Request() override { return _question; }

private:
    bool ShouldShowPrePrompt();  // a yes counts as shown
    std::shared_ptr<ILocalPlayerPrefs> _device;
    const IDFAStatus _status;
    Observable<IDFAStatus> _question;
};

}  // namespace Vandrel::Users
