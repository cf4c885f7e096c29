#include <gtest/gtest.h>

#include "engine/graphics.h"
#include "shell/global_objects.h"
#include "shell/navigation_service.h"
#include "shell/transitions.h"
#include "spare/view_extensions.h"
#include "streams/scheduler.h"

namespace Vandrel::Shell {
namespace {

std::vector<std::string> told;

class Witness : public UnityView {
public:
    void DidLoad() override { Tell("load"); }
    void DidAppear() override { Tell("appear"); }
    void WillDisappear() override { Tell("disappear"); }
    void DidUnload() override { Tell(HasNavigator() ? "unload too early" : "unload"); }
    void DidShowOverlay() override { Tell("covered"); }
    void DidDismissOverlay() override { Tell("uncovered"); }

private:
    void Tell(const char* what) { told.push_back(Object()->Name() + " " + what); }
};
class Popup : public Witness {};

template <class T = Witness>
Ref<T> MakeWitness(const char* name) {
    const Ref<T> view = SceneObject::Create(name, CanvasUtilities::GetOrInstantiateCanvas("views"))->Add<T>();
    view->Object()->SetActive(false);
    return view;
}

struct NavigationTests : testing::Test {
    MainLoop loop;
    Ref<Witness> root = MakeWitness("root");
    Ref<Navigator> navigator;

