#include "backend/accessors.h"
#include "backend/player_identity.h"
#include "backend/settings.h"
#include "backend/web_client.h"
#include "engine/tour.h"
#include "shell/error_popup.h"
#include "start.h"
#include "users/session_manager.h"

namespace ServiceProvider = Vandrel::ServiceProvider;

namespace {

int unanswered = 0;

// As a screen does it: who fails tells the player, and tries again when told to.
void Send() {
    ServiceProvider::WebClient()
        ->Get(Vandrel::QlvSettings::GetStringOrDefault("BackendUrl") + "/users/:userId/utcTime")
        ->ReplacePathParam("userId", ServiceProvider::PlayerIdentity()->UserId())
        ->Send()
        .Subscribe(
            Vandrel::ForTheProcess, [] { --unanswered; },
            [](std::exception_ptr error) {
                ServiceProvider::ErrorPopupProvider()->OpenInAppErrorPopUp(error, "Tour", "TID_error", "TID_exception_fallback", "TID_retry", Send);
            });
}

bool Request(const std::vector<std::string>& words) {
    const int count = words.size() == 2 ? std::atoi(words[1].c_str()) : 0;
    if (count < 1) throw std::invalid_argument("write: request 2");
    unanswered += count;
    for (int i = 0; i < count; ++i) Send();
    return true;
}

// refuse token: as if it had grown old; refuse session: as if a new one couldn't be had either
bool Refuse(const std::vector<std::string>& words) {
    const auto session = Vandrel::Users::SessionManager::Default();
    session->UpdateCredentials({"refused", words.at(1) == "token" ? session->RefreshToken() : "refused"});
    return true;
}

}  // namespace

void AddRequestCommands() {
    Vandrel::Tour::AddCommand("refuse", Refuse);
    Vandrel::Tour::AddCommand("request", Request);
    Vandrel::Tour::AddCommand("answered", [](const std::vector<std::string>&) { return unanswered == 0; });
}
