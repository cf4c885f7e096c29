/*
 * Plays a scripted tour against the running program: a step feeds in input, moves the clocks or
 * waits, frame by frame, until the screen shows what it names. Play hands the steps to Do, which
 * does its waiting through Until; that loop throws when patience runs out, while now still points
 * at the failing step. What can be seen comes from one shared Sight, dropped when a frame ends and
 * when a step begins. Places are kept in stage units and scaled by World just before they go to
 * Input.
 */
#include "tours/player.h"

#include "controls/hands.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "graphics/drawing.h"
#include "scene/internals.h"
#include "streams/scheduler.h"
#include "system/system.h"

namespace Vandrel {

using Internals = SceneInternals;

namespace {

constexpr double Patience = 20;       // seconds of game time
constexpr int MonkeysPaintEach = 25;  // that many acts: painting can fail, too
// Until counts from this or from its own start, whichever is later, so a command that works
// through several controls gets the full time again after each new one.
TimeSpan lastTap;                     // by a command, of something else than before
std::string lastTapped;

Vec2 World(Vec2 stage) { return stage * Internals::WorldPerUnit; }

// "1,250" is 1250, "x 5" is 5.
Maybe<double> Number(const std::string& text) {
    std::string digits;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (std::isdigit(static_cast<unsigned char>(c))) digits += c;
        else if (c == '.' && !digits.empty()) digits += c;
        else if (c == '-' && digits.empty()) digits = "-";
        else if (!digits.empty() && digits != "-" && c != ',' && c != ' ') break;
    }
    if (digits.empty() || digits == "-") return {};
    return std::strtod(digits.c_str(), nullptr);
}

// The equality signs compare text through Reads, so want may hold stars and "5" doesn't equal
// "5.0". The order signs compare the numbers found in both, and fail if either has none. The last
// branch takes whatever sign is left as >=, which holds because Check lets no unknown sign
// through.
bool Compare(const std::string& have, const std::string& sign, const std::string& want) {
    if (sign == "has") return have.find(want) != std::string::npos;
    if (sign == "=") return Reads(have, want);
    if (sign == "!=") return !Reads(have, want);
    const Maybe<double> a = Number(have), b = Number(want);
    if (!a || !b) return false;
    return sign == "<" ? *a < *b : sign == "<=" ? *a <= *b : sign == ">" ? *a > *b : *a >= *b;
}

// One look serves all who ask in the same frame; its plain pointers hold until that ends.
Maybe<Sight> seen;
const Sight& Look() {
    // The comma expression registers the reset on the first call only; a static keeps it from
    // being added again with each look.
    static const bool once = (Internals::OnFrame(FrameStep::End, [] { seen = Nothing; }), true);
    (void)once;
    if (!seen) seen = Sight();
    return *seen;
}

void Touch(Vec2 place) {
    // Down and up go in with no frame between them; whoever taps has to run a frame afterwards for
    // the scene to react.
    Input::PointerDown(World(place));
    Input::PointerUp(World(place));
}

// Whether a touch of its middle reaches it, or a control that it is part of or that is part of it.
bool TapAt(SceneObject& object, Vec2 middle) {
    // Either may contain the other: words often name the label inside a button, while the button
    // is what takes the touch. When this refuses, nothing has been sent, so a caller can simply
    // try again in the next frame.
    SceneObject* taker = Hands::At(middle).taker;
    if (!taker || !(Internals::IsWithin(object, *taker) || Internals::IsWithin(*taker, object)) || !Hands::Reacts(*taker) ||
        Hands::The().IsEcho(World(middle), *taker))
        return false;
    if (std::string what = Internals::PathOf(object); what != lastTapped) {  // again and again the same gets nowhere
        lastTap = Clock::Now();
        lastTapped = std::move(what);
    }
    Touch(middle);
    return true;
}

// Where it was, if anything that goes by these words could be tapped.
Maybe<Vec2> TapOne(const std::string& words) {
    // Find puts texts before named objects, and what is drawn last before what lies beneath, so
    // the topmost match gets the first try.
    for (const Sight::Thing& thing : Look().Find(words))
        if (TapAt(*thing.object, thing.place.Centre())) return thing.place.Centre();
    return Nothing;
}

}  // namespace

std::map<std::string, Tour::Command>& TourCommands() {
    // Made on first use and never freed, so commands can be registered by static initialisers in
    // whatever order these run.
    static auto& commands = *new std::map<std::string, Tour::Command>;
    return commands;
}

bool Tour::Tap(const Ref<SceneObject>& object) {
    if (!object || !object->ActiveInScene()) return false;
    // Goes by the rectangle alone and doesn't ask Sight, so what counts is what Hands finds at the
    // middle, not how much of the object shows.
    const Area own = Internals::Rectangle(*object);
    return TapAt(*object, Internals::ToStage(*object).Apply(own.Centre()));
}
bool Tour::Tap(const std::string& words) { return TapOne(words).HasValue(); }
bool Tour::Sees(const std::string& words) { return !Look().Find(words).empty(); }
bool Tour::Do(const std::vector<std::string>& words) { return TourCommands().at(words.at(0))(words); }

