#include <gtest/gtest.h>

#include "spare/native_bridge.h"
#include "spare/mediation/provider.h"
#include "streams/scheduler.h"

namespace Vandrel::Ads::Gantrel {
namespace {

using Kind = PlacementEvent::Kind;

struct Mediator : IGantrelAds {
    Subject<PlacementEvent> events;
    InitResult result;
    bool ready = true;
    Observable<InitResult> StartWith(const InitSettings&) override { return Observable<InitResult>::Return(result); }
    void CreateBanner(const std::string&, BannerSize, AdSpacePosition) override {}
    void Load(AdSpaceType, const std::string&) override {}
    bool IsReady(AdSpaceType, const std::string&) override { return ready; }
    void Show(AdSpaceType, const std::string&) override {}
    void HideBanner(const std::string&) override {}
    Observable<PlacementEvent> Events(AdSpaceType) override { return events; }
    void Report(Kind kind, const std::string& placement = "unit") { events.OnNext({.PlacementId = placement, .Type = kind}); }
};

struct MediationTests : testing::Test {
    MainLoop loop;
    std::shared_ptr<Mediator> mediator = std::make_shared<Mediator>();
    std::string tracked;
    GantrelSimplifiedProvider provider{mediator,
                                       {},
                                       [](const std::string& space) {
                                           return space == "none" ? Nothing : Maybe<AdConfiguration>({space, "unit", AdSpaceType::REWARDED_VIDEO});
                                       },
                                       [this](const std::string& name, const EventParameters&) { tracked += name + " "; }};
    Lifetime life;
};

TEST_F(MediationTests, ARewardMayComeUpToTwoSecondsAfterTheVideo) {
    struct Case {
        const char* what;
        double earnedAfter;  // seconds from the dismissal; below 0: before
        const char* events;
    };
    std::string heard;
    provider.OnEvent("video").Subscribe(life, [&](const AdSpaceEvent& event) { heard += std::string(Ads::NameOf(event.Type)) + " "; });
    for (const Case& one : {Case{"before", -1, "Completed yes Closed "}, {"soon", 1, "Completed yes Closed "}, {"late", 3, "Canceled no Closed "}}) {
        heard.clear();
        provider.Show("video", {}).Subscribe(life, [&](bool paid) { heard += paid ? "yes " : "no "; });
        EXPECT_EQ(heard, "") << "nothing is paid before it was watched";
        mediator->Report(Kind::Dismissed, "another");
        if (one.earnedAfter < 0) mediator->Report(Kind::EarnedReward);
        mediator->Report(Kind::Dismissed);
        loop.Advance(TimeSpan::FromSeconds(std::max(0., one.earnedAfter)));
        if (one.earnedAfter > 0) mediator->Report(Kind::EarnedReward);
        EXPECT_EQ(heard, one.events) << one.what;
    }
    EXPECT_EQ(tracked, "") << "what is frequent is told every hundredth time";
    mediator->ready = false;
    provider.Show("video", {}).Subscribe(life);
    EXPECT_EQ(tracked, "rewarded_not_ready ");
    EXPECT_FALSE(provider.IsAvailable("none"));
}

TEST_F(MediationTests, TellsWhichNetworksWereAsked) {
    using Outcome = InstanceResult::Outcome;
    InstanceResult a{.Result = Outcome::Failure,
                     .Name = "A",
                     .Latency = TimeSpan::FromSeconds(0.5),
                     .Error = {InstanceError::Kind::LoadFailed, 204, std::string("NoFill")}};
    InstanceResult b{.Result = Outcome::Failure, .Name = "B", .Latency = TimeSpan::FromSeconds(1), .Error = {InstanceError::Kind::Timeout}};
    InstanceResult c{.Result = Outcome::Success, .Name = "C", .Latency = TimeSpan::FromSeconds(0.25)};
    const EventParameters told = ParseLoadResult({"w", "l", {c, a, b, {.Name = "D"}}});
    EXPECT_EQ(told.at("waterfall").ToText(), R"(["A","B","C"])");
    EXPECT_EQ(told.at("waterfall_raw").ToText(), R"(["C","A","B","D"])");
    EXPECT_EQ(told.at("latency"), JsonValue(1.75));
    EXPECT_EQ(told.at("waterfall_position"), JsonValue(3));
    EXPECT_EQ(told.at("waterfall_network_error").ToText(), R"(["A_204_NoFill","B_timeout"])");
    EXPECT_FALSE(ParseLoadResult({"w", "l", {a}}).contains("network"));

    const EventParameters bids = ParsePrebiddingResults({{{"A", 1.5}}, {{"B", a.Error}, {"C", b.Error}}});
    EXPECT_EQ(bids.at("prebid_ecpms").ToText(), R"(["A_1.5"])");
    EXPECT_EQ(bids.at("prebid_errors").ToText(), R"(["B_204_NoFill","C_null"])");
}

TEST(CustomPropertiesTests, ReachTheMediatorWithoutLongNumbersAndAreSharedByAllWhoBuildOnThem) {
    const CustomProperties some = CustomProperties::Builder().Add("level", 3).Add("coins", std::int64_t(7)).Build();
    some.NewBuilder().Add("likes", std::vector<std::string>{"art"});
    EXPECT_EQ(some.Get<int>("level"), 3);
    EXPECT_FALSE(some.Get<std::int64_t>("level"));
    EXPECT_EQ(some.Get<std::int64_t>("coins"), 7);
    EXPECT_THROW(some.Get<int>("lives"), std::out_of_range);
    const EventParameters told = some.ToGantrelCustomProperties();
    EXPECT_EQ(told.size(), 2u);
    EXPECT_EQ(told.at("likes").ToText(), R"(["art"])");
}

TEST(AdUserIds, AreNumbersForEveryKindOfAccount) {
    const std::pair<const char*, const char*> cases[] = {
        {"-123456", "-123456"},
        {"00112233-4455-6677-8899-aabbccddeeff", "8608480567731124088"},
        {" {00112233-4455-6677-8899-AABBCCDDEEFF} ", "8608480567731124088"},
        {"00112233445566778899aabbccddeeff", "8608480567731124088"},
        {"{0x00112233,0x4455,0x6677,{0x88,0x99,0xaa,0xbb,0xcc,0xdd,0xee,0xff}}", "8608480567731124088"},
        {"{0x112233, 0x4455,0x6677,{0x88,0x99,0xAA,0xbb,0xcc,0xdd,0xee,0xff}}", "8608480567731124088"},
        {"abc", "1099313834"},
        {"", "1099313834"}};
    for (const auto& [id, number] : cases) EXPECT_EQ(NormalizedUserId(id, "abc"), number) << id;
    EXPECT_EQ(NormalizedUserId("{0x112233,0x4455}", ""), std::to_string(TextHash("{0x112233,0x4455}"))) << "cut off";
    EXPECT_EQ(TextHash(""), 371857150);
    EXPECT_EQ(ParseToggles("[\"a\",\"b\"]"), (std::vector<std::string>{"a", "b"}));
    for (const char* bad : {"", "  ", "null", "[1", "{}"}) EXPECT_TRUE(ParseToggles(bad).empty() && ParseProperties(bad).empty()) << bad;
}

}  // namespace
}  // namespace Vandrel::Ads::Gantrel
