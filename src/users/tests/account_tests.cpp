#include <httplib.h>

#include <filesystem>
#include <thread>

#include "backend/kept_requests.h"
#include "backend/platform_services.h"
#include "backend/player_prefs.h"
#include "engine/preferences.h"
#include "foundation/analytic_event.h"
#include "foundation/application_settings.h"
#include "profile/pictures.h"
#include "profile/profile_services.h"
#include "shared/shared_storage.h"
#include "signin/facebook_service.h"
#include "streams/scheduler.h"
#include "stand_ins/identity.h"
#include "tests/support/accounts.h"
#include "spare/tutorial_progress.h"
#include "tutorial/tutorials.h"

namespace Vandrel::Users {
namespace {

struct AccountTests : testing::Test, Accounts {
    MainLoop loop;
    Lifetime life;

    template <class T>
    std::string Outcome(const Observable<T>& stream) {
        const auto outcome = std::make_shared<std::string>("nothing");  // some streams go on afterwards
        stream.Subscribe(
            life, [=] { *outcome = "done"; }, [=](const std::exception& error) { *outcome = error.what(); });
        loop.Settle();
        loop.Advance(TimeSpan::FromSeconds(7));
        loop.Settle();
        return *outcome;
    }
    std::string Login(const std::string& email, const std::string& password = "") {
        return Outcome(users->LoginWithEmailCredentials(email, password, "en"));
    }
};

TEST_F(AccountTests, AGuestBecomesAPlayerWhoComesBackAfterARestart) {
    EXPECT_EQ(Outcome(account->InitUser()), "done");
    const std::string guest = session->UserId();
    EXPECT_TRUE(account->GetUserId().IsEmpty()) << "a guest without a name counts as nobody";

    EXPECT_EQ(Login("ana.lopez@example.org", "secret1"), "done");
    const std::string ana = account->GetUserId().Value;
    EXPECT_NE(ana, guest);
    EXPECT_EQ(account->GetUserName().Value, "Ana Lopez");
    EXPECT_EQ(account->GetUserEmail().Value, "ana.lopez@example.org");
    EXPECT_TRUE(session->User()->IsNew);

    const auto before = *session->User();
    StartGame();
    EXPECT_EQ(*session->User(), before);
    EXPECT_EQ(Outcome(account->InitUser()), "done");
    EXPECT_EQ(account->GetUserId().Value, ana);
    EXPECT_NE(session->AccessToken(), before.Credentials.AccessToken);

    EXPECT_EQ(Outcome(account->Logout()), "done");
    EXPECT_TRUE(account->GetUserId().IsEmpty());
    EXPECT_EQ(session->PreviousUser()->Id, ana);
    EXPECT_EQ(Login("ana.lopez@example.org"), "Invalid Credentials");
    EXPECT_EQ(Login("ana.lopez@example.org", "secret1"), "done");
    EXPECT_EQ(account->GetUserId().Value, ana);
    EXPECT_FALSE(session->User()->IsNew);
}

TEST_F(AccountTests, AUserWhomTheServerForgotMakesWayForAGuest) {
    EXPECT_EQ(Outcome(account->InitUser()), "done");
    EXPECT_EQ(Login("ana@example.org"), "done");
    const std::string ana = session->UserId();

    server->SetAnswering(false);
    EXPECT_NE(Outcome(account->InitUser()), "done");
    EXPECT_EQ(session->UserId(), ana) << "without a network nobody is thrown out";

    ForgetServer();
    StartServer();
    StartGame();
    EXPECT_EQ(Outcome(account->InitUser()), "done");
    EXPECT_TRUE(account->GetUserId().IsEmpty());
    EXPECT_EQ(session->PreviousUser()->Id, ana);
    EXPECT_EQ(Login("ana@example.org"), "done") << "and the guest can log in";
}

TEST_F(AccountTests, WhoPlaysWithoutAnAccountOutlivesARefusedToken) {
    Outcome(account->InitUser());
    for (const char* email : {"guest@guest-1234ab.example.org", "ana@example.org"}) {
        Login(email);
        const std::string player = account->GetUserId().Value;
        session->UpdateCredentials(Credentials("expired", "expired"));
        EXPECT_EQ(Outcome(account->InitUser()), "done");
        EXPECT_EQ(account->GetUserId().Value, account->GetUserEmail().IsGuest() ? player : "") << "others can type their address";
    }
}

TEST_F(AccountTests, AGuestOutlivesAStartWithAnotherServer) {
    Outcome(account->InitUser());
    Login("guest@guest-1234ab.example.org");
    const std::string guest = account->GetUserId().Value;

    Server::LocalServer other({.data = folder + "-other", .assets = HOUSE_ASSETS});
    platform = other.UrlPrefix();
    StartGame();
    EXPECT_EQ(Outcome(account->InitUser()), "done");
    EXPECT_TRUE(account->GetUserId().IsEmpty());
    Login("ana@example.org");
    const std::string ana = account->GetUserId().Value;
    platform = "";
    StartGame();
    EXPECT_EQ(Outcome(account->InitUser()), "done");
    EXPECT_EQ(account->GetUserId().Value, guest);
    platform = other.UrlPrefix();
    StartGame();
    EXPECT_EQ(account->GetUserId().Value, ana);
    EXPECT_EQ(asked, 0);
    std::filesystem::remove_all(folder + "-other");
}

TEST_F(AccountTests, OnlyTheServersOwnWordAndThePlayersEndAGuestsJourney) {
    Outcome(account->InitUser());
    Login("guest@guest-1234ab.example.org");
    const std::string guest = account->GetUserId().Value;

    httplib::Server between;              // somebody on the way, who knows no such page; then a server that is ahead of the game
    between.set_keep_alive_max_count(1);  // else it would stop only after a pause
    std::string says;
    between.Post(".*", [&](const httplib::Request&, httplib::Response& response) {
        response.status = 401;
        response.set_content(says, "application/json");
    });
    const int port = between.bind_to_any_port("127.0.0.1");
    std::thread listening([&] { between.listen_after_bind(); });
    const std::string own = server->UrlPrefix();
    platform = "http://127.0.0.1:" + std::to_string(port) + "/platform/games/";
    Secrets::Delete("Vandrel.Platform.SeparateServers");  // as an earlier version left it: one record for all
    for (const char* body : {"<html>", R"({"Jxv-Required-Version":"9"})"}) {
        says = body;
        StartGame();
        EXPECT_NE(Outcome(account->InitUser()), "done");
        EXPECT_EQ(account->GetUserId().Value, guest);
    }
    says = "";
    StartGame();
    EXPECT_EQ(Outcome(account->InitUser()), "nothing") << "a server may refuse without words";
    EXPECT_EQ(std::exchange(asked, 0), 1);
    between.stop();
    listening.join();

    platform = "";
    ForgetServer();
    StartServer();
    StartGame();
    EXPECT_EQ(asked, 0);
    EXPECT_EQ(Outcome(account->InitUser()), "nothing");
    EXPECT_EQ(asked, 1);
    answer.OnNext(false);
    loop.Advance(TimeSpan::FromSeconds(1));
    EXPECT_EQ(asked, 2) << "who doesn't want to begin anew tries again";
    EXPECT_EQ(account->GetUserId().Value, guest);
    answer.OnNext(true);
    loop.Advance(TimeSpan::FromSeconds(1));
    EXPECT_TRUE(account->GetUserId().IsEmpty());
    EXPECT_EQ(session->LastGuest(), "guest@guest-1234ab.example.org");
}

TEST_F(AccountTests, TokensLieAmongTheSecretsAndUnreadableRecordsCountAsAbsent) {
    const char* const key = "Vandrel.Platform.User";
    Preferences::SetString(key, R"({"ID":"7","credentials":{"accessToken":"a","refreshToken":"r"},"more":1})");
    StartGame();
    EXPECT_EQ(*session->User(), User::NewGuest("7", "a", "r"));
    EXPECT_FALSE(Preferences::Has(key));
    for (const char* text : {"{", R"({"id":"7","credentials":{"accessToken":"","refreshToken":"r"}})", "[]"}) {
        Secrets::Set(key, text);
        StartGame();
        EXPECT_FALSE(session->HasUser()) << text;
    }
}

TEST_F(AccountTests, LogoutWaitsForThoseWhoMustFinishFirst) {
    EXPECT_EQ(Outcome(account->Logout()), "You are trying to log out a non authenticated user");
    Outcome(account->InitUser());
    Login("ana@example.org");
    const std::string ana = session->UserId();
    Subject<Unit> saved;
    std::vector<std::string> calls;
    session->AddOnBeforeLogoutCallback([&](const User& user) { return calls.push_back(user.Id), saved.AsObservable(); });
    session->AddOnBeforeLogoutCallback([&](const User&) { return calls.push_back("second"), Observable<Unit>::Return(Unit()); });
    EXPECT_EQ(Outcome(account->Logout()), "nothing");
    EXPECT_EQ(calls, std::vector<std::string>{ana});
    EXPECT_EQ(session->UserId(), ana);
    saved.OnCompleted();
    loop.Settle();
    EXPECT_EQ(calls.size(), 2u);
    EXPECT_NE(session->UserId(), ana);
}

TEST_F(AccountTests, WhoCameInWithFacebookLeavesItToo) {
    struct Step : IAccountStep {
        int runs = 0;
        Observable<Unit> Execute() override { return ++runs, Observable<Unit>::Return(Unit()); }
    };
    const auto facebook = std::make_shared<Step>();
    const auto social = [this] { return session->IsAuthenticated(); };  // as a fact about whoever plays now
    std::string forgotten;
    PlatformUserAccountServiceAdapter leaving(users, LogoutEffects{social, facebook, [&](const std::string& userId) { forgotten = userId; }},
                                              nullptr);
    Outcome(account->InitUser());
    Login("ana@example.org");
    const std::string ana = session->UserId();
    EXPECT_EQ(Outcome(leaving.Logout()), "done");
    EXPECT_EQ(facebook->runs, 1);
    EXPECT_EQ(forgotten, ana);
}

TEST_F(AccountTests, ThePlayersProfileAndLevelComeFromTheBackend) {
    ScriptableUnitySettings settings;
    settings.Add("BackendUrl", server->BackendUrl());
    UnityApplicationSettings::Use(settings);
    Outcome(account->InitUser());
    int level = 0;
    const auto identity = std::make_shared<PlayerIdentity>(session, std::make_shared<LoggedUserInfoRepository>());
    const auto kept = std::make_shared<KeptRequests>(std::make_shared<PlatformServices>(server->UrlPrefix(), "vandrel", client), identity,
                                                     std::make_shared<LocalPlayerPrefsRepository>());
    ApiLevelService levels(
        client, kept, [this] { return session->UserId(); }, [] { return false; });
    const auto readLevel = [&] { return Outcome(levels.Get().Do([&](int reached) { level = reached; })); };
    EXPECT_EQ(readLevel(), "done") << "for guests too";
    EXPECT_EQ(level, 0);

    struct NoImages final : Trivia::IImageService {
        Observable<Sprite> LoadImage(const std::string& url) override { return Observable<Sprite>::Throw(Trivia::ImageDownloadException(url)); }
    };
    const auto player = std::make_shared<Somebody>();
    const auto pictures = std::make_shared<ProfilePictureService>(std::make_shared<NoImages>(), player);
    CachedProfileService profiles(std::make_shared<BackendProfileService>(account, client, pictures));
    EXPECT_EQ(Outcome(profiles.Get(session->UserId())), "nothing") << "a guest without a name has no profile";
    Login("ana@example.org");
    player->id = session->UserId();
    EXPECT_EQ(Outcome(levels.UpdateAsObservable(1, 3, NewRequestId())), "done");
    EXPECT_EQ(readLevel(), "done");
    EXPECT_EQ(level, 2);

    Maybe<DisplayedProfile> shown;
    const auto show = [&] { return Outcome(profiles.Get(session->UserId()).Do([&](const DisplayedProfile& profile) { shown = profile; })); };
    EXPECT_EQ(show(), "done");
    EXPECT_EQ(shown->Name, "Ana");
    EXPECT_EQ(shown->Picture, Sprite{"art/cat"}) << "a newcomer's face";
    server->SetAnswering(false);
    EXPECT_EQ(show(), "done") << "it is remembered";
    profiles.Clear();
    EXPECT_NE(show(), "done");
}

TEST_F(AccountTests, AnInterruptedTutorialIsOverAtTheNextStartOfTheSamePlayer) {
    const auto identity = std::make_shared<PlayerIdentity>(session, std::make_shared<LoggedUserInfoRepository>());
    const auto stateAfterStart = [&] {
        const std::shared_ptr<ITutorialService> tutorials =
            std::make_shared<PlayerPrefsTutorialService>(std::make_shared<UserPlayerPrefsRepository>(identity), account);
        Maybe<TutorialState> state;
        tutorials->RegisterTutorial(std::make_shared<OnboardingTutorial>());
        tutorials->ObserveStatus<OnboardingTutorial>().Subscribe(life, [&](TutorialState now) { state = now; });
        const TutorialState atStart = *state;
        tutorials->SetCurrentState<OnboardingTutorial>(TutorialState::InProgress);
        EXPECT_EQ(state, TutorialState::InProgress);
        return atStart;
    };
    Outcome(account->InitUser());
    Login("ana@example.org");
    EXPECT_EQ(stateAfterStart(), TutorialState::NotStarted);
    EXPECT_EQ(stateAfterStart(), TutorialState::Finished);
    Outcome(account->Logout());
    Login("ben@example.org");
    EXPECT_EQ(stateAfterStart(), TutorialState::NotStarted);
}

TEST_F(AccountTests, ATutorialShowsAtItsTurnsToEachPlayer) {
    const auto identity = std::make_shared<PlayerIdentity>(session, std::make_shared<LoggedUserInfoRepository>());
    const auto progress =
        std::make_shared<TutorialProgressService>(std::make_shared<UserPlayerPrefsRepository>(identity), account, [] { return "en"; });
    FTUETutorialPhase phase(FTUETutorialTypes::FirstMatch, progress, {0, 3});
    const auto turns = [&] {
        std::string shown;
        for (int i = 0; i < 5; ++i, phase.Hit()) shown += phase.ShouldShow() ? "yes " : "no ";
        return shown;
    };
    Outcome(account->InitUser());
    Login("ana@example.org");
    EXPECT_EQ(turns(), "yes no no yes no ");
    Outcome(account->Logout());
    Login("ben@example.org");
    EXPECT_EQ(turns(), "yes no no yes no ");
    progress->AddLostTurn();
    progress->ClearAllFTUE();
    EXPECT_EQ(progress->Get(FTUETutorialTypes::FirstMatch) * 10 + progress->GetLostTurns(), 1);
}

TEST(CrashTests, ARunThatDidntEndIsToldOnceAtTheNextStart) {
    MainLoop loop;
    Lifetime life;
    Preferences::Open("");
    Preferences::SetInt("RunUnderWay", 1);
    int crashes = 0;
    EventsProvider::On<AnalyticEvent>().Subscribe(
        life, [&](const std::shared_ptr<const AnalyticEvent>& event) { crashes += event->EventKey().ends_with("crash"); });
    InitializeCrashlytics step(EventsProvider::NotifyEvent());
    for (int i = 0; i < 2; ++i) step.Execute().Subscribe(life, [] {});
    EXPECT_EQ(crashes, 1);
}

TEST(EmailTests, OnlyWhatCanBeAnAddressIsSent) {
    for (const char* good : {"a@bc.de", "Ana.Lopez+x@Example.ORG", "\"a b@\\\"\"@example.org", "a@b-c.example.co.uk", "o'neil@x_y.org"})
        EXPECT_TRUE(IsValidEmail(good)) << good;
    for (const char* bad :
         {"", "ana", "@example.org", ".a@example.org", "a.@example.org", "a..b@example.org", "a@b.de", "a@example.o", "a@example.o1", "a@example",
          "a b@example.org", "a@exam ple.org", "a@@example.org", "a@-example.org", "\"a@example.org", "a@example.org "})
        EXPECT_FALSE(IsValidEmail(bad)) << bad;
}

TEST(SharedAccountTests, TestVersionsHaveAListOfTheirOwn) {
    EXPECT_TRUE(PlatformUrlEnvironmentService("https://platform.example.org").IsProduction());
    for (const char* test :
         {"https://platform-staging.example.org", "https://platform-stg.example.org", "https://proxy.example.org", "http://developers.org"})
        EXPECT_FALSE(PlatformUrlEnvironmentService(test).IsProduction()) << test;
    EXPECT_THROW(PlatformUrlEnvironmentService(""), InvalidUrlException);
}

TEST(SharedAccountTests, EachGameHasOneAccountInTheCommonList) {
    const std::string folder = std::filesystem::temp_directory_path() / ("shared-accounts-" + std::to_string(::getpid()));
    const auto storage = SharedStorage(folder, "https://platform.example.org"), tests = SharedStorage(folder, "https://platform-stg.example.org");
    const SharedAccountsService accounts(storage);
    const Credentials tokens("a", "r");
    accounts.Share({"Chess", "1", tokens, "Ana", {{"email", "ana@example.org", JsonObject::Create().Add("level", 3)}}});
    accounts.Share({"cards", "2", tokens, "Ben", {}});
    accounts.Share({"chess", "3", tokens, "Eva", {{"email", "eva@example.org", JsonObject::Create().Add("level", 5)}}});
    const auto all = accounts.GetSharedAccounts();
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0].GameId + all[0].UserId + all[1].UserId, "chess32");
    EXPECT_EQ(all[0].Identities[0].Metadata.GetInt("level"), 5);
    EXPECT_THROW(accounts.Share({"", "4", tokens, "", {}}), std::invalid_argument);
    EXPECT_TRUE(SharedAccountsService(tests).GetSharedAccounts().empty());
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (!file.is_regular_file()) continue;
        EXPECT_EQ(file.status().permissions(), std::filesystem::perms::owner_read | std::filesystem::perms::owner_write) << file.path();
    }
    accounts.ClearSharedAccounts();
    EXPECT_TRUE(accounts.GetSharedAccounts().empty());

    storage->SaveAccounts(R"({"Accounts":[{"gameId":"chess","user":{"id":"1","tokens":{"accessToken":"","refreshToken":null}}},
        {"GameID":"cards","User":{"ID":"2","Tokens":{"AccessToken":"a","RefreshToken":"r"}}}]})");
    ASSERT_EQ(accounts.GetSharedAccounts().size(), 1u) << "another game wrote it so";
    EXPECT_EQ(accounts.GetSharedAccounts()[0].UserId, "2");
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace Vandrel::Users
