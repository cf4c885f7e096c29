#include "session/actions.h"

#include "analytics/event_tagger.h"
#include "shell/navigation_service.h"
#include "shell/parts.h"
#include "start/view_context.h"
#include "users/user_account.h"

namespace Vandrel::Shell {

Maybe<Users::User> GetUserProfile::Execute() { return _userAccountService->Get(); }

Observable<Unit> LogoutProfile::Execute() {
    return _userAccountService->Logout().Do([tagger = _eventTagger, amplitude = _amplitude] {
        amplitude->ForgetPlayer();
        tagger->CleanUserProperties();
        tagger->SetUserId("");
    });
}

void NavigateToLogin::Execute() {
    Navigate(NavigationService::GetOrCreateInstance<ApplicationEntryView>(), {.type = NavigationType::REPLACE_AS_ROOT, .destroyOnUnload = true});
}

std::shared_ptr<IStartUpJobs> MakeStartUpJobs(std::vector<std::function<Observable<Unit>()>> jobs) {
    return std::make_shared<StartUpJobs>(std::move(jobs));
}

Observable<Unit> StartUpJobs::Execute() {
    std::vector<Observable<Unit>> jobs;
    for (const auto& job : _jobs) jobs.push_back(Observable<Unit>::Defer(job).TakeLast().DefaultIfEmpty());
    return Merge(jobs);
}

}  // namespace Vandrel::Shell