void TourPlayer::Play(const std::vector<TourStep>& steps, const TourStep*& now) {
    for (std::size_t i = 0; i < steps.size(); ++i) {
        if (steps[i].line < _setting.firstLine) continue;
        // Set before the step runs, so that the caller can tell after an exception which step it
        // was.
        now = &steps[i];
        Do(steps, i);
    }
    // One more frame, so that an asset that the last step made go missing still fails the tour.
    Frame();
}

void TourPlayer::Frame() {
    _stage.frame();
    // Checked after each frame, so a missing asset fails the step that is under way when it turns
    // up, whatever that step waits for.
    const std::vector<std::string> missing = MissingAssets();
    if (!missing.empty()) throw std::runtime_error(missing.front());
}

void TourPlayer::Until(const std::function<bool()>& holds) {
    const TimeSpan start = Clock::Now();
    // Asked before the first frame, so a step that already holds costs none.
    while (!holds()) {
        // If the wait starts at 100 s and something new is tapped at 110 s, it gives up at 130 s.
        // A tap from an earlier step lies before start and changes nothing.
        if ((Clock::Now() - std::max(start, lastTap)).TotalSeconds() >= Patience)
            throw std::runtime_error("waited 20 s" + (_hint.empty() ? "" : ": " + _hint));
        Frame();
    }
}

void TourPlayer::Do(const std::vector<TourStep>& steps, std::size_t index) {
    const std::vector<std::string>& words = steps[index].words;
    const std::string& name = words[0];
    _hint.clear();
    // The step before may have changed the scene after the last look was taken.
    seen = Nothing;
    if (name == "see") {
        Until([&] { return Tour::Sees(words[1]); });
    } else if (name == "gone") {
        Until([&] { return !Tour::Sees(words[1]); });
    } else if (name == "tap") {
        Maybe<Vec2> place;
        Until([&] {
            // Renewed with each try, so the error gives the reason that held last.
            _hint = Tour::Sees(words[1]) ? "it is visible, but a touch of its middle does nothing" : "it isn't visible";
            place = TapOne(words[1]);
            return place.HasValue();
        });
        Frame();
        // The count includes the tap above: with 3, more starts at 2. These touches go to the same
        // place without looking again, even if the control has moved or gone.
        for (int more = words.size() > 2 ? std::atoi(words[2].c_str()) - 1 : 0; more > 0; --more) {
            Touch(*place);
            Frame();
        }
    } else if (name == "drag") {
        Drag(words);
    } else if (name == "type") {
        _hint = "no field has the focus";
        Until([&] { return Type(words[1]); });
        Frame();
    } else if (name == "back") {
        Input::Press(Key::Back);
        Frame();
    } else if (name == "wait") {
        const TimeSpan end = Clock::Now() + TimeSpan::FromSeconds(std::strtod(words[1].c_str(), nullptr));
        while (Clock::Now() < end) Frame();
    } else if (name == "later") {
        // Moves UTC in one jump with no pause around it, unlike "away".
        MainLoop::SetUtc(Clock::UtcNow() + ReadLength(words[1]));
        Frame();
    } else if (name == "away") {
        // The order matters: the scene gets a frame to notice the pause, then requests run out
        // while it is still paused, and only then do the clocks jump.
        System::SetPaused(true);
        Frame();
        _hint = "requests are still under way";
        Until([] { return !MainLoop::Busy(); });
        MainLoop::Sleep(ReadLength(words[1]));
        MainLoop::Post([] { System::SetPaused(false); });  // the window tells it once the clocks have moved
        Frame();
    } else if (name == "window") {
        Drawing::Resize(std::atoi(words[1].c_str()), std::atoi(words[2].c_str()));
        Frame();
    } else if (name == "expect") {
        Until([&] { return Expect(words); });
    } else if (name == "shot") {
        Frame();
        // Without a folder for shots the step still runs its frame, so the tour goes the same way
        // with and without pictures.
        if (!_setting.shots.empty()) _stage.shoot(_setting.shots + "/" + words[1] + ".png");
    } else if (name == "restart") {
        if (!_stage.restart) throw std::runtime_error("this program can't be restarted");
        _stage.restart(steps[index].line + 1);
    } else if (name == "monkey") {
        // The line is mixed in so that two monkeys in one tour act differently, while the same
        // seed and line repeat the same acts.
        Monkey(std::atoi(words[1].c_str()), _setting.seed * 7919 + steps[index].line);
    } else {
        // A copy, called again frame after frame until it returns true, so a command has to bear
        // being called repeatedly.
        const Tour::Command command = TourCommands().at(name);
        Until([&] { return command(words); });
        Frame();
    }
}

