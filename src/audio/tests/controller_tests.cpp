#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "audio/register.h"
#include "engine/preferences.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "spare/controller.h"

namespace Vandrel {
namespace {

struct Controllers : testing::Test {
    Controllers() : folder(testing::TempDir() + "controllers/") { std::filesystem::create_directories(folder); }
    ~Controllers() override { std::filesystem::remove_all(folder); }
    void Write(const std::string& file, const std::string& text) { std::ofstream(folder + file) << text; }
    void Start() {
        Program::Options options;
        options.assets = folder;
        program.emplace(options);
        Preferences::Open("");
        RegisterAudio();
    }
    void Pass(double seconds) { program->Advance(TimeSpan::FromSeconds(seconds)); }

    std::string folder;
    std::optional<Program> program;
};

TEST_F(Controllers, AControllersMusicIsSilentWithAllMusic) {
    Write("Wheel.asset",
          "ScriptableAudioSettings Id=wheel AudioSourceQuantity=2\n  Clips=[Music:Audio/Music/LuckySpinMusic:0.5:1:0, Tick:Audio/Sfx/TickSound]\n");
    Start();
    Audio::UnityAudioControllerFactory factory;
    const Ref<Audio::IAudioController> wheel = factory.Create("Wheel.asset");
    const Ref<SoundSource> music = wheel->Play(Audio::AudioClipRequest::WithName("Music").Loopeable());
    EXPECT_FLOAT_EQ(music->Volume(), 0.5);
    wheel->Mute();
    EXPECT_FLOAT_EQ(music->Volume(), 0);
    wheel->UnMute();
    EXPECT_FLOAT_EQ(music->Volume(), 0.5);
    EXPECT_THROW((void)wheel->Play(Audio::AudioClipRequest::WithName("Nothing")), Audio::AudioClipNotFoundException);
    EXPECT_TRUE(wheel->Play(Audio::AudioClipRequest::WithName("Tick")));
    EXPECT_FALSE(wheel->Play(Audio::AudioClipRequest::WithName("Tick"))) << "both voices are busy";
    EXPECT_EQ(Audio::RuntimeAudioControllers::GetController("wheel"), wheel);
    Ref<Component>(wheel.As<Component>())->Object()->Destroy();
    EXPECT_FALSE(Audio::RuntimeAudioControllers::GetController("wheel"));
}

}  // namespace
}  // namespace Vandrel
