/*
 * Plans notifications, moves the clock, opens them and looks at which link the game is led to.
 * NotificationService keeps what is planned, shown and opened; DeepLinkNotificationsService takes
 * the opened one from it and hands its link to the recording Links, or calls the fallback.
 * Restarts are played by making both services anew over the same Preferences.
 */
#include <gtest/gtest.h>

#include "engine/preferences.h"
#include "notifications/notice.h"
#include "notifications/notification_service.h"
#include "streams/scheduler.h"

namespace Vandrel::Device {
namespace {

// Writes each address down with a space after it, so that several in one string can be told apart.
// The address "bad" throws, as an unusable one would.
struct Links final : IDeeplinkService {
    std::string opened;
    void Register(const std::shared_ptr<IDeeplinkHandler>&) override {}
    void ExecuteActionFor(const std::string& uri, bool) override {
        if (uri == "bad") throw std::invalid_argument("no whole address");
        opened += uri + " ";
    }
};

struct Notifications : testing::Test {
    MainLoop loop;
    std::shared_ptr<Links> links = std::make_shared<Links>();
    std::shared_ptr<NotificationService> device;
    std::unique_ptr<DeepLinkNotificationsService> places;

    Notifications() {
        Preferences::Open("");
        Start();
    }
    // The loop and the Preferences stay as they are, so a plan made before this call can come back
    // only from what was saved.
    void Start() {
        device = std::make_shared<NotificationService>();
        places = std::make_unique<DeepLinkNotificationsService>(links, device);
    }
    // The fallback writes into the same string as the links do. Exchange empties it, so each call
    // reports only its own outcome.
    std::string Follow() {
        places->TryToMatchNotification([this] { links->opened += "nowhere "; });
        return std::exchange(links->opened, "");
    }
    // Planned a minute ahead and opened after two. ClearAll empties the list of shown ones, so
    // that at(0) finds the new one next time; the opened one is still there for Follow.
    void OpenOneThatWasPlanned(const std::string& link) {
        device->Schedule(NotificationBuilder::New().WithTitle("a").WithMessage("b").WithPayload({{"deeplink", link}}).Build(),
                         Clock::UtcNow().AddMinutes(1));
        loop.Advance(TimeSpan::FromMinutes(2));
        device->PlayerIsBack();
        device->Open(device->Shown().at(0));
        device->ClearAll();
    }
};

TEST_F(Notifications, EachThatIsOpenedLeadsToItsPlaceOnce) {
    EXPECT_EQ(Follow(), "nowhere ");
    for (const char* link : {"game://spin", "game://spin", "game://temple"}) {
        OpenOneThatWasPlanned(link);
        EXPECT_EQ(Follow(), std::string(link) + " ") << "also the second one of the same kind";
        EXPECT_EQ(Follow(), "nowhere ");
    }
    OpenOneThatWasPlanned("game://spin");
    // The key is spelled deepLink here and deeplink in the planned ones; both lead to their place.
    device->PushMessageArrived("{\"deepLink\":\"game://shop\"}", true);
    EXPECT_EQ(Follow(), "game://shop ") << "a message from outside first";
    EXPECT_EQ(Follow(), "game://spin ");

    device->PushMessageArrived("{\"deeplink\":\"game://shop\"}", false);
    EXPECT_EQ(Follow(), "nowhere ") << "it came during play, and nobody has opened it";
    device->PushMessageArrived("{\"deeplink\":null,\"coins\":3}", true);
    EXPECT_EQ(Follow(), "nowhere ");
    // The link service throws on this address, and the fallback has to be called instead of the
    // error reaching the game.
    device->PushMessageArrived("{\"deeplink\":\"bad\"}", true);
    EXPECT_EQ(Follow(), "nowhere ");
    // Text that breaks off is different from a bad address: the error goes to whoever passes the
    // message in.
    EXPECT_THROW(device->PushMessageArrived("{\"deeplink\":", true), std::exception);
}

TEST_F(Notifications, ThatArePlannedOutliveTheProgramAndADamagedFile) {
    const Notification lives = NotificationBuilder::New().WithTitle("lives").WithMessage("full").Build();
    const auto shown = [this] { return device->Shown().size(); };
    device->Schedule(lives, Clock::UtcNow().AddHours(1));
    device->Schedule(lives, Clock::UtcNow().AddHours(3));
    loop.Advance(TimeSpan::FromHours(2));
    EXPECT_EQ(shown(), 0u) << "due during play";
    Start();
    EXPECT_EQ(shown(), 1u);
    // Two hours have passed, so the one for hour three is still planned. By hour four it would be
    // due, and one shown instead of two proves that the cancelling was saved.
    device->CancelAll();
    loop.Advance(TimeSpan::FromHours(2));
    Start();
    EXPECT_EQ(shown(), 1u) << "what was shown isn't cancelled, the other one is";

    // A time that is no time, a list where an object belongs, and text that breaks off: each
    // counts as nothing planned, and the service still starts.
    for (const char* damaged : {"{\"planned\":[{\"time\":\"soon\"}]}", "[]", "{"}) {
        Preferences::SetString("ScheduledNotifications", damaged);
        Start();
        EXPECT_EQ(shown(), 0u) << damaged;
    }
    EXPECT_THROW(NotificationBuilder::New().WithTitle("lives").Build(), InvalidNotificationData);
}

}  // namespace
}  // namespace Vandrel::Device