    NavigationTests() {
        CanvasUtilities::GetOrInstantiateScreenCanvas()->SetSize({1000, 2000});
        navigator = Navigator::WithRootView(root)
                        .ParentTransform(CanvasUtilities::GetOrInstantiateScreenCanvas())
                        .OverlayParentTransform(CanvasUtilities::GetOrInstantiatePopupCanvas())
                        .Build();
        navigator->StartNavigation();
        UnityGlobalObjectsProvider::SetMainNavigator(navigator);
        told.clear();
    }
    ~NavigationTests() override {
        for (const Ref<SceneObject>& object : SceneRoots()) object->Destroy();
        loop.Frame(TimeSpan::FromSeconds(1));
    }
    std::vector<std::string> After(double seconds) {
        for (double t = 0; t < seconds; t += 0.05) loop.Frame(TimeSpan::FromSeconds(0.05));
        return std::exchange(told, {});
    }
    static int Backgrounds() {
        int count = 0;
        for (const char* canvas : {"screens", "popups"})
            for (const Ref<SceneObject>& child : CanvasUtilities::GetOrInstantiateCanvas(canvas)->Children())
                count += child->Name() == "_OverlayBackgroundTransition";
        return count;
    }
    using Told = std::vector<std::string>;
};

TEST_F(NavigationTests, ScreensComeAndGoInOrder) {
    const Ref<Witness> next = MakeWitness("next");
    navigator->PushView(next);
    EXPECT_EQ(std::exchange(told, {}), (Told{"root disappear", "next load"}));
    EXPECT_EQ(After(0.3), Told{"next appear"});
    EXPECT_FALSE(root->Object()->ActiveInScene());

    next->GoBack();
    EXPECT_EQ(std::exchange(told, {}), Told{"next disappear"});
    EXPECT_TRUE(root->Object()->ActiveInScene());
    EXPECT_EQ(After(0.3), (Told{"root appear", "next unload"}));
    EXPECT_EQ(root->Object()->LocalPosition(), Vec2());

    navigator->ReplaceView(next);
    EXPECT_EQ(After(0.3), (Told{"root disappear", "next load", "next appear", "root unload"}));
    EXPECT_EQ(navigator->CurrentView(), next);
}

// A second press while a transition runs must leave neither two views nor none.
TEST_F(NavigationTests, GoingBackDuringATransitionEndsOnTheScreenBelow) {
    const Ref<Witness> next = MakeWitness("next");
    navigator->PushView(next);
    loop.Frame(TimeSpan::FromSeconds(0.05));
    navigator->PopView();
    navigator->PopView();
    After(0.5);
    EXPECT_TRUE(root->Object()->ActiveInScene());
    EXPECT_FALSE(next->Object()->ActiveInScene());
    EXPECT_EQ(navigator->CurrentView(), root);
    EXPECT_FALSE(next->HasNavigator());
}

TEST_F(NavigationTests, PopupsShareOneBackgroundAndCloseWhereverTheyLie) {
    const Ref<Witness> first = MakeWitness("first"), second = MakeWitness("second");
    navigator->PushOverlayView(first);
    navigator->PushOverlayView(second);
    EXPECT_EQ(After(0.3), (Told{"root covered", "first load", "first appear", "first covered", "second load", "second appear"}));
    EXPECT_EQ(Backgrounds(), 1);

    first->DismissOverlay();  // below the other one
    EXPECT_EQ(After(0.3), (Told{"first disappear", "first unload"}));
    EXPECT_TRUE(second->Object()->ActiveInScene());
    EXPECT_EQ(Backgrounds(), 1);

    int answers = 0;
    navigator->DoOnDismissOverlay([&](const Ref<View>&) { ++answers; });  // its view on top does it
    second->DismissOverlay();
    second->DismissOverlay();  // a second tap
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(After(0.3), (Told{"second disappear", "second unload", "root uncovered"}));
    EXPECT_EQ(Backgrounds(), 0);
    EXPECT_EQ(navigator->CurrentView(), root);
}

// Second taps reach a view while it is still sliding out.
TEST_F(NavigationTests, AViewLeavesOnceHoweverOftenItIsAsked) {
    const Ref<Witness> first = MakeWitness("first"), second = MakeWitness("second");
    navigator->PushView(first);
    navigator->PushView(second);
    EXPECT_EQ(After(0.3), (Told{"root disappear", "first load", "first appear", "first disappear", "second load", "second appear"}));
    for (int tap = 0; tap < 3; ++tap) {
        second->GoBack();
        loop.Frame(TimeSpan::FromSeconds(0.05));
    }
    EXPECT_EQ(After(0.3), (Told{"second disappear", "first appear", "second unload"}));
    EXPECT_EQ(navigator->CurrentView(), first);
}

TEST_F(NavigationTests, AScreenOverAPopupHidesAllBeneathUntilItLeaves) {
    const Ref<Witness> popup = MakeWitness("popup"), shop = MakeWitness("shop");
    navigator->PushOverlayView(popup);
    After(0.5);
    navigator->PushView(shop);
    EXPECT_EQ(After(0.5), (Told{"popup disappear", "root disappear", "shop load", "shop appear"})) << "what is hidden shows nothing";
    EXPECT_EQ(Backgrounds(), 0) << "or it would darken the shop and take every tap";
    EXPECT_FALSE(popup->Object()->ActiveInScene() || root->Object()->ActiveInScene());

    shop->GoBack(std::make_shared<TransitionAppear>());
    EXPECT_EQ(After(0.3), (Told{"shop disappear", "root appear", "popup appear", "shop unload"}));
    EXPECT_EQ(Backgrounds(), 1);
    EXPECT_TRUE(popup->Object()->ActiveInScene() && root->Object()->ActiveInScene());
    EXPECT_EQ(root->Object()->LocalPosition(), Vec2());

    navigator->PushView(shop);
    popup->DismissOverlay();  // it leads to the shop, and closes behind it
    After(0.3);
    shop->GoBack();
    EXPECT_EQ(After(0.3), (Told{"shop disappear", "root appear", "shop unload"}));
    EXPECT_EQ(Backgrounds(), 0);

    const Ref<Witness> other = MakeWitness("other");
    navigator->PushOverlayView(popup);
    navigator->PushOverlayView(other);
    navigator->RestartNavigation(shop);
    After(0.5);
    EXPECT_EQ(Backgrounds(), 0);
    EXPECT_FALSE(popup->Object()->ActiveInScene() || popup->HasNavigator());
}

TEST_F(NavigationTests, APreparedStackTakesThePlaceOfAllThereIs) {
    const Ref<Witness> board = MakeWitness("board"), level = MakeWitness("level");
    navigator->PushOverlayView(MakeWitness("popup"));
    After(0.3);
    navigator->SetStack({{board, level}});
    EXPECT_EQ(After(0.3), (Told{"popup disappear", "popup unload", "root disappear", "root unload", "board load", "level load", "level appear"}));
    EXPECT_EQ(Backgrounds(), 0);
    EXPECT_FALSE(board->Object()->ActiveInScene());
    level->GoBack();
    EXPECT_EQ(After(0.3), (Told{"level disappear", "board appear", "level unload"}));
    EXPECT_TRUE(board->Object()->ActiveInScene());
}

class Broken : public Witness {
public:
    void DidLoad() override {
        if (atLoad) throw std::runtime_error("no connection");
    }
    void DidAppear() override { throw std::runtime_error("no picture"); }
    bool atLoad = false;
};

TEST_F(NavigationTests, AViewThatFailsLeavesThePlayerOnAScreen) {
    const Ref<Broken> broken = MakeWitness<Broken>("broken");
    broken->atLoad = true;
    EXPECT_THROW(navigator->PushView(broken), std::runtime_error);
    EXPECT_THROW(navigator->ReplaceView(broken), std::runtime_error);
    EXPECT_THROW(navigator->PushOverlayView(broken), std::runtime_error);
    After(0.3);
    EXPECT_EQ(navigator->CurrentView(), root);
    EXPECT_TRUE(root->Object()->ActiveInScene());
    EXPECT_FALSE(broken->Object()->ActiveInScene());

    broken->atLoad = false;
    navigator->ReplaceView(broken);
    After(0.3);
    EXPECT_EQ(navigator->CurrentView(), broken);
    EXPECT_FALSE(root->Object()->ActiveInScene()) << "the screen before it has gone all the same";
}

TEST_F(NavigationTests, TheServiceKeepsOneViewATypeAndLeavesTheShownOneAlone) {
    NavigationService::AddViewProvider<Popup>([] { return MakeWitness<Popup>("popup"); });
    const Ref<Popup> popup = NavigationService::GetOrCreateInstance<Popup>();
    int unloaded = 0;
    popup->DoOnUnLoad([&](const Ref<View>&) { ++unloaded; });
    NavigateOptions options{.type = NavigationType::OVERLAY, .destroyOnUnload = true};
    Navigate(popup, navigator, options);
    Navigate(NavigationService::GetOrCreateInstance<Popup>(), navigator, options);  // a double tap
    After(0.1);
    EXPECT_TRUE(NavigationService::IsActive<Popup>());
    popup->DismissOverlay();
    After(0.1);
    EXPECT_EQ(unloaded, 1);
    EXPECT_FALSE(popup) << "destroyed when it unloaded";

    options.transition = std::make_shared<TransitionAlpha>(0.5f);
    for (int time = 0; time < 2; ++time) {
        const Ref<Popup> again = NavigationService::GetOrCreateInstance<Popup>();
        Navigate(again, navigator, options);
        if (time == 0) again->DismissOverlay(options.transition);  // still fading when it is wanted anew
        After(0.3);
    }
    EXPECT_TRUE(NavigationService::IsActive<Popup>());
    EXPECT_THROW(NavigationService::GetOrCreateInstance<Witness>(), ViewNotFoundException);
    NavigationService::RemoveInstance<Popup>();
}

TEST_F(NavigationTests, WhatAViewSubscribedToEndsWhenItDisappears) {
    const Ref<Witness> next = MakeWitness("next");
    Subject<int> taps;
    int heard = 0;
    WithOnAppear(next, [&](const Ref<View>&) { taps.Subscribe(next->Appearance(), [&] { ++heard; }); });
    for (int visit = 1; visit <= 2; ++visit) {
        navigator->PushView(next, std::make_shared<TransitionAppear>());
        taps.OnNext(1);
        EXPECT_EQ(heard, visit);
        navigator->PopView(std::make_shared<TransitionAppear>());
        taps.OnNext(1);
        EXPECT_EQ(heard, visit);
    }
}

}  // namespace
}  // namespace Vandrel::Shell
