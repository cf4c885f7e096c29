/*
 * Turns an exception into one analytics event, one log line and one popup, and runs the fitting
 * actions when that popup closes. The public methods wrap the exception where needed and meet in
 * Open, which lets Describe, Look and WordOfServer find out what to report and what to show. While
 * a popup is open, further errors are still reported and logged, but they add no more than their
 * ways out to _ways. Closing the popup leads to Go, or to _startAgain when the server has said
 * that the session is over.
 */
#include "navigation/error_popup.h"

#include "analytics/event_catalogue.h"
#include "backend/http_errors.h"
#include "engine/log.h"
#include "foundation/business_exception.h"
#include "streams/lifetime.h"
#include "ui/default_popup.h"

#include <cxxabi.h>

namespace Vandrel::Shell {
namespace {

// Open compares with this key to learn that the session is over, so no other branch of
// WordOfServer may return the same text.
constexpr const char* SessionIsOver = "TID_exception_fallback";

struct Told {
    std::string type, message;
    bool network = false;
};
// Rethrows the error to get at its dynamic type. A null pointer gives an empty Told, and something
// not derived from std::exception gets the type "unknown" and no message.
Told Look(const std::exception_ptr& error) {
    Told told;
    if (!error) return told;
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        int status = 0;
        // __cxa_demangle allocates with malloc, hence std::free. It returns null when it fails,
        // and then the raw name is used.
        const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(typeid(e).name(), nullptr, nullptr, &status), std::free);
        told.type = name ? name.get() : typeid(e).name();
        told.message = e.what();
        told.network = dynamic_cast<const NetworkNotReachable*>(&e) || dynamic_cast<const NetworkException*>(&e) ||
                       dynamic_cast<const HttpWebResponseError*>(&e) || dynamic_cast<const TimeoutError*>(&e);
    } catch (...) {
        told.type = "unknown";
    }
    return told;
}

// What the server itself said is the matter, or nothing.
std::string WordOfServer(const std::exception_ptr& error) {
    // Unwraps one BusinessException after another until a server's answer turns up. Null and other
    // kinds of error end in the empty string, on which Open chooses another text.
    try {
        if (error) std::rethrow_exception(error);
    } catch (const HttpWebResponseError& answer) {
        // The first match counts: an answer with status 507 that also asks for a newer version is
        // told as the update.
        if (WantsNewerVersion(answer.Response)) return "TID_notification_forced_update_qzv";
        if (answer.StatusCode == 507) return "TID_nothing_kept";
        if (IsSessionOver(answer)) return SessionIsOver;
    } catch (const BusinessException& stage) {
        return WordOfServer(stage.InnerException);
    } catch (...) {}
    return "";
}

struct Report {
    std::string key = "in_app", placement;
    std::exception_ptr error, source;
};
// A network error inside a wrapper is reported as itself, so that analytics and the player hear of the connection.
Report Describe(const std::exception_ptr& exception) {
    Report report;
    report.error = exception;
    try {
        if (exception) std::rethrow_exception(exception);
    } catch (const BusinessException& e) {
        report.key = e.GetEventKey();
        report.placement = e.Placement;
        report.source = e.InnerException;
    } catch (...) {}
    // Looks one wrapper deep. A BusinessException with placement "Shop" around a TimeoutError
    // gives the TimeoutError as error, "Network" as placement and no source, with the wrapper's
    // key kept. Around an error that isn't of the network, the report stays as it was filled
    // above.
    const std::exception_ptr& suspect = report.source ? report.source : report.error;
    if (Look(suspect).network) return {report.key, "Network", suspect, {}};
    return report;
}

}  // namespace

void ErrorPopupProvider::OpenErrorPopUp(std::exception_ptr exception, const std::string& title, const std::string& message,
                                        const std::string& buttonLabel, std::function<void()> onRetry) {
    Open(exception, title, message, buttonLabel, {std::move(onRetry), {}});
}

void ErrorPopupProvider::Open(std::exception_ptr exception, const std::string& title, const std::string& message, const std::string& buttonLabel,
                              Ways ways) {
    const Report report = Describe(exception);
    const Told told = Look(report.error);
    _notifyEvent->Execute(Analytics::AnalyticsEventsProvider::Exception(report.key, report.error, report.placement));
    Log(Severity::Error, told.type + ": " + told.message + (report.source ? " (" + Look(report.source).type + ")" : ""));

    const std::string word = WordOfServer(report.error);
    const bool sessionIsOver = word == SessionIsOver;  // every other try would be refused, too: only a new start can tell who plays
    // Has to be worked out before ways is moved from in the next line.
    const bool canLeave = ways.Leave && !sessionIsOver;
    // Kept even if a popup is already open, since closing that one answers for this error, too.
    if (ways.Retry) _ways.push_back(std::move(ways));
    if (_open) return;
    // The server's word goes before the connection text, and that before the caller's message.
    Ui::Message popup{title,
                      !word.empty()                   ? word
                      : report.placement == "Network" ? "TID_connection_problem"
                                                      : message,
                      sessionIsOver ? "TID_reload" : buttonLabel,
                      canLeave ? "TID_exit" : "",
                      {}};
    // Holds this provider by a bare pointer, so the provider has to outlive the popup.
    popup.onClose = [this, sessionIsOver](bool again) {
        if (!sessionIsOver) return Go(again);
        _open = false;
        _ways.clear();
        _startAgain();
    };
    _messages->Show(popup).Subscribe(ForTheProcess);
    _open = true;
}

// A retry that fails asks for its popup again, and keeps no other from its turn.
void ErrorPopupProvider::Go(bool again) {
    // _open is cleared and _ways emptied before the first call, because a retry may come back
    // through Open. It then gets a new popup and a place in the new list, not in the one being
    // walked.
    _open = false;
    for (const Ways& ways : std::exchange(_ways, {})) {
        try {
            (again || !ways.Leave ? ways.Retry : ways.Leave)();
        } catch (...) {
            Log(Severity::Error, "trying again: " + TextOf(std::current_exception()));
        }
    }
}

void ErrorPopupProvider::OpenInAppErrorPopUp(std::exception_ptr exception, const std::string& placement, const std::string& title,
                                             const std::string& message, const std::string& buttonLabel, std::function<void()> onRetry,
                                             std::function<void()> onLeave) {
    // Goes to Open directly, as OpenErrorPopUp has no parameter for a way to leave.
    Open(std::make_exception_ptr(InAppException(placement, exception)), title, message, buttonLabel, {std::move(onRetry), std::move(onLeave)});
}
void ErrorPopupProvider::OpenInitializationErrorPopUp(std::exception_ptr exception, const std::string& placement, const std::string& title,
                                                      const std::string& message, const std::string& buttonLabel, std::function<void()> onRetry) {
    OpenErrorPopUp(std::make_exception_ptr(InitializationException(placement, exception)), title, message, buttonLabel, std::move(onRetry));
}
void ErrorPopupProvider::OpenGenericInAppErrorPopUp(std::exception_ptr exception, const std::string& placement) {
    // An empty retry isn't put into _ways, so for this error the button just closes the popup.
    OpenInAppErrorPopUp(exception, placement, "TID_error", "TID_exception_fallback", "TID_continue_", {});
}
void ErrorPopupProvider::OpenGenericInitializationErrorPopUp(std::exception_ptr exception, const std::string& placement) {
    OpenInitializationErrorPopUp(exception, placement, "TID_error", "TID_exception_fallback", "TID_continue_", {});
}

}  // namespace Vandrel::Shell
