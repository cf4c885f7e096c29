/*
 * Creates controllers from small assets that each test writes, and plays their clips through the
 * public interfaces. Reading the entries, loading, muting, sharing out the voices and finding by
 * id are thus tried together. The order is the same each time: write the asset, start the program
 * with the audio classes registered, then create the controller.
 */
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
    // The entry's own 0.5 wins over the request's default of 1.
    EXPECT_FLOAT_EQ(music->Volume(), 0.5);
    wheel->Mute();
    EXPECT_FLOAT_EQ(music->Volume(), 0);
    wheel->UnMute();
    EXPECT_FLOAT_EQ(music->Volume(), 0.5);
    EXPECT_THROW((void)wheel->Play(Audio::AudioClipRequest::WithName("Nothing")), Audio::AudioClipNotFoundException);
    // Of the two voices the looping music holds one and this Tick takes the other, so the next
    // Tick gets none. The unknown name before it used up no voice.
    EXPECT_TRUE(wheel->Play(Audio::AudioClipRequest::WithName("Tick")));
    EXPECT_FALSE(wheel->Play(Audio::AudioClipRequest::WithName("Tick"))) << "both voices are busy";
    EXPECT_EQ(Audio::RuntimeAudioControllers::GetController("wheel"), wheel);
    // GetController has just kept a reference to this controller, and must not hand it out once
    // the object is gone.
    Ref<Component>(wheel.As<Component>())->Object()->Destroy();
    EXPECT_FALSE(Audio::RuntimeAudioControllers::GetController("wheel"));
}

TEST_F(Controllers, ClipsComeFromWhereverTheyAreKeptAndAreLoadedOnce) {
    Write("Wheel.asset", "ScriptableAudioSettings Id=wheel\n  Clips=[Wheel/Tick:afar/tick]\n");
    Start(RegisterAudio);
    struct FromAfar final : Audio::IAudioClipLoaderService {
        int times = 0;
        Audio::IdentifiedAudioClip Load(const Audio::IdentifiedAudioClip& clip) override {
            ++times;
            return clip.WithAudioClip({"Audio/Sfx/TickSound"});
        }
    };
    const auto afar = std::make_shared<FromAfar>();
    const auto clips = std::make_shared<Audio::InMemoryAudioClipsRepository>();
    const Ref<Audio::IAudioController> wheel = Audio::UnityAudioControllerFactory().Create("Wheel", afar, clips);
    // The asset gives no quantity, so there are the default 8 voices and the second Tick finds a
    // free one while the first still plays.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(wheel->Play(Audio::AudioClipRequest::WithName("Tick"))->Clip(), "Audio/Sfx/TickSound");
    // The second play took the clip that the first had written back to the repository.
    EXPECT_EQ(afar->times, 1);
    EXPECT_EQ(clips->Get("Tick").Path(), "Wheel/Tick");
    // Refused although its category would be "Default" and not "Wheel": only the Id counts.
    EXPECT_THROW(clips->Add({"Tick", "", false, {}}), Audio::AudioClipAlreadyExistsException);
}

}  // namespace
}  // namespace Vandrel
