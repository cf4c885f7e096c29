/*
 * Tests the tracking consent code: when a Facebook session is ended or limited, how often the
 * game's own question may appear, how a stored answer is read and whether the advertising
 * identifier is kept. The fakes hold plain flags which a test sets beforehand and reads
 * afterwards. The schedule is tested by moving the clock forward, not by waiting.
 */
#include <gtest/gtest.h>

#include "backend/overrideable_game_settings.h"
#include "backend/player_prefs.h"
#include "engine/preferences.h"
#include "foundation/event.h"
#include "spare/advertising_id.h"
#include "streams/scheduler.h"
#include "tracking/facebook_session.h"
#include "tracking/simulated_question.h"
#include "tracking/tracking_authorisation.h"
#include "users/facebook_events.h"

namespace Vandrel::Users {
namespace {

// Signed in as "ann" with a Facebook identity, so the account's part of the logout condition holds
// and the outcome depends on the other fakes and the settings.
struct Account final : IUserAccountService {
    Maybe<User> Get() override { return {}; }
    Observable<UserId> GetUserIdAsync() override { return Observable<UserId>::Empty(); }
    Observable<Unit> Logout() override { return Observable<Unit>::Empty(); }
    UserId GetUserId() override { return {"ann"}; }
    Observable<Unit> InitUser() override { return Observable<Unit>::Empty(); }
    bool HasIdentityWithProvider(const std::string& provider) override { return provider == "facebook"; }
    UserEmail GetUserEmail() override { return {}; }
    bool IsLoggedOnlyWithFacebook() override { return true; }
    bool IsLoggedWithFacebook() override { return true; }
    UserName GetUserName() override { return {}; }
    std::string GetPictureUrl() override { return {}; }
    Observable<Unit> ChangePassword(const EmailPassword&) override { return Observable<Unit>::Empty(); }
};
struct Facebook final : IFacebookService {
    bool limited = false, loggedIn = true;
    void LogOut() override { loggedIn = false; }
    bool IsLoggedIn() override { return loggedIn; }
    bool IsTrackingModeLimited() override { return limited; }
    // Inverted, because callers switch tracking on but ask whether it is limited.
    void EnableTrackingMode(bool enabled) override { limited = !enabled; }
    Observable<Unit> Login() override { return Observable<Unit>::Empty(); }
};
struct Tracking final : IIdfaService {
    bool authorised = false;
    bool IsAuthorized() override { return authorised; }
};

TEST(FacebookSession, FollowsWhatThePlayerAllows) {
    // A logout is due where authorised equals wasLimited: the second row has permission but a
    // limited session, the third has no permission but a full one. The mode ends up limited only
    // in the rows without permission where limitedLogin is on.
    const struct {
        bool authorised, limitedLogin, wasLimited, limited, loggedOut;
    } cases[] = {{true, true, false, false, false},
                 {true, false, true, false, true},
                 {false, false, false, false, true},
                 {false, true, false, true, true},
                 {false, true, true, true, false}};
    for (const auto& one : cases) {
        const auto settings = std::make_shared<OverrideableGameSettings>(nullptr);
        settings->OverrideFeature("facebook_limited_login", one.limitedLogin ? "true" : "false");
        const auto facebook = std::make_shared<Facebook>();
        const auto tracking = std::make_shared<Tracking>();
        tracking->authorised = one.authorised;
        facebook->limited = one.wasLimited;
        int told = 0;
        Lifetime life;
        EventsProvider::On<FacebookSdkLoggedOutEvent>().Subscribe(life, [&] { ++told; });
        ValidateFacebookSessionWithIDFAStatus validate(std::make_shared<Account>(), tracking, facebook, EventsProvider::NotifyEvent(), settings);
        validate.Execute();
        EXPECT_TRUE(facebook->loggedIn) << "only where it is switched on";
        settings->OverrideFeature("idfa_facebook_force_logout", "true");
        // The second run finds the session already closed, so told must stop at one.
        for (int i = 0; i < 2; ++i) validate.Execute();
        EXPECT_EQ(told, int(one.loggedOut));
        EXPECT_EQ(facebook->loggedIn, !one.loggedOut);
        // Comes after the validation because it overwrites limited, which the validation compares.
        // In the second row it would turn true into false and hide the mismatch.
        SetTrackingMode(tracking, facebook, settings).Execute();
        EXPECT_EQ(facebook->limited, one.limited);
    }
}

TEST(TrackingAuthorisation, AsksAtFirstADayLaterAndThenOnceAWeek) {
    MainLoop loop;
    Preferences::Open("");
    const auto device = std::make_shared<LocalPlayerPrefsRepository>();
    // Damaged JSON counts as never asked, so the first step must still allow the question.
    device->Set("Vandrel.IDFA.PrePromptDisplayProperties", "{broken");
    std::string asked;
    for (int hours = 0; hours < 24 * 17; hours += 12) {
        // A new object at each half-day step, so the schedule has to come from what the device
        // keeps.
        asked += TrackingAuthorisation(device, IDFAStatus::NotDeterminated).CanShowPrePrompt() ? 'y' : '.';
        MainLoop::SetUtc(Clock::UtcNow() + TimeSpan::FromHours(12));
    }
    // One character is twelve hours: the yeses at positions 0, 2, 16 and 30 fall on days 0, 1, 8
    // and 15.
    EXPECT_EQ(asked, "y.y.............y.............y...");
    EXPECT_FALSE(TrackingAuthorisation(std::make_shared<LocalPlayerPrefsRepository>(), IDFAStatus::NotSupported).CanShowPrePrompt());
}

TEST(TrackingAuthorisation, AnAnswerThatCannotBeReadWasNoAnswer) {
    // Just the part before the first colon counts, so "1:3f:2" reads as 1. A 7 is a number beyond
    // the known codes and gives Unknown, while "1x" is no number and gives NotDeterminated.
    const std::pair<const char*, IDFAStatus> cases[] = {{"0", IDFAStatus::Denied},
                                                        {"1:3f:2", IDFAStatus::Authorized},
                                                        {"7", IDFAStatus::Unknown},
                                                        {"", IDFAStatus::NotDeterminated},
                                                        {"1x", IDFAStatus::NotDeterminated}};
    for (const auto& [answer, status] : cases) EXPECT_EQ(ParseAuthorization(answer), status) << answer;
}

TEST(AdvertisingId, StaysOnTheDeviceUntilItIsRemoved) {
    Preferences::Open("");
    const auto device = std::make_shared<LocalPlayerPrefsRepository>();
    // Each step builds its own repository, so the value has to pass through the device's
    // preferences.
    PlayerPrefsIDFARepository(device).Set("3f");
    EXPECT_EQ(PlayerPrefsIDFARepository(device).Get(), "3f");
    PlayerPrefsIDFARepository(device).Remove();
    EXPECT_EQ(PlayerPrefsIDFARepository(device).Get(), "");
}

}  // namespace
}  // namespace Vandrel::Users
