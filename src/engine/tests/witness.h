/*
 * Records the callbacks that a component receives, in order, in one static list shared by its
 * instances, and gives tests a fixture that resets the list around each case. A test builds
 * objects with Make, may register a reaction in inside under the same key that gets recorded, and
 * reads the list with Heard. The reaction runs within the callback, so a test can change the scene
 * at exactly that moment.
 */
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/log.h"
#include "engine/scene.h"
#include "scene/internals.h"
#include "templates/files.h"

namespace Vandrel {

using Events = std::vector<std::string>;

// Writes down what happens to it as "object.event", and does on the way what a test asks for.
class Witness : public Component {
public:
    static inline Events heard;
    static inline std::map<std::string, std::function<void(SceneObject&)>> inside;
    static inline int alive = 0;

    Witness() { ++alive; }
    ~Witness() override { --alive; }
    void OnCreated() override { Hear("created"); }
    void OnEnabled() override { Hear("enabled"); }
    void OnStarted() override { Hear("started"); }
    void OnUpdate() override { Hear("update"); }
    void OnLateUpdate() override { Hear("late"); }
    void OnDisabled() override { Hear("disabled"); }
    void OnDestroyed() override { Hear("destroyed"); }
    void Hear(const std::string& event) {
        const std::string key = Object()->Name() + "." + event;
        heard.push_back(key);
        const auto act = inside.find(key);
        // Runs a copy, because the reaction may clear or replace its own entry in inside, which
        // would destroy the function while it runs.
        if (act != inside.end()) std::function(act->second)(*Object());
    }
};

// An empty scene, and template files as a test writes them.
class SceneTest : public testing::Test {
protected:
    void SetUp() override {
        Classes::Component<Witness>("Witness");
        Witness::heard.clear();
        Witness::inside.clear();
    }
    void TearDown() override {
        // Goes first, so that the "destroyed" events set off by the next line don't run a test's
        // reactions. The count of living witnesses means something only after that line.
        Witness::inside.clear();
        SceneInternals::DestroyEverything();
        ForgetMissingAssets();
        EXPECT_EQ(Witness::alive, 0);
        if (!_folder.empty()) std::filesystem::remove_all(_folder);
    }
    void Write(const std::map<std::string, std::string>& files) {
        if (_folder.empty()) {
            // mkdtemp writes the final name over the X's, so it needs a string that can be
            // changed.
            std::string name = (std::filesystem::temp_directory_path() / "scene-XXXXXX").string();
            _folder = mkdtemp(name.data());
        }
        for (const auto& [file, text] : files) {
            std::filesystem::create_directories((_folder / file).parent_path());
            std::ofstream(_folder / file) << text;
        }
        AssetFiles::SetFolder(_folder.string());
    }
    // Empties the list as well, so a second call gives just what came after the first.
    static Events Heard() { return std::exchange(Witness::heard, {}); }
    static Ref<SceneObject> Make(const char* name, const Ref<SceneObject>& parent = {}) {
        Ref<SceneObject> object = SceneObject::Create(name, parent);
        object->Add<Witness>();
        return object;
    }

private:
    std::filesystem::path _folder;
};

}  // namespace Vandrel
