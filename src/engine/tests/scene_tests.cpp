#include <gtest/gtest.h>

#include "engine/scene.h"
#include "scene/internals.h"

namespace Vandrel {
namespace {

// Writes down what happens to it, and does on the way what a test asks for.
std::vector<std::string> heard;
std::map<std::string, std::function<void(SceneObject&)>> inside;  // by "object.event"

class Witness : public Component {
public:
    void OnCreated() override { Hear("created"); }
    void OnEnabled() override { Hear("enabled"); }
    void OnStarted() override { Hear("started"); }
    void OnUpdate() override { Hear("update"); }
    void OnLateUpdate() override { Hear("late"); }
    void OnDisabled() override { Hear("disabled"); }
    void OnDestroyed() override { Hear("destroyed"); }

private:
    void Hear(const std::string& event) {
        const std::string key = Object()->Name() + "." + event;
        heard.push_back(key);
        const auto act = inside.find(key);
        if (act != inside.end()) std::function(act->second)(*Object());
    }
};

class Scene : public testing::Test {
protected:
    void SetUp() override { heard.clear(); inside.clear(); }
    void TearDown() override { inside.clear(); SceneInternals::DestroyEverything(); }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
    static Ref<SceneObject> Make(const char* name, const Ref<SceneObject>& parent = {}) {
        Ref<SceneObject> object = SceneObject::Create(name, parent);
        object->Add<Witness>();
        return object;
    }
};

using Events = std::vector<std::string>;

TEST_F(Scene, FollowsActivity) {
    Ref<SceneObject> a = SceneObject::Create("a");
    a->SetActive(false);
    a->Add<Witness>();
    Ref<SceneObject> b = Make("b", a);
    EXPECT_EQ(Heard(), Events{});
    a->SetActive(true);
    EXPECT_EQ(Heard(), (Events{"a.created", "b.created", "a.enabled", "b.enabled"}));
    SceneInternals::RunFrame();
    EXPECT_EQ(Heard(), (Events{"a.started", "b.started", "a.update", "b.update", "a.late", "b.late"}));
    a->SetActive(false);
    EXPECT_EQ(Heard(), (Events{"a.disabled", "b.disabled"}));
    a->SetActive(true);
    Heard();
    a->Destroy();
    EXPECT_EQ(Heard(), (Events{"a.disabled", "b.disabled", "a.destroyed", "b.destroyed"}));
    EXPECT_FALSE(a);
    EXPECT_FALSE(b);
}

}  // namespace
}  // namespace Vandrel
