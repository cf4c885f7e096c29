/*
 * Runs an audio context in a headless program and judges it by the mixer's group volumes and by
 * the names of the sources that are playing. Pass moves the program's time on, so fades, pauses
 * and the ends of clips are reached without waiting. Each test has its own fixture, with a new
 * program and a new context.
 */
#include <gtest/gtest.h>

#include "audio/audio_context.h"
#include "engine/button.h"
#include "engine/object.h"
#include "engine/preferences.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "engine/sound.h"
#include "stand_ins/headless.h"

namespace Vandrel::Audio {
namespace {

struct Sound : testing::Test {
    Sound() : program(Headless()) { Preferences::Open(""); }
    std::vector<std::string> Playing() {
        std::vector<std::string> names;
        for (const Ref<SoundSource>& source : FindAllInScene<SoundSource>())
            if (source->Playing()) names.push_back(source->Object()->Name());
        return names;
    }
    void Pass(double seconds) { program.Advance(TimeSpan::FromSeconds(seconds)); }
    float Music() { return Mixer::Volume(Mixer::Group::Music); }

    // Members are built in this order and destroyed in reverse, so the program is there for the
    // context's whole life.
    Program program;
    AudioContext audio;
    const AudioClip shortOne{"Audio/Sfx/Button"}, longOne{"Audio/Sfx/Festejo_personajes_SFX"}, loop{"Audio/Music/rescue"};
};

TEST_F(Sound, AMutedPlayerStaysMuted) {
    audio.ChooseMusicVolume(0);
    audio.ChooseFXVolume(0);
    // A chosen volume of 0 is -80 in the mixer, for music and effects alike.
    const auto silent = [&] { return Music() == -80 && Mixer::Volume(Mixer::Group::Effects) == -80; };
    audio.PlayDashboardMusic();
    // The game's own volume changes, unlike the player's choice, mustn't lift the silence, not
    // even the full volume further down.
    audio.SetMusicVolume(0.4f);
    EXPECT_TRUE(silent());
    audio.SetMusicVolume(1);
    audio.PlayFxSound(longOne);
    Pass(0.5);
    EXPECT_TRUE(silent());
    audio.PauseAllSounds();
    audio.ResumeMusic();
    audio.PlayMusicSound(loop);
    EXPECT_TRUE(silent());
    AudioContext afterRestart;
    // Undoes the silence by hand, so that only the second context's Initialize can bring it back,
    // from the choice the first one left behind.
    Mixer::SetVolume(Mixer::Group::Music, 0);
    afterRestart.Initialize();
    EXPECT_TRUE(silent());
}

TEST_F(Sound, MusicGoesDownUnderALongEffectAndComesBack) {
    audio.PlayDashboardMusic();
    audio.PlayFxSound(longOne);
    Pass(0.5);
    // Half a second into the long effect the music is 10 lower; 2.5 seconds after the start it is
    // back at 0.
    EXPECT_FLOAT_EQ(Music(), -10);
    Pass(2);
    EXPECT_FLOAT_EQ(Music(), 0);
    audio.SetMusicVolume(0.4f);
    // The mixer's value runs evenly from -80 at volume 0 to 0 at volume 1, so 0.4 gives -80 * 0.6
    // = -48.
    EXPECT_FLOAT_EQ(Music(), -48);
    EXPECT_FLOAT_EQ(audio.MusicVolume(), 1) << "what the player chose";
    // The game's change isn't saved, so it can't pass for the player's choice at the next start.
    EXPECT_FALSE(Preferences::Has("musicVolume"));
}

TEST_F(Sound, MusicIsResumedWherePausedAndNeverPlaysTwice) {
    audio.PlayDashboardMusic();
    Pass(3);
    audio.PauseAllSounds();
    Pass(1);
    EXPECT_TRUE(Playing().empty());
    audio.PlayDashboardMusic();
    audio.PlayDashboardMusic();
    EXPECT_EQ(Playing(), std::vector<std::string>{"Music-0"});
    // Three seconds were played before the pause; the paused second doesn't count, or this would
    // be 4.
    EXPECT_NEAR(FindInScene<SoundSource>()->Position(), 3, 0.06);

    // A video in the middle of a level's question: each gives back what it silenced, whoever asks how often.
    audio.PauseMusic();
    // The paused theme keeps Music-0, so the question's music has to take a second channel.
    const SoundChannelPtr question = audio.PlayMusicSound(loop, 0.5f);
    EXPECT_EQ(Playing(), std::vector<std::string>{"Music-1"});
    audio.PauseAllSounds();
    EXPECT_TRUE(Playing().empty());
    // The first round brings back the question's music. The second mustn't wake the theme as well,
    // which was paused earlier by someone else.
    for (int i = 0; i < 2; ++i) audio.ResumeMusic(), audio.PlayDashboardMusic();
    EXPECT_EQ(Playing(), std::vector<std::string>{"Music-1"});
    // Gives the resumed channel time to glide back up to its own 0.5.
    Pass(1);
    EXPECT_FLOAT_EQ(FindAllInScene<SoundSource>().at(1)->Volume(), 0.5) << "as loud as before";
    // With the question's music gone, resuming reaches the theme, still at its third second.
    question->Stop();
    audio.ResumeMusic();
    EXPECT_EQ(Playing(), std::vector<std::string>{"Music-0"});
    EXPECT_NEAR(FindInScene<SoundSource>()->Position(), 3, 0.06);

    // Another island's music comes in place of the last one's, also while that is paused.
    audio.PauseAllSounds();
    audio.LoadDashboardMusic("sunny_isles");
    EXPECT_EQ(FindInScene<SoundSource>()->Clip(), "Audio/Music/sunny_isles");
    EXPECT_EQ(Playing().size(), 1u);

    // Nothing played while all was paused: there is nothing to resume, the theme starts.
    audio.StopAllSounds();
    audio.PauseAllSounds();
    audio.PlayDashboardMusic();
    EXPECT_EQ(Playing().size(), 1u);
}

TEST_F(Sound, EveryButtonClicksUnlessItsClickSoundsOtherwise) {
    // The fixture owns the context, so the shared pointer gets a deleter that does nothing.
    ServiceProvider::AudioContext.Provide([this] { return std::shared_ptr<IAudioContext>(&audio, [](IAudioContext*) {}); });
    PlayClickSounds();
    // A second call mustn't add a second click; the count of 1 below would show it.
    PlayClickSounds();
    const Ref<Button> button = SceneObject::Create("Button")->Add<Button>();
    Lifetime life;
    // Stops the effects during the click itself, and the button's sound has to be heard all the
    // same.
    button->Clicked().Subscribe(life, [this] { audio.StopSFXs(); });  // as an advertisement does
    button->Click();
    Pass(0.05);
    EXPECT_EQ(Playing().size(), 1u);
    // Lets the first click run out, so that silence afterwards can only come from "none".
    Pass(1);
    button->SetSound("none");
    button->Click();
    Pass(0.05);
    EXPECT_TRUE(Playing().empty());
    button->SetSound("Festejo_personajes_SFX");
    button->Click();
    // An ordinary click would be over after a second, so what still plays is the button's own
    // longer sound.
    Pass(1);
    EXPECT_EQ(Playing().size(), 1u);
}

TEST_F(Sound, ChannelsAreFreedAndMoreAreMadeWhenAllAreBusy) {
    for (int i = 0; i < 11; ++i) audio.PlayFxSound(shortOne);
    EXPECT_EQ(Playing().size(), 11u);
    const SoundChannelPtr sea = audio.PlayLoopeableFxSound(shortOne);
    Pass(1);
    // The eleven short effects have ended. The loop was the twelfth sound, hence Fx-11 when
    // counting from 0.
    EXPECT_EQ(Playing(), std::vector<std::string>{"Fx-11"});
    sea->SetVolume(0.8f);
    sea->FadeOut(2);
    Pass(1);
    // Halfway through a fade of 2 seconds from 0.8 to 0, the volume is 0.4.
    EXPECT_NEAR(FindInScene<SoundSource>()->Volume(), 0.4, 0.03);
    // This makes 2.1 seconds, just past the end of the fade, where the channel stops by itself.
    Pass(1.1);
    EXPECT_TRUE(Playing().empty());
    // A paused effect waits for whoever paused it.
    const SoundChannelPtr paused = audio.PlayFxSound(longOne);
    paused->Pause();
    Pass(3);
    paused->Resume();
    EXPECT_EQ(Playing().size(), 1u);
}

}  // namespace
}  // namespace Vandrel::Audio
