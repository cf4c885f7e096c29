#include <gtest/gtest.h>

#include "board/hex_main_view_navigator.h"
#include "engine/scene.h"
#include "shell/global_objects.h"
#include "streams/scheduler.h"

namespace Vandrel::Board {
namespace {

struct Home final : Shell::UnityView {};
struct HexMap final : Shell::UnityView, Hex::IHexMainView {
    Observable<Hex::CoreGameplayGameResult> OnGameFinished() override { return Observable<Hex::CoreGameplayGameResult>::Never(); }
};
struct Curtain final : Shell::IOverlayTransition {
    using Object = Ref<SceneObject>;
    Shell::EmptyOverlayTransition nothing;
    int closed = 0;
    void In(Object from, Object to, Shell::TransitionStep onStart, Shell::TransitionStep onComplete) override {
        ++closed;
        nothing.In(from, to, onStart, onComplete);
    }
    void Out(Object from, Object to, Shell::TransitionStep onStart, Shell::TransitionStep onComplete) override {
        nothing.Out(from, to, onStart, onComplete);
    }
    Observable<Unit> FadeInBackground(Object popup) override { return nothing.FadeInBackground(popup); }
    Observable<Unit> FadeOutBackground(Object popup) override { return nothing.FadeOutBackground(popup); }
};
template <class T>
Ref<T> Make(const char* name) {
    return SceneObject::Create(name, Shell::CanvasUtilities::GetOrInstantiateScreenCanvas())->Add<T>();
}

TEST(HexMainViewNavigator, OpensANewMapOverTheBoardWithOrWithoutACurtain) {
    MainLoop loop;
    const auto navigator = Shell::Navigator::WithRootView(Make<Home>("Home"))
                               .ParentTransform(Shell::CanvasUtilities::GetOrInstantiateScreenCanvas())
                               .OverlayParentTransform(Shell::CanvasUtilities::GetOrInstantiatePopupCanvas())
                               .Build();
    navigator->StartNavigation();
    Shell::UnityGlobalObjectsProvider::SetMainNavigator(navigator);
    Shell::NavigationService::AddViewProvider<HexMap>([] { return Make<HexMap>("HexMap"); });
    const auto curtain = std::make_shared<Curtain>();
    HexMainViewNavigator<HexMap> maps(curtain);
    for (const bool showLoading : {true, false}) {
        const Ref<HexMap> map = maps.Navigate(showLoading).As<HexMap>();
        loop.Frame(TimeSpan::FromSeconds(1));
        EXPECT_TRUE(map->Object()->ActiveInScene());
        EXPECT_EQ(curtain->closed, 1);
        navigator->DismissView();
        loop.Frame(TimeSpan::FromSeconds(1));
        loop.Frame(TimeSpan::FromSeconds(1));
        EXPECT_FALSE(map) << "an old map stays";
    }
    for (const Ref<SceneObject>& object : SceneRoots()) object->Destroy();
    loop.Frame(TimeSpan::FromSeconds(1));
}

}  // namespace
}  // namespace Vandrel::Board
