#include <gtest/gtest.h>

#include "notifications/feedback.h"
#include "streams/scheduler.h"

namespace Vandrel::Shell {
namespace {

std::string happened;

struct Banner : Handled, FeedbackContainer {
    Subject<Unit> touch;
    Observable<Unit> Say(std::string text, double seconds) {
        happened += text;
        return Timer(TimeSpan::FromSeconds(seconds));
    }
    Observable<Unit> Show(const std::vector<Ref<FeedbackWidget>>& widgets) override { return Say("show" + std::to_string(widgets.size()) + " ", 1); }
    Observable<Unit> Hide() override { return Say("hide ", 1); }
    Observable<Unit> OnKeyDown() override { return touch; }
    Observable<Unit> Dismiss() override { return Say("dismiss ", 0.2); }
};
struct Item : FeedbackPresenter {
    std::string name;
    explicit Item(std::string name) : name(std::move(name)) {}
    Ref<FeedbackWidget> Show() override { return {}; }
    Observable<Unit> Update() override { return Timer(TimeSpan::FromSeconds(2)); }
    void DisplayFinished() override { happened += name + " "; }
};

struct Broken final : Item {
    Broken() : Item("broken") {}
    Ref<FeedbackWidget> Show() override { throw std::runtime_error("nothing to show"); }
};

TEST(FeedbackTests, BannersComeOneAfterTheOtherAndLeaveAtATap) {
    MainLoop loop;
    Banner banner;
    const auto module = std::make_shared<FeedbackModule>([&] { return Ref<FeedbackContainer>(&banner, banner.PulseMark()); });
    FeatureFeedbackModule features(module);
    const auto after = [&](double seconds) {
        loop.Advance(TimeSpan::FromSeconds(seconds));
        return std::exchange(happened, "");
    };
    Lifetime life;
    std::string heard;
    features.ObserveActivity(FeatureId::ClassicMissions).Subscribe(life, [&](bool on) { heard += on ? "on " : "off "; });

    features.ShowFeedback({std::make_shared<Broken>()});
    EXPECT_EQ(after(0), "broken ");
    features.ShowFeedback({std::make_shared<Item>("a"), std::make_shared<Item>("b")});
    features.ShowFeedback({std::make_shared<Item>("c")});
    features.Enable(FeatureId::ClassicMissions);  // no second banner over the first
    EXPECT_EQ(after(0.5), "show2 ");
    features.Disable(FeatureId::TopicMissions);
    EXPECT_EQ(after(10), "hide a b ") << "what waits stays out while banners are off";
    features.Enable(FeatureId::ClassicMissions);
    EXPECT_EQ(after(0.5), "show1 ");
    banner.touch.OnNext();
    EXPECT_EQ(after(0.3), "dismiss c ");
    features.Disable(FeatureId::ClassicMissions);
    EXPECT_EQ(heard, "on off on ");
}

}  // namespace
}  // namespace Vandrel::Shell
