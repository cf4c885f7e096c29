#include <sys/resource.h>

#include <chrono>
#include <cstdio>
#include <ctime>
#include <fstream>

#include "commands.h"
#include "engine/scene.h"
#include "engine/tour.h"
#include "start.h"

using Vandrel::Program;
using Vandrel::TimeSpan;

namespace {

int missed = 0;
void Tell(const char* what, double value, double limit, const char* unit) {
    std::printf("%-34s %7.2f %s (limit %g)%s\n", what, value, unit, limit, value > limit ? "  MISSED" : "");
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

// Every frame of a tour painted, as on a display; with `screen`, only while an object of that name is seen. What the frame's
// own thread worked counts, not what it waited for.
int TourFrames(const std::string& file, Program::Options options, const std::string& screen) {
    std::ifstream in(file);
    const std::string text{std::istreambuf_iterator<char>(in), {}};
    if (text.empty()) throw std::runtime_error("can't read " + file);
    AddTourCommands();
    Program program(options);
    StartGame();
    std::vector<double> frames;
    Vandrel::Tour::Stage stage;
    stage.frame = [&] {
        const bool counts = screen.empty() || Vandrel::Tour::Sees(screen);
        const double before = ProcessorMilliseconds();
        program.Step(TimeSpan::FromMilliseconds(1000.0 / 60));
        if (counts) frames.push_back(ProcessorMilliseconds() - before);
    };
    const std::string failure = Vandrel::Tour::Play(file, text, {}, stage);
    if (!failure.empty()) throw std::runtime_error(failure);
    std::sort(frames.begin(), frames.end());
    std::printf("%zu frames\n", frames.size());
    Tell("half of them take less than", frames[frames.size() / 2], 8, "ms");
    Tell("99 of 100 take less than", frames[frames.size() * 99 / 100], screen.empty() ? 16 : 8, "ms");
    TellMemory();
    return missed ? 1 : 0;
}

}  // namespace

// vandrel frames FILE.tour [--on OBJECT] [--size WxH]
// vandrel frames TEMPLATE [--size WxH]
//
// Exits 1 if a figure misses its limit. Painting uses one core; so that a busy machine doesn't count, it's the median.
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
