#include "spare/friends_demos.h"

#include "backend/bearer_proxy.h"
#include "backend/platform_services.h"
#include "engine/log.h"

namespace Vandrel::Friends {
namespace {

void Say(const std::string& line) { Log(Severity::Info, line); }

template <class E>
bool SayIf(const std::exception_ptr& error, const std::function<std::string(const E&)>& line) {
    try {
        std::rethrow_exception(error);
    } catch (const E& e) {
        Log(Severity::Warning, line(e));
        return true;
    } catch (...) {
        return false;
    }
}

void SayListError(const std::exception_ptr& error) {
    if (!SayIf<CannotListFriendsException>(error, [](const auto& e) { return "Handled Error | Code: " + e.ErrorCode + "-" + e.RawMessage; }))
        Log(Severity::Error, "Unhandled error: " + TextOf(error));
}

void SayInviteError(const std::exception_ptr& error) {
    if (!SayIf<CannotPrepareInvitationException>(error, [](const auto& e) { return std::string("Handled Error | ") + e.what(); }))
        Log(Severity::Error, "Unhandled Error: " + TextOf(error));
}

struct WebClientLogger final : IWebClientLogger {
    void Write(const std::string& tag, const std::string& message) override { Say(tag + "-" + message); }
};

}  // namespace

std::string DemoConfiguration::InvitationLink() const {
    if (dynamicLinkDomain.empty()) return "";
    return dynamicLinkDomain + "/invite?" + (appStoreId.empty() ? "" : "appStoreId=" + appStoreId + "&") + "invitationId=";
}

std::shared_ptr<IWebClient> DemoUtilities::WebClient(const std::string& accessToken) {
    return std::make_shared<ReactiveWebClient>(
        WebClientHooks{{std::make_shared<BearerProxy>(accessToken)}, nullptr, std::make_shared<WebClientLogger>(), nullptr});
}

std::shared_ptr<PlatformServices> DemoUtilities::InitializePlatformServicesWith(const PlatformServices& game, const std::string& accessToken) {
    return std::make_shared<PlatformServices>(game.ApiUrl(), game.GameId(), WebClient(accessToken));
}

std::vector<Friend> InMemoryGetFriends() {
    return {{"recent_interactions", "0", "Mara", "art/rabbit"}, {"application", "1", "Tomas", ""}, {"recent_interactions", "2", "Yuki", "art/panda"},
            {"facebook", "3", "Grandpa Joe", "art/bear"},       {"application", "4", "Amina", ""}, {"facebook", "5", "Luca", "art/frog"}};
}

void FriendsDemo::Show(const Ref<FriendsCollectionWidget>& widget, const std::string& scope) {
    widget->OnFetchingFriends().Subscribe(this, [] { Say("Fetching friends..."); });
    widget->OnFriendsFetched().Subscribe(this, [](const std::vector<Friend>& friends) { Say("Friends Amount " + std::to_string(friends.size())); });
    widget->OnFriendSelected().Subscribe(this, [](const Friend& one) { Say("Friend Selected: " + one.ProviderUserId + "-" + one.Name); });
    widget->OnError().Subscribe(this, SayListError);
    std::vector<FriendsProvider> providers{FriendsProvider::ApplicationProvider()};
    if (!_config->facebookAccessToken.empty()) providers.push_back(FriendsProvider::FacebookProvider(_config->facebookAccessToken));
    providers.push_back(FriendsProvider::RecentInteractionsProvider(scope));
    widget->Use(_parts.friends(*_config));
    widget->FetchFriends(UserId(), providers);
}

void DemoFriendsCollectionWidget::OnStarted() {
    if (_inpSearch) _inpSearch->Changed().Subscribe(this, [this](const std::string& text) { _widget->FilterBy(text); });
    Show(_widget, "game");
}

void DemoFriendSearchWidget::OnStarted() {
    _widget->OnSelectFriendClicked().Subscribe(this, [](const Friend& one) { Say("Friend Selected: " + one.Name); });
    _widget->OnSelectRandomClicked().Subscribe(this, [] { Say("Random Friend Selected"); });
    Show(_widget->Collection(), _config->recentInteractionsScope);
}

void DemoInviteFriendButtonWidget::OnStarted() {
    _widget->OnInviteFriendClicked().Subscribe(this, [] { Say("Preparing Invitation...."); });
    _widget->OnInvitePresented().Subscribe(this, [] { Say("Invitation presented!"); });
    _widget->OnError().Subscribe(this, SayInviteError);
    _widget->Use(_parts.invite(*_config));
    _widget->Load(UserId());
}

}  // namespace Vandrel::Friends
