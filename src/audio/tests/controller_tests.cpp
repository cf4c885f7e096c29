#include <gtest/gtest.h>

#include "audio/register.h"
#include "engine/scene.h"
#include "spare/controller.h"
#include "stand_ins/own_assets.h"

namespace Vandrel {
namespace {

using Controllers = OwnAssets;

TEST_F(Controllers, AControllersMusicIsSilentWithAllMusic) {
    Write("Wheel.asset",
          "ScriptableAudioSettings Id=wheel AudioSourceQuantity=2\n  Clips=[Music:Audio/Music/LuckySpinMusic:0.5:1:0, Tick:Audio/Sfx/TickSound]\n");
    Start(RegisterAudio);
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
