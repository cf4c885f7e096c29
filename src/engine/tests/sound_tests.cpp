/*
 * Checks how long a sound source counts as playing when there is no audio device and only the
 * frames of a main loop move time. The fixture writes two silent clips, one second and one minute
 * long by the numbers in their headers, and opens the sounds on their folder. A table then holds,
 * for each case, a way of playing, the steps of time that follow and the string of pluses and
 * minuses expected. Plays turns the state of the source into that string.
 */
#include "engine/sound.h"

#include "streams/scheduler.h"
#include "system/sounds.h"
#include "tests/witness.h"

namespace Vandrel {
namespace {

// Without a device sounds last as long as with one, by the game's clock.
class Sounding : public SceneTest {
protected:
    void SetUp() override {
        SceneTest::SetUp();
        // Written before Sounds opens the folder. The cases name the clips without their ending:
        // Sfx/second is the file Sfx/second.ogg.
        Write({{"Sfx/second.ogg", Ogg(1)}, {"Sfx/minute.ogg", Ogg(60)}});
        Sounds::Open(AssetFiles::Folder(), false);
        object = SceneObject::Create("Speaker");
        source = object->Add<SoundSource>();
    }
    void TearDown() override {
        Sounds::Open("", false);
        SceneTest::TearDown();
    }
    // What a length is read from: the rate in the first page, the count of samples in the last.
    static std::string Ogg(std::uint64_t seconds) {
        // Zeros are added as counted strings, because a literal joined as a C string would end at
        // its first zero. The first part comes to 28 + 7 + 4 + 1 = 40 bytes, so the rate starts at
        // offset 40, where Vorbis has it on a first Ogg page.
        std::string first = "OggS" + std::string(24, '\0') + "\x01vorbis" + std::string(4, '\0') + "\x02", last = "OggS" + std::string(2, '\0');
        // Lowest byte first: 44100 is 0xAC44, so the bytes are 44 AC 00 00.
        for (std::uint64_t n = 44100, i = 0; i < 4; ++i, n >>= 8) first += char(n & 255);
        // The count takes eight bytes, right after the first six of the page. A minute is 60 *
        // 44100 = 2646000 samples, or 0x285FF0, written as F0 5F 28 and five zeros.
        for (std::uint64_t n = seconds * 44100, i = 0; i < 8; ++i, n >>= 8) last += char(n & 255);
        // The closing 14 bytes bring the header of the last page to 28, as long as that of the
        // first. There is no audio in between, so a length can come only from the two numbers.
        return first + std::string(100, '\0') + last + std::string(14, '\0');
    }
    // Whether it plays now, and after each of these times.
    std::string Plays(std::vector<double> seconds) {
        // The steps add up: {.9, .2} looks at 0, 0.9 and 1.1 seconds. There is one sign more than
        // there are steps, so an empty list still gives one.
        std::string out = source->Playing() ? "+" : "-";
        for (double s : seconds) {
            loop.Frame(TimeSpan::FromSeconds(s));
            out += source->Playing() ? "+" : "-";
        }
        return out;
    }

