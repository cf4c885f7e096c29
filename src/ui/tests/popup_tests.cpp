#include <gtest/gtest.h>

#include "audio/register.h"
#include "backend/http_errors.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/input.h"
#include "engine/program.h"
#include "foundation/analytic_event.h"
#include "foundation/business_exception.h"
#include "foundation/event_parameters.h"
#include "popups/message_popups.h"
#include "register_parts.h"
#include "shell/error_popup.h"
#include "shell/global_objects.h"
#include "shell/register.h"
#include "texts/register.h"
#include "texts/translator.h"
#include "ui/loading_spinner.h"

namespace Vandrel::Ui {
namespace {

class Home final : public Shell::UnityView {};
Ref<SceneObject> Popups() { return Shell::CanvasUtilities::GetOrInstantiatePopupCanvas(); }

struct PopupTests : testing::Test {
    Program program{Program::Options{.assets = HOUSE_ASSETS}};
    Lifetime life;
    std::shared_ptr<IMessagePopup> messages = std::make_shared<MessagePopups>();
    std::vector<std::string> told;

    PopupTests() {
        RegisterTexts();
        RegisterAudio();
        Shell::RegisterShell();
        RegisterPopups();
        const Ref<Shell::Navigator> navigator =
            Shell::Navigator::WithRootView(SceneObject::Create("Home", Shell::CanvasUtilities::GetOrInstantiateScreenCanvas())->Add<Home>())
                .ParentTransform(Shell::CanvasUtilities::GetOrInstantiateScreenCanvas())
                .OverlayParentTransform(Shell::CanvasUtilities::GetOrInstantiatePopupCanvas())
                .Build();
        navigator->StartNavigation();
        Shell::UnityGlobalObjectsProvider::SetMainNavigator(navigator);
    }
    void Ask(const std::string& title, const std::string& neutral = "TID_cancel") {
        messages
            ->Show({.title = title,
                    .positiveLabel = "TID_accept",
                    .neutralLabel = neutral,
                    .onClose =
                        [=, this](bool accepted) {
                            told.push_back(title + (accepted ? " yes" : " no"));
                            if (title == "two") throw std::runtime_error("an answer that fails keeps no other message from its turn");
                        }})
            .Subscribe(life, [=, this] { told.push_back(title + " closed"); });
        program.Advance(TimeSpan::FromSeconds(0.6));
    }
    // Twice, as impatient fingers do.
    void Tap(const char* button) {
        for (int i = 0; i < 2; ++i) Popups()->Find(std::string("DefaultPopup/Box/Buttons/") + button)->Get<Button>()->Click();
        program.Advance(TimeSpan::FromSeconds(1));
    }
    std::string Title() { return Popups()->Find("DefaultPopup/Box/Title/Label")->Get<Text>()->Value(); }
    using Told = std::vector<std::string>;
};

TEST_F(PopupTests, MessagesAreShownOneAfterTheOtherAndEachIsAnsweredOnce) {
    Ask("one");
    Ask("two", "");
    Ask("three");
    EXPECT_EQ(Title(), "ONE");
    Tap("Positive");
    EXPECT_EQ(std::exchange(told, {}), (Told{"one yes", "one closed"}));
    EXPECT_EQ(Title(), "TWO");
    EXPECT_FALSE(Popups()->Find("DefaultPopup/Box/Buttons/Neutral")->ActiveSelf()) << "of the message before";
    Input::Press(Key::Back);
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_EQ(std::exchange(told, {}), (Told{"two no", "two closed"}));
    Tap("Neutral");
    EXPECT_EQ(told, (Told{"three no", "three closed"}));
    EXPECT_FALSE(messages->IsActive());
    Ask("four");
    EXPECT_TRUE(messages->IsActive());
}

TEST_F(PopupTests, AMessageMayTakeTheScreenBeneathAlongUnlessTheBackKeyClosesIt) {
    const Ref<Home> offer = SceneObject::Create("Offer", Popups())->Add<Home>();
    Shell::UnityGlobalObjectsProvider::GetMainNavigator()->PushOverlayView(offer);
    const auto ask = [this] {
        messages->Show({.title = "no video", .neutralLabel = "TID_accept", .goBackWhenOutAnim = true, .useOverlay = false}).Subscribe(life);
        program.Advance(TimeSpan::FromSeconds(0.6));
    };
    ask();
    Input::Press(Key::Back);
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_FALSE(messages->IsActive());
    EXPECT_TRUE(offer->HasNavigator());
    ask();
    Tap("Neutral");
    EXPECT_FALSE(messages->IsActive());
    EXPECT_FALSE(offer->HasNavigator());
}

TEST_F(PopupTests, ErrorsThatComeTogetherShareAPopupAndAreAllTriedAgain) {
    ServiceProvider::MessagePopup.Provide([this] { return messages; });
    std::vector<std::string> reported;
    EventsProvider::On<AnalyticEvent>().Subscribe(life, [&](const std::shared_ptr<const AnalyticEvent>& event) {
        const auto place = event->Parameters.find("placement");
        reported.push_back(event->EventKey() + (place == event->Parameters.end() ? "" : " " + place->second.AsString()));
    });
    const auto fail = [this](const std::exception_ptr& error, const char* name) {
        ServiceProvider::ErrorPopupProvider()->OpenInAppErrorPopUp(error, "Shop", "TID_error", "TID_exception_fallback", "TID_retry", [this, name] {
            told.push_back(name);
            if (*name == 'a') throw std::runtime_error("a retry that fails keeps no other from its turn");
        });
    };
    const auto say = [] { return Popups()->Find("DefaultPopup/Box/Message")->Get<Text>()->Value(); };
    fail(std::make_exception_ptr(NetworkNotReachable()), "a");
    fail(std::make_exception_ptr(std::runtime_error("x")), "b");
    program.Advance(TimeSpan::FromSeconds(0.6));
    EXPECT_EQ(reported, (Told{"err_in_app Network", "err_in_app Shop"}));
    const std::string connection = say();
    Input::Press(Key::Back);
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_EQ(std::exchange(told, {}), (Told{"a", "b"})) << "however it is closed";
    EXPECT_FALSE(messages->IsActive());

    fail(std::make_exception_ptr(std::runtime_error("x")), "c");
    program.Advance(TimeSpan::FromSeconds(0.6));
    EXPECT_NE(say(), connection);
    Tap("Positive");
    EXPECT_EQ(told, Told{"c"});

    fail(std::make_exception_ptr(HttpWebResponseError("http://127.0.0.1/backend", {507, "", {}})), "d");
    program.Advance(TimeSpan::FromSeconds(0.6));
    EXPECT_EQ(say(), Translation::TranslatorProvider::GetTranslator()->Translate("TID_nothing_kept"))
        << "a full disk isn't a matter of the connection";
    Tap("Positive");
    const HttpWebResponseError old("http://127.0.0.1/backend", {426, R"({"Jxv-Required-Version":"9"})", {}});
    fail(std::make_exception_ptr(InitializationException("LoadLives", std::make_exception_ptr(old))), "e");
    program.Advance(TimeSpan::FromSeconds(0.6));
    EXPECT_EQ(say(), Translation::TranslatorProvider::GetTranslator()->Translate("TID_notification_forced_update_qzv"))
        << "nor is an old version, which a stage of the start may be told";
}

TEST_F(PopupTests, ASpinnerThatIsAskedForTwiceGoesAtOnce) {
    const std::shared_ptr<ILoadingSpinner> spinner = ServiceProvider::LoadingSpinner();
    const auto spins = [this] {
        program.Advance(TimeSpan::FromSeconds(0.5));
        const Ref<SceneObject> shown = Popups()->Find("SpinnerLoadingView");
        return shown && shown->ActiveInScene();
    };
    spinner->Hide();
    spinner->Show();
    spinner->Show();
    EXPECT_TRUE(spins());
    spinner->Hide();
    EXPECT_FALSE(spins());
    spinner->Hide();
    spinner->Show();
    EXPECT_TRUE(spins()) << "and comes back";
    spinner->Hide();
    spinner->Show();
    EXPECT_TRUE(spins()) << "also while it is still leaving";

    const Ref<Shell::Navigator> navigator = Shell::UnityGlobalObjectsProvider::GetMainNavigator();
    navigator->PushView(SceneObject::Create("Shop", Shell::CanvasUtilities::GetOrInstantiateScreenCanvas())->Add<Home>());
    program.Advance(TimeSpan::FromSeconds(0.5));
    spinner->Hide();
    navigator->PopView();
    EXPECT_FALSE(spins()) << "hidden while a screen lay over it";
}

}  // namespace
}  // namespace Vandrel::Ui
