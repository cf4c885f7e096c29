#include <sys/resource.h>

#include <chrono>
#include <cstdio>

#include "commands.h"
#include "engine/scene.h"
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

}  // namespace

// vandrel frames TEMPLATE [--size WxH]
//
// Exits 1 if a figure misses its limit. Painting uses one core; so that a busy machine doesn't count, it's the median.
int Frames(Arguments arguments) {
    const auto start = std::chrono::steady_clock::now();
    const auto since = [&] { return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count(); };
    Program::Options options = TakeProgramOptions(arguments);
    options.data.clear();
    options.seed = 1;
    if (arguments.size() != 1) throw std::invalid_argument("write: frames TEMPLATE [--size WxH]");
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
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    Tell("most memory", double(used.ru_maxrss) / 1024, 250, "MB");
    return missed ? 1 : 0;
}