    MainLoop loop;
    Ref<SceneObject> object;
    Ref<SoundSource> source;
};

TEST_F(Sounding, PlaysByTheClock) {
    struct Case {
        const char* what;
        // Brings the source into the state to be watched. Cases that need time to pass on the way,
        // or the object itself, capture the fixture.
        std::function<void(SoundSource&)> play;
        std::vector<double> seconds;
        const char* expected;
    };
    for (const Case& c : std::initializer_list<Case>{{"once", [](SoundSource& s) { s.PlayOnce("Sfx/second"); }, {.9, .2}, "++-"},
                                                     {"twice as fast",
                                                      [](SoundSource& s) {
                                                          s.SetPitch(2);
                                                          s.PlayOnce("Sfx/second");
                                                          // At double pitch the second takes half a second, so
                                                          // it plays at 0.4 and is over at 0.6. Setting the
                                                          // same pitch again on the way must not move that
                                                          // end.
                                                          s.SetPitch(2);
                                                      },
                                                      {.4, .2},
                                                      "++-"},
                                                     {"slowed down on its way",
                                                      [this](SoundSource& s) {
                                                          s.SetClip("Sfx/second");
                                                          s.Play();
                                                          loop.Frame(TimeSpan::FromSeconds(.5));
                                                          // Half of the sound is left, and at half the pitch
                                                          // that takes a whole second: heard 0.9 later, over
                                                          // at 1.1. An end fixed at the start would come after
                                                          // 0.5 and fail the case.
                                                          s.SetPitch(.5f);
                                                      },
                                                      {.9, .2},
                                                      "++-"},
                                                     {"looping",
                                                      [](SoundSource& s) {
                                                          s.SetClip("Sfx/second");
                                                          // The looks at 5 and 10 seconds are far beyond the
                                                          // one second of the clip, so only starting over
                                                          // keeps it playing.
                                                          s.SetLooping(true);
                                                          s.Play();
                                                      },
                                                      {5, 5},
                                                      "+++"},
                                                     {"from near its end",
                                                      [](SoundSource& s) {
                                                          s.SetClip("Sfx/minute");
                                                          // Skips 59 of the 60 seconds before the start, which
                                                          // leaves one to hear.
                                                          s.SetPosition(59);
                                                          s.Play();
                                                      },
                                                      {.9, .2},
                                                      "++-"},
                                                     {"paused, it doesn't play",
                                                      [](SoundSource& s) {
                                                          s.SetClip("Sfx/second");
                                                          s.Play();
                                                          s.Pause();
                                                      },
                                                      {5},
                                                      "--"},
                                                     {"and goes on where it was",
                                                      [this](SoundSource& s) {
                                                          s.SetClip("Sfx/second");
                                                          s.Play();
                                                          s.Pause();
                                                          // These five seconds would outlast the clip if they
                                                          // counted. No frame ran before the pause, so the
                                                          // whole second is still to come after Resume.
                                                          loop.Frame(TimeSpan::FromSeconds(5));
                                                          s.Resume();
                                                      },
                                                      {.9, .2},
                                                      "++-"},
                                                     {"in the background it rests",
                                                      [this](SoundSource& s) {
                                                          s.PlayOnce("Sfx/second");
                                                          s.OnPaused(true);
                                                          // The source wasn't paused by its own Pause here,
                                                          // yet this time must not count either.
                                                          loop.Frame(TimeSpan::FromSeconds(5));
                                                          s.OnPaused(false);
                                                      },
                                                      {.9, .2},
                                                      "++-"},
                                                     {"where only loops begin",
                                                      [](SoundSource& s) {
                                                          s.OnPaused(true);
                                                          // What is to play once and begins in the background
                                                          // is dropped, not put off: the return on the next
                                                          // line doesn't start it.
                                                          s.PlayOnce("Sfx/second");
                                                          s.OnPaused(false);
                                                      },
                                                      {},
                                                      "-"},
                                                     {"never paused, there is nothing to resume",
                                                      [](SoundSource& s) {
                                                          s.SetClip("Sfx/second");
                                                          // Play was never called, so there is no paused sound
                                                          // to go on with, and a clip being set is not enough
                                                          // to start one.
                                                          s.Resume();
                                                      },
                                                      {},
                                                      "-"},
                                                     {"inactive, it is silent",
                                                      [this](SoundSource& s) {
                                                          s.SetClip("Sfx/minute");
                                                          s.Play();
                                                          // Switching the object off ends the sound, and
                                                          // switching it on again doesn't bring it back,
                                                          // though nearly a minute was left. The object is
                                                          // active again for the next case.
                                                          object->SetActive(false);
                                                          object->SetActive(true);
                                                      },
                                                      {},
                                                      "-"},
                                                     {"a missing clip is silence", [](SoundSource& s) { s.PlayOnce("Sfx/none"); }, {}, "-"}}) {
        SCOPED_TRACE(c.what);
        // Each case has a source of its own, so the pitch, looping or position of one doesn't
        // carry over to the next.
        source = object->Add<SoundSource>();
        c.play(*source);
        EXPECT_EQ(Plays(c.seconds), c.expected);
    }
}

}  // namespace
}  // namespace Vandrel
