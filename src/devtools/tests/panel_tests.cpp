#include <gtest/gtest.h>

#include "audio/register.h"
#include "backend/settings.h"
#include "devtools/register.h"
#include "engine/scene.h"
#include "panel/debug_panel.h"
#include "stand_ins/headless.h"
#include "texts/register.h"

namespace Vandrel::Devtools {
namespace {

struct Ana final : Users::IUserAccountService {
    Maybe<Users::User> Get() override { return {}; }
    Observable<Users::UserId> GetUserIdAsync() override { return Observable<Users::UserId>::Empty(); }
    Observable<Unit> Logout() override { return Observable<Unit>::Empty(); }
    Users::UserId GetUserId() override { return {"ana"}; }
    Observable<Unit> InitUser() override { return Observable<Unit>::Empty(); }
    bool HasIdentityWithProvider(const std::string&) override { return false; }
    Users::UserEmail GetUserEmail() override { return {}; }
    bool IsLoggedOnlyWithFacebook() override { return false; }
    bool IsLoggedWithFacebook() override { return false; }
    Users::UserName GetUserName() override { return {}; }
    std::string GetPictureUrl() override { return {}; }
    Observable<Unit> ChangePassword(const Users::EmailPassword&) override { return Observable<Unit>::Empty(); }
};
struct Logout final : Shell::ILogoutProfile {
    Subject<Unit> leaves;
    Observable<Unit> Execute() override { return leaves; }
};
struct Login final : Shell::INavigateToLogin {
    int times = 0;
    void Execute() override { ++times; }
};

// Otherwise the other server would see the player's token, and his last requests.
TEST(Panel, GoesToAnotherServerOnceThePlayerHasLeftThisOne) {
    Program program(Headless());
    RegisterTexts();
    RegisterAudio();
    RegisterDevtools();
    const auto view = InstantiateAs<DebugPanelView>("Devtools/Overlay");
    const auto logout = std::make_shared<Logout>();
    const auto login = std::make_shared<Login>();
    int forgotten = 0;
    const DebugPanelPresenter presenter(view, {logout, std::make_shared<Ana>(), login, nullptr, [&] { ++forgotten; }});
    const auto press = [&](const char* button) {
        view->Object()->Find("Panel")->SetActive(true);
        for (const Ref<Button>& one : view->Object()->AllInChildren<Button>(true))
            if (one->Object()->Name() == button) one->Click();
    };
    const auto game = [] { return QlvSettings::GetStringOrDefault("BackendUrl"); };
    const auto platform = [] { return QlvSettings::GetStringOrDefault("UrlPrefix"); };

    press("GameCustom");
    press("GameStaging");  // too late
    EXPECT_EQ(game(), "");
    logout->leaves.OnNext();
    EXPECT_EQ(game(), "http://127.0.0.1:8080/backend");
    EXPECT_EQ(platform(), "http://127.0.0.1:8080/platform/games/");
    EXPECT_EQ(login->times, 1);

    logout->leaves = {};
    press("GameStaging");
    logout->leaves.OnError(std::runtime_error("no connection"));
    EXPECT_EQ(game(), "http://127.0.0.1:8081/backend") << "a server that is down keeps nobody";
    EXPECT_EQ(std::pair(forgotten, login->times), std::pair(1, 2));

    view->Object()->Find("Panel/List/View/Content/Servers/LeaveAlone/Switch")->Get<Toggle>()->Set(true);
    press("GameProd");
    EXPECT_EQ(game(), "");
    EXPECT_EQ(platform(), "http://127.0.0.1:8081/platform/games/");
    EXPECT_EQ(login->times, 2);
}

}  // namespace
}  // namespace Vandrel::Devtools
