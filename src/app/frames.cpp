#include <sys/resource.h>

#include <chrono>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <thread>

#include "commands.h"
#include "engine/picture_reading.h"
#include "engine/scene.h"
#include "engine/tour.h"
#include "start.h"

using Vandrel::Program;
using Vandrel::Ref;
using Vandrel::SceneObject;
using Vandrel::TimeSpan;

namespace {

int missed = 0;
void Tell(const char* what, double value, double limit, const char* unit) {
    std::printf("%-40s %7.2f %s (limit %g)%s\n", what, value, unit, limit, value > limit ? "  MISSED" : "");
    missed += value > limit;
}

double Median(std::vector<double> values) {
    std::nth_element(values.begin(), values.begin() + std::ptrdiff_t(values.size() / 2), values.end());
    return values[values.size() / 2];
}

double ProcessorMilliseconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return double(used.tv_sec) * 1e3 + double(used.tv_nsec) / 1e6;
}

void TellMemory() {
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    Tell("most memory", double(used.ru_maxrss) / 1024, 250, "MB");
}

using Steady = std::chrono::steady_clock;
double Milliseconds(Steady::duration time) { return std::chrono::duration<double, std::milli>(time).count(); }
constexpr Steady::duration FrameTime = std::chrono::microseconds(16'667);

// "Views/List" is a List somewhere below a Views. Active is enough: what an animation still hides has been opened.
bool IsOpen(const Ref<SceneObject>& top, std::string_view path) {
    if (!top || !top->ActiveSelf()) return false;
    const std::size_t slash = path.find('/');
    if (top->Name() == path.substr(0, slash)) {
        if (slash == path.npos) return true;
        path.remove_prefix(slash + 1);
    }
    const std::vector<Ref<SceneObject>> children = top->Children();
    return std::any_of(children.begin(), children.end(), [&](const auto& child) { return IsOpen(child, path); });
}

// opens "Leagues" LeaderBoardsView/Row: how long the player waited from the tap before this until the picture with that
// object was there, without what was to be seen meanwhile.
class Openings {
public:
    bool Open(const std::vector<std::string>& words) {
        if (!std::exchange(_waits, true)) {
            _all.push_back({words.at(1), 0, {}});
            _due = _begin + FrameTime;
            _lost = _late = {};
        }
        const std::vector<Ref<SceneObject>> roots = Vandrel::SceneRoots();
        if (Vandrel::PicturesAreRead() || std::none_of(roots.begin(), roots.end(), [&](const auto& root) { return IsOpen(root, words.at(2)); }))
            return false;
        _waits = false;
        _all.back().waited = Milliseconds(_lost + _late + _end - _begin);
        return true;
    }

    // While something is awaited, frames come as on a display, so that workers and server have their time.
    void Frame(const std::function<double()>& frame) {
        if (_waits) std::this_thread::sleep_until(_due);
        const Steady::time_point last = std::exchange(_begin, Steady::now());
        if (!_all.empty()) _all.back().frames.push_back(_worked);  // only now: the frame of a tap belongs to what it opened
        if (_held) {  // the last frame showed nothing new
            _lost += _begin - last;
            _due = _begin + FrameTime;
        } else {  // an animation goes on, and may lag behind
            _late = std::max(_late, _begin - _due);
            _due += FrameTime;
        }
        _worked = frame();
        _held = Vandrel::PicturesAreRead();
        _end = Steady::now();
    }

    void Tell() {
        for (One& one : _all) {
            std::sort(one.frames.begin(), one.frames.end());
            ::Tell((one.name + ": opens within").c_str(), one.waited, 100, "ms");
            ::Tell("    99 of 100 frames take less than", one.frames[(one.frames.size() - 1) * 99 / 100], 8, "ms");
        }
    }

private:
    struct One {
        std::string name;
        double waited;
        std::vector<double> frames;  // the own thread's work
    };
    std::vector<One> _all;
    Steady::time_point _begin, _end;  // of the last frame
    Steady::time_point _due;          // the next one, if none is late
    Steady::duration _lost{}, _late{};
    double _worked = 0;
    bool _waits = false, _held = false;
};

// Every frame of a tour painted, as on a display; with `screen`, only while an object of that name is seen. What the frame's
// own thread worked counts, and what it waited for others that paint; not what it waited for the machine.
int TourFrames(const std::string& file, Program::Options options, const std::string& screen) {
    std::ifstream in(file);
    const std::string text{std::istreambuf_iterator<char>(in), {}};
    if (text.empty()) throw std::runtime_error("can't read " + file);
    AddTourCommands();
    Program program(options);
    StartGame();
    std::vector<double> frames;
    Openings openings;
    Vandrel::Tour::AddCommand("opens", [&](const std::vector<std::string>& words) { return openings.Open(words); });
    Vandrel::Tour::Stage stage;
    stage.frame = [&] {
        const bool counts = screen.empty() || Vandrel::Tour::Sees(screen);
        openings.Frame([&] {
            const double before = ProcessorMilliseconds();
            program.Step(TimeSpan::FromMilliseconds(1000.0 / 60));
            const double worked = ProcessorMilliseconds() - before + Vandrel::WaitedForPainters();
            if (counts) frames.push_back(worked);
            return worked;
        });
    };
    const std::string failure = Vandrel::Tour::Play(file, text, {}, stage);
    if (!failure.empty()) throw std::runtime_error(failure);
    openings.Tell();
    std::sort(frames.begin(), frames.end());
    std::printf("%zu frames\n", frames.size());
    Tell("half of them take less than", frames[frames.size() / 2], 8, "ms");
    Tell("99 of 100 take less than", frames[frames.size() * 99 / 100], 8, "ms");
    TellMemory();
    return missed ? 1 : 0;
}

}  // namespace

// vandrel frames FILE.tour [--on OBJECT] [--size WxH]
// vandrel frames TEMPLATE [--size WxH]
//
// Exits 1 if a figure misses its limit. So that a busy machine doesn't count, it's the median.
int Frames(Arguments arguments) {
    const auto start = std::chrono::steady_clock::now();
    const auto since = [&] { return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count(); };
    Program::Options options = TakeProgramOptions(arguments);
    options.data.clear();
    options.seed = 1;
    const std::string screen = TakeOption(arguments, "--on");
    if (arguments.size() != 1) throw std::invalid_argument("write: frames TEMPLATE [--size WxH]");
    if (arguments[0].ends_with(".tour")) return TourFrames(arguments[0], options, screen);
    Program program(options);
    JoinFeatures();
    Vandrel::Instantiate(arguments[0], MakeCanvas("Measured", 0))->SetActive(true);
    program.Step(TimeSpan::FromMilliseconds(16), false);
    program.PaintAll();
    Tell("from the start to the first picture", since(), 1500, "ms");
    program.Advance(TimeSpan::FromSeconds(1.5), true);

    std::vector<double> whole, played;
    for (int i = 0; i < 100; ++i) whole.push_back(program.PaintAll());
    Tell("a frame, all painted anew", Median(whole), 8, "ms");
    for (int i = 0; i < 100; ++i) {
        const double before = since();
        program.Step(TimeSpan::FromMilliseconds(16));
        played.push_back(since() - before);
    }
    Tell("a frame as it is played", Median(played), 8, "ms");
    TellMemory();
    return missed ? 1 : 0;
}
