#include "account_ui/delete_account.h"
#include "account_ui/email_login_form.h"
#include "audio/register.h"
#include "engine/input.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "register_parts.h"
#include "spare/account_widgets.h"
#include "spare/register.h"
#include "tests/support/accounts.h"
#include "texts/register.h"
#include "texts/translator.h"

namespace Vandrel::Users {
namespace {

struct FormTests : testing::Test, Accounts {
    Program program{Program::Options{.assets = HOUSE_ASSETS}};
    Lifetime life;
    Ref<EmailLoginFormWidget> form;
    std::vector<std::string> heard;

    FormTests() {
        RegisterTexts();
        RegisterAudio();
        RegisterAccountWidgets();
        RegisterSpare();
        Translation::TranslatorProvider::InitTranslator("en");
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
    EXPECT_NE(Object("Second/Letter")->Get<Text>()->Value().find(folder + "/letters"), std::string::npos) << "no mail is sent";
    Submit("Second/Password", "Secret1");
    EXPECT_TRUE(Shows("Second/Forgot") && !Shows("Second/Letter"));
    Heard();
    Tap("Second/Back");
    EXPECT_TRUE(Shows("First") && !Shows("Second"));
    Tap("First/GoOn");
    EXPECT_TRUE(Shows("Second/Forgot") && !Shows("Second/Letter"));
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

// The widgets for screens of a host's own.
struct AccountPageTests : FormTests {
    Ref<SceneObject> page;

    AccountPageTests() {
        Submit("First/Email", "ana@example.org");
        page = Instantiate("Demo/Account", form->Object()->Parent());
    }
    void Press(const char* button) {
        page->Find(button)->Get<Button>()->Click();
        program.Advance(TimeSpan::FromSeconds(1));
    }
    std::string TextOf(const char* path) {
        const Ref<Text> text = page->Find(path)->Get<Text>();
        return text->Object()->ActiveInScene() ? text->Value() : "";
    }
};

TEST_F(AccountPageTests, ANewPasswordIsTypedTwice) {
    page->Find("Password")->Get<ChangePasswordFormWidget>()->Load(users, "ana@example.org");
    const auto type = [this](const char* first, const char* second) {
        page->Find("Password/New")->Get<TextInput>()->SetValue(first);
        page->Find("Password/Again")->Get<TextInput>()->SetValue(second);
        Press("Password/Save");
        return TextOf("Password/Error") + TextOf("Password/Changed");
    };
    EXPECT_EQ(type("secret1", ""), "") << "not yet complete";
    EXPECT_EQ(type("secret1", "Secret1"), "These two aren’t the same");
    EXPECT_EQ(type("12345", "12345"), "Six characters or more, please");
    EXPECT_EQ(type("secret", "secret"), "Your new password is saved");
    program.Advance(TimeSpan::FromSeconds(4));
    EXPECT_EQ(TextOf("Password/Changed"), "");
    EXPECT_FALSE(page->Find("Password/Save")->Get<Button>()->Interactable());

    const auto logout = page->Find("Logout")->Get<LogoutButtonWidget>();
    logout->Load(users);
    logout->OnError().Subscribe(life, [this](std::exception_ptr error) { heard.push_back(Vandrel::TextOf(error)); });
    Heard();
    Press("Logout");
    EXPECT_FALSE(session->IsAuthenticated());
    Press("Logout");
    EXPECT_EQ(Heard(), Texts{"You are trying to log out a non authenticated user"});
    Submit("First/Email", "ana@example.org");
    EXPECT_TRUE(Shows("Second")) << "the account has a password now";
}

TEST_F(AccountPageTests, AnAccountOfAnotherGameIsOfferedToThoseWhoHaveNoneHere) {
    struct Storage : ISharedStorageService {
        std::string text;
        std::string GetAccountsAsJson() override { return text; }
        void SaveAccounts(const std::string& json) override { text = json; }
    };
    shared = std::make_shared<Storage>();
    StartGame();
    const auto widget = page->Find("Unify")->Get<UserUnificationConfirmationWidget>();
    widget->OnSharedAccountFound().Subscribe(life, [this](const SharedAccount& account) { heard.push_back("offers " + account.GameId); });
    widget->OnCannotUnify().Subscribe(life, [this] { heard.push_back("none"); });
    widget->OnError().Subscribe(life, [this](std::exception_ptr error) { heard.push_back(Vandrel::TextOf(error)); });
    widget->OnUserConfirmUnification().Subscribe(life, [this](const SharedAccount& account) { heard.push_back(account.GameId); });
    Heard();
    widget->Load(users, "vandrel");
    Press("Unify/Yes");
    EXPECT_EQ(Heard(), (Texts{"none", "Cannot confirm unification due there is no shared account"}));
    const SharedAccountsService accounts(shared);
    accounts.Share({"chess", "1", Credentials("a", "r"), "Eva", {}});
    accounts.Share({"cards", "2", Credentials("b", "s"), "Ben", {}});
    widget->Load(users, "vandrel");
    EXPECT_EQ(TextOf("Unify/Yes/Content/Label") + ", " + TextOf("Unify/No/Content/Label"), "Continue as Ben, I’m not Ben");
    Press("Unify/Yes");
    EXPECT_EQ(Heard(), (Texts{"offers cards", "cards"}));
    accounts.Share({"Vandrel", "3", Credentials("c", "t"), "Ana", {}});
    widget->Load(users, "vandrel");
    EXPECT_EQ(Heard(), Texts{"none"});
    shared->SaveAccounts("{");
    widget->Load(users, "vandrel");
    EXPECT_EQ(Heard().size(), 1u) << "whoever offers it hears why not";
}

TEST(DeleteAccountTests, TheHelpCentreHearsWhoAsks) {
    struct Info : SupportInfoProvider {
        std::vector<std::pair<std::string, std::string>> Get() override {
            return {{"device", "My phone"}, {"email", "a+b&c@example.org"}, {"userid", ""}};
        }
    };
    Info info;
    const std::string address = UnityDeleteAccountWidget::Page(info);
    EXPECT_EQ(address.substr(address.find('?')), "?topic=delete_account&device=My%20phone&email=a%2Bb%26c%40example.org&userid=");
}

}  // namespace
}  // namespace Vandrel::Users
