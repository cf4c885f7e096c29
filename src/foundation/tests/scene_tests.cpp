#include <gtest/gtest.h>

#include "engine/object.h"
#include "foundation/scene_extensions.h"
#include "foundation/tweeners.h"
#include "streams/scheduler.h"

namespace Vandrel {
namespace {

struct SceneExtensionTests : testing::Test {
    MainLoop loop;
    Ref<SceneObject> parent = SceneObject::Create("Parent"), child = SceneObject::Create("Child", parent);

    SceneExtensionTests() {
        parent->SetSize({400, 600});
        child->SetPivot({0, 1});
        child->SetSize({50, 80});
    }
    ~SceneExtensionTests() override { parent->Destroy(); }
    // Lower left corner and size, from the parent's lower left corner.
    std::array<float, 4> Place() const {
        const Vec2 at = child->WorldToLocal(parent->LocalToWorld({0, 0})) * -1 + parent->Size() * parent->Pivot() - child->Size() * child->Pivot();
        return {at.x, at.y, child->Size().x, child->Size().y};
    }
};

TEST_F(SceneExtensionTests, PresetsPutARectangleWhereTheyPromise) {
    using Area = std::array<float, 4>;
    GameObjectExtensions::Stretch(child);
    EXPECT_EQ(Place(), (Area{0, 0, 400, 600}));
    GameObjectExtensions::StretchTop(child, -100);
    EXPECT_EQ(Place(), (Area{0, 500, 400, 100}));
    child->SetOffsets({7, 0}, {9, 120});
    GameObjectExtensions::StretchBottom(child);
    EXPECT_EQ(Place(), (Area{0, 0, 400, 120})) << "keeps its height";
}

TEST_F(SceneExtensionTests, TweenersMoveTheirObjectUntilStopped) {
    const Ref<ScaleTweener> tweener = child->Add<ScaleTweener>();
    const auto frame = [&](double seconds) {
        loop.Frame(TimeSpan::FromSeconds(seconds));
        return child->Scale().x;
    };
    frame(0.1);  // the hold before the first round, which has no length here
    EXPECT_NEAR(frame(0.5), 1.25f, 1e-5);
    tweener->PlayWithSubscription();
    EXPECT_EQ(child->Scale().x, 1) << "starts anew, and alone";
    frame(0.1);
    EXPECT_NEAR(frame(0.5), 1.25f, 1e-5);
    tweener->Stop();
    EXPECT_NEAR(frame(0.2), 1.25f, 1e-5);
    EXPECT_FALSE(tweener->IsPlaying());
}

}  // namespace
}  // namespace Vandrel