void TourPlayer::Drag(const std::vector<std::string>& words) {
    Vec2 from;
    Until([&] {
        const std::vector<Sight::Thing> found = Look().Find(words[1]);
        // Looked up anew with each try, as the thing may still be moving into place.
        if (!found.empty()) from = found.front().place.Centre();
        return !found.empty();
    });
    const Vec2 by{std::strtof(words[2].c_str(), nullptr), std::strtof(words[3].c_str(), nullptr)};
    constexpr int Parts = 5;
    Input::PointerDown(World(from));
    for (int i = 1; i <= Parts; ++i) {
        Frame();
        // With X 100 the pointer passes 20, 40, 60, 80 and 100, with a frame before each move, so
        // that the scene sees a drag and not a jump.
        Input::PointerMove(World(from + by * (float(i) / Parts)));
    }
    Frame();
    Frame();  // held still before it is let go, so that nothing glides on
    Frame();
    Input::PointerUp(World(from + by));
    Frame();
}

bool TourPlayer::Type(const std::string& text) {
    // False lets Until try again in a later frame, when a field may have got the focus. Nothing
    // has been typed by then, so no text goes in twice.
    if (!Hands::The().Focused()) return false;
    std::string run;
    const auto flush = [&] {
        if (!run.empty()) Input::Type(std::exchange(run, {}));
    };
    for (const char c : text) {
        // Line breaks and tabs go in as keys, so the run before them must be flushed first:
        // "ab\ncd" becomes "ab", Enter, "cd".
        if (c != '\n' && c != '\t') {
            run += c;
            continue;
        }
        flush();
        Input::Press(c == '\n' ? Key::Enter : Key::Tab);
    }
    flush();
    return true;
}

bool TourPlayer::Expect(const std::vector<std::string>& words) {
    const std::vector<Sight::Thing> found = Look().Find(words[1]);
    _hint = "it isn't visible";
    for (const Sight::Thing& thing : found) {
        std::string text = thing.text;
        // Things found by name come without text, so the Text that InChildren gives speaks for
        // them.
        if (text.empty())
            if (const Ref<Text> inside = thing.object->InChildren<Text>()) text = inside->Value();
        if (Compare(text, words[2], words[3])) return true;
        _hint = "it reads \"" + text + "\"";
    }
    return false;
}

void TourPlayer::Monkey(int times, std::uint64_t state) {
    const auto below = [&](int end) {
        // A linear congruential generator that wraps at 64 bits. Its low bits repeat after short
        // periods, so the upper 31 are used, which also fit an int. The end must be above 0.
        state = state * 6364136223846793005u + 1442695040888963407u;
        return int((state >> 33) % std::uint64_t(end));
    };
    const Vec2 stage = Internals::StageSize();
    // The stage has its origin in the middle, so the shares run from -0.5 to 0.499. The braces fix
    // the order of the two draws, which keeps a seed repeatable.
    const auto anywhere = [&] { return World(Vec2{below(1000) / 1000.0f - 0.5f, below(1000) / 1000.0f - 0.5f} * stage); };
    const auto control = [&] {  // curious monkeys touch what looks as if it could be touched
        std::vector<SceneObject*> all;
        Internals::EachLive<Control>([&](Control& one) { all.push_back(Internals::ObjectOf(one)); });
        // Also keeps below from dividing by zero.
        if (all.empty()) return anywhere();
        const SceneObject& object = *all[std::size_t(below(int(all.size())))];
        return World(Internals::ToStage(object).Apply(Internals::Rectangle(object).Centre()));
    };
    for (int i = 0; i < times; ++i) {
        // Of 20 kinds, 0 goes back, 1 types, 2 to 4 drag and the other 15 tap.
        const int kind = below(20);
        const Vec2 at = below(2) ? control() : anywhere();
        if (kind == 0) {
            Input::Press(Key::Back);
        } else if (kind == 1) {
            Input::Type("\u00e9 1");
            // below leaves out its end, so the + 1 brings Key::End itself into the draw.
            Input::Press(Key(below(int(Key::End) + 1)));
        } else {
            Input::PointerDown(at);
            if (kind < 5) {
                Frame();
                Input::PointerMove(anywhere());
                Frame();
                Input::PointerMove(anywhere());
            }
            Input::PointerUp(kind < 5 ? anywhere() : at);
        }
        // Mostly at once, so that it comes between; now and then it waits for what it has done.
        for (int frames = below(8) ? 1 : below(20); frames > 0; --frames) Frame();
        // Holds for acts 0, 25, 50 and so on, so even a short run paints once.
        if (i % MonkeysPaintEach == 0) Drawing::Frame(true);
    }
}

}  // namespace Vandrel
