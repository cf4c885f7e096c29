#include "account_ui/email_login_form.h"
#include "engine/input.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "tests/support/accounts.h"
#include "users/parts.h"

namespace Vandrel::Users {
namespace {

struct FormTests : testing::Test, Accounts {
    Program program{Program::Options{.assets = HOUSE_ASSETS}};
    Lifetime life;
    Ref<EmailLoginFormWidget> form;
    std::vector<std::string> heard;

    FormTests() {
        RegisterAccountWidgets();
        const Ref<SceneObject> canvas = SceneObject::Create("Canvas");
        canvas->StretchOverParent();
        canvas->Add<Canvas>();
        form = InstantiateAs<EmailLoginFormWidget>("Views/LoginForm", canvas);
        form->Load(users, "en");
        form->OnLoggedIn().Subscribe(life, [this](const User& user) { heard.push_back(user.GetIdentityFor("email")->Id); });
        form->OnError().Subscribe(life, [this](std::exception_ptr error) { heard.push_back(TextOf(error)); });
        Do(account->InitUser());
    }
    template <class T>
    void Do(const Observable<T>& stream) {
        stream.Subscribe(life, [] {});
        program.Advance(TimeSpan::FromSeconds(1));
    }
    void Submit(const char* field, const std::string& text) {
        Object(field)->Get<TextInput>()->SetValue("");
        Object(field)->Get<TextInput>()->Focus();
        Input::Type(text);
        Input::Press(Key::Enter);
        program.Advance(TimeSpan::FromSeconds(1));
    }
    void Tap(const char* button) {
        Object(button)->Get<Button>()->Click();
        program.Advance(TimeSpan::FromSeconds(1));
    }
    Ref<SceneObject> Object(const std::string& path) { return form->Object()->Find(path); }
    bool Shows(const std::string& path) { return Object(path)->ActiveInScene(); }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
};

using Texts = std::vector<std::string>;

TEST_F(FormTests, AnAddressIsEnoughUnlessTheAccountHasAPassword) {
    Submit("First/Email", " ana @example.org\u00a0");
    EXPECT_EQ(Heard(), Texts{"ana@example.org"});

    Do(account->ChangePassword({"secret1"}));
    Do(account->Logout());
    Submit("First/Email", "ana@example.org");
    EXPECT_EQ(Heard(), Texts{}) << "that a password is needed is no error";
    EXPECT_TRUE(Shows("Second") && !Shows("First"));
    Submit("Second/Password", "Secret1");
    EXPECT_EQ(Heard(), Texts{"Invalid Credentials"});
    EXPECT_TRUE(Shows("Second/Help/Wrong"));
    Tap("Second/Forgot");
    EXPECT_TRUE(Shows("Second/Help/WasReset"));
    Tap("Second/Back");
    EXPECT_TRUE(Shows("First") && !Shows("Second"));
    Tap("First/GoOn");
    EXPECT_EQ(Object("Second/Password")->Get<TextInput>()->Value(), "");
    Submit("Second/Password", "secret1");
    EXPECT_EQ(Heard(), Texts{"ana@example.org"});
}

TEST_F(FormTests, MistakesAreToldWhereTheyWereMadeAndTwoTapsMakeOneAccount) {
    Submit("First/Email", "ana@example");
    EXPECT_TRUE(Shows("First/Note/Invalid"));
    EXPECT_EQ(Heard(), Texts{"Email ana@example is not valid"});
    form->Login("one@example.org");
    form->Login("two@example.org");
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_EQ(Heard(), Texts{"one@example.org"});
    EXPECT_FALSE(Shows("First/Note/Invalid"));
    server->SetAnswering(false);
    Submit("First/Email", "three@example.org");
    EXPECT_EQ(Heard().size(), 1u);
    server->SetAnswering(true);
    Tap("First/GoOn");
    EXPECT_EQ(Heard(), Texts{"three@example.org"}) << "after a failure it works again";
}

}  // namespace
}  // namespace Vandrel::Users
