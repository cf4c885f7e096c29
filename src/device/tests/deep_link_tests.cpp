/*
 * Sends links to a handler that writes down what it was given, and compares the record. The links
 * come in three ways: with the launch options, from a second program started beside a running one,
 * and straight into the service. The listener factory joins the program's links to the service,
 * and two of the tests hold links back until the player is free or the board has loaded.
 */
#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>

#include "deep_links/deeplink_service.h"
#include "engine/program.h"
#include "shell/messages.h"

namespace Vandrel::Device {
namespace {

// Records path and id of each link it is led to. A link without an id makes at() throw inside the
// action, and the cases below expect that to end in an empty record and not in a failed start. The
// list belongs to the test and has to outlive the handler.
struct Place final : IDeeplinkHandler {
    std::string uri;
    std::vector<std::string>& opened;
    Place(std::string uri, std::vector<std::string>& opened) : uri(std::move(uri)), opened(opened) {}
    DeeplinkActionBinding DeeplinkMatcher() override {
        return {uri, [this](const DeeplinkInfo& link, bool) { opened.push_back(link.Path() + " " + link.QueryParams().at("id")); }};
    }
};

TEST(DeepLinks, TheLinkThatOpenedTheGameLeadsToItsPlaceOnce) {
    // An empty place means that nothing opens. In the first case %20 becomes a space; in the
    // second, scheme and host match in spite of their capitals, the value ends at the second
    // equals sign (a=b gives a), and #top is dropped.
    const struct {
        const char *link, *place;
    } cases[] = {{"marvola://shop/purchase?id=coins%201&x=", "/purchase coins 1"},
                 {"Marvola://SHOP/purchase?id=a=b#top", "/purchase a"},
                 {"marvola://shop/purchase?id=1&id=2", ""},  // the game goes on
                 {"marvola://shop/purchase", ""},
                 {"marvola://nowhere?id=1", ""},
                 {"shop/purchase?id=1", ""},
                 {"", ""}};
    for (const auto& [link, place] : cases) {
        Program::Options options;
        options.launchLink = link;
        const Program program(options);
        std::vector<std::string> opened;
        const auto service = std::make_shared<DeeplinkService>();
        service->Register(std::make_shared<Place>("marvola://shop/purchase", opened));
        // The refused second handler must not displace the first or act beside it: the record
        // below still has one entry at most.
        EXPECT_THROW(service->Register(std::make_shared<Place>("marvola://shop/purchase", opened)), UriAlreadyExistsException);
        const auto listeners = std::make_shared<PlatformDeepLinkListenerFactory>();
        listeners->CreateFor(service);
        listeners->CreateFor(service);  // after the next login
        EXPECT_EQ(opened, *place ? std::vector<std::string>{place} : std::vector<std::string>()) << link;
    }
}

// Most players stand on a level when the game starts: their pawn doesn't set out.
TEST(DeepLinks, TheLaunchLinkIsFollowedWhenTheBoardHasLoaded) {
    Program::Options options;
    options.launchLink = "marvola://shop/purchase?id=1";
    Program program(options);
    static std::vector<std::string> opened;  // whom the accessors know listens on
    const auto service = std::make_shared<DeeplinkService>();
    const auto listeners = std::make_shared<PlatformDeepLinkListenerFactory>();
    service->Register(std::make_shared<Place>("marvola://shop/purchase", opened));
    ServiceProvider::DeeplinkService.Provide([=] { return service; });
    FollowLaunchLink(listeners);
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_TRUE(opened.empty());
    // A whole second has passed without effect, so it is this event that releases the link.
    // Publishing alone opens nothing yet; the frames after it do.
    MessageBroker::Default().Publish(Shell::GameplayLoadedEvent());
    EXPECT_TRUE(opened.empty()) << "in the middle of the load";
    program.Advance(TimeSpan::FromSeconds(0.1));
    EXPECT_EQ(opened.size(), 1u);
}

TEST(DeepLinks, OneThatIsOpenedWhileTheGameRunsReachesIt) {
    Program::Options options;
    options.data = testing::TempDir() + "running-game-" + std::to_string(::getpid());  // other runs and users have their own
    // A shared_ptr calls its deleter even when it holds null. Being declared before the program,
    // it is destroyed after it, so the folder goes once the program has let go of it.
    const std::shared_ptr<void> tidy(nullptr, [&](void*) { std::filesystem::remove_all(options.data); });
    Program program(options);
    bool plays = false;
    std::vector<std::string> opened;
    const auto service = std::make_shared<DeeplinkService>();
    service->Register(std::make_shared<Place>("marvola://shop/purchase", opened));
    PlatformDeepLinkListenerFactory listeners([&] { return plays; });
    listeners.CreateFor(service);
    // Starts a second program on the same data folder, which has to fail, and gives the running
    // one time to take the link. The result is the total opened so far, not the number from this
    // call.
    const auto open = [&](const char* link) {
        options.launchLink = link;
        EXPECT_THROW(Program second(options), std::exception);
        program.Advance(TimeSpan::FromSeconds(0.2));
        return opened.size();
    };
    EXPECT_EQ(open("marvola://shop/purchase?id=1"), 0u) << "nobody plays yet";
    plays = true;
    // The link with id 1 has been waiting since before play began; this call delivers it at once,
    // without a frame in between.
    listeners.CreateFor(service);
    EXPECT_EQ(opened.size(), 1u);
    EXPECT_EQ(open("marvola://shop/purchase?id=2"), 2u);
    // Neither an empty link nor one with a line break adds to the two, though the second start is
    // refused all the same.
    EXPECT_EQ(open(""), 2u);
    EXPECT_EQ(open("no link\nat all"), 2u);
}

TEST(DeepLinks, WhoPlaysIsLedOnAfterwards) {
    Program program{Program::Options()};
    bool plays = true;
    std::vector<std::string> opened;
    // The function tells the service whether it may follow a link now. Both links come while it
    // says no, and the later replaces the earlier, so only id 2 is opened.
    DeeplinkService service([&] { return !plays; });
    service.Register(std::make_shared<Place>("marvola://shop/purchase", opened));
    service.ExecuteActionFor("marvola://shop/purchase?id=1", false);
    service.ExecuteActionFor("marvola://shop/purchase?id=2", false);
    program.Advance(TimeSpan::FromSeconds(5));
    EXPECT_TRUE(opened.empty());
    plays = false;
    program.Advance(TimeSpan::FromSeconds(5));
    EXPECT_EQ(opened, std::vector<std::string>{"/purchase 2"});
}

}  // namespace
}  // namespace Vandrel::Device
