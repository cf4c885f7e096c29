#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "audio/audio_controllers.h"
#include "engine/input.h"
#include "engine/preferences.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "localisation_audio_ui/audio_context.h"
#include "localisation_audio_ui/classes.h"
#include "localisation_audio_ui/safe_area.h"
#include "localisation_audio_ui/splash.h"
#include "localisation_audio_ui/timer.h"
#include "localisation_audio_ui/translator.h"

namespace Vandrel {
namespace {

struct Widgets : testing::Test {
    Widgets() : folder(testing::TempDir() + "widgets/") { std::filesystem::create_directories(folder); }
    ~Widgets() override { std::filesystem::remove_all(folder); }
    void Write(const std::string& file, const std::string& text) { std::ofstream(folder + file) << text; }
    void Start() {
        Program::Options options;
        options.assets = folder;
        program.emplace(options);
        Preferences::Open("");
        RegisterLocalisationAndAudio();
    }
    void Pass(double seconds) { program->Advance(TimeSpan::FromSeconds(seconds)); }

    std::string folder;
    std::optional<Program> program;
};

TEST_F(Widgets, ACountdownShowsEachSecondAndEndsOnce) {
    Write("Clock.tmpl", "object Clock\n  Text value=\"\"\n  TimerWidget timeText=Clock\n");
    Start();
    Translation::TranslatorProvider::GetTranslator()->AddKeys({{"TID_TIMER", "day"}, {"TID_TIMER_PLURAL", "days"}});
    const Ref<Timing::TimerWidget> widget = InstantiateAs<Timing::TimerWidget>("Clock");
    const Ref<Text> text = widget->Object()->Get<Text>();
    int ended = 0;
    Lifetime life;
    widget->TimeIsUp().Subscribe(life, [&] { ++ended; });

    widget->CountTo(TimeSpan::FromSeconds(90.7));
    EXPECT_EQ(text->Value(), "00:01:30");
    Pass(1.01);
    EXPECT_EQ(text->Value(), "00:01:29");
    program->Step(TimeSpan::FromSeconds(60), false);  // the program stood still
    Pass(0.1);
    EXPECT_EQ(text->Value(), "00:00:29");
    widget->CountTo(TimeSpan::FromSeconds(2));  // the first one is never heard of again
    Pass(1.9);
    EXPECT_EQ(ended, 0);
    Pass(100);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(text->Value(), "00:00:00");

    widget->CountTo(TimeSpan(48, 0, 1));
    EXPECT_EQ(text->Value(), "2 days");
    Pass(1.1);
    Pass(1);
    EXPECT_EQ(text->Value(), "1 day");
    widget->CountTo({});
    EXPECT_EQ(ended, 1);
    Pass(0.1);
    EXPECT_EQ(ended, 2);
    widget->SetTimeFormat("m\\m ss\\s");
    EXPECT_EQ(widget->FormatTime(TimeSpan(0, 5, 7)), "5m 07s");
    EXPECT_EQ(Timing::StringTimeFormatter::FormatToHoursMinutesAndSeconds(TimeSpan(0, 5, 7), true), "05:07");
}

TEST_F(Widgets, AControllersMusicIsSilentWithAllMusic) {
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

TEST_F(Widgets, TheSplashEndsOnceByItselfOrByATap) {
    Write("Splash.tmpl", "object Splash fill\n  VandrelSplashComponent video=Film\n  object Film inactive\n");
    Start();
    for (const bool tapped : {false, true}) {
        const Ref<Splash::VandrelSplashComponent> splash = InstantiateAs<Splash::VandrelSplashComponent>("Splash");
        int items = 0, ends = 0;
        Lifetime life;
        splash->OnEnd().Subscribe(
            life, [&] { ++items; }, [](std::exception_ptr) {}, [&] { ++ends; });
        splash->Load();
        Pass(tapped ? 0.5 : 4.4);
        EXPECT_EQ(items, 0);
        if (tapped) Input::PointerDown({0, 0}), Input::PointerUp({0, 0});
        Pass(0.2);
        EXPECT_EQ(items, 1);
        EXPECT_EQ(ends, 1);
        Pass(5);
        EXPECT_EQ(items, 1);
        splash->Object()->Destroy();
    }
}

TEST_F(Widgets, PanelsStayClearOfANotch) {
    using namespace SafeAreaUtils;
    Write("Panel.tmpl", "object Panel fill\n  SafeAreaFixer ignoreSafeAreaBottom=true\n");
    Start();
    const Ref<SceneObject> panel = Instantiate("Panel");
    EXPECT_EQ(panel->AnchorMax(), (Vec2{1, 1}));
    SafeArea::Set(SafeArea::GetSimulatedSafeAreaFor(Simulator::iPhoneX, true));
    EXPECT_NEAR(panel->AnchorMax().y, 0.94581, 1e-5);
    EXPECT_EQ(panel->AnchorMin(), (Vec2{0, 0}));
    EXPECT_NEAR(SafeArea::GetSimulatedSafeAreaFor(Simulator::iPhoneXsMax, false).min.x, 0.04910714, 1e-6);
    const Ref<SimulateSafeArea> simulate = panel->Add<SimulateSafeArea>();
    std::string cut;
    for (int i = 0; i < 3; ++i) simulate->ToggleSafeArea(), cut += panel->AnchorMax().y < 1 ? "cut " : "whole ";
    EXPECT_EQ(cut, "cut cut whole ");
}

}  // namespace
}  // namespace Vandrel
