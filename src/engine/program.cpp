#include "engine/program.h"

#include <chrono>
#include <filesystem>

#include "controls/hands.h"
#include "engine/application.h"
#include "engine/links.h"
#include "engine/log.h"
#include "engine/preferences.h"
#include "graphics/drawing.h"
#include "scene/internals.h"
#include "streams/rest.h"
#include "streams/scheduler.h"
#include "streams/subject.h"
#include "system/data_lock.h"
#include "system/sounds.h"
#include "system/system.h"
#include "system/transfers.h"
#include "templates/files.h"
#include "templates/recipe.h"

namespace Vandrel {

struct Program::Inside {
    explicit Inside(const Options& options) : lock(options.data, options.launchLink) {}
    void Listen();
    DataLock lock;
    MainLoop loop;
};

namespace {

// The parts of the engine join the frame's steps as they register their classes.
void JoinParts() {
    static bool joined = false;
    if (std::exchange(joined, true)) return;
    SetStreamLog([](const std::string& text) { Log(Severity::Error, text); });
    RegisterEngineClasses();
}

// Every build bakes its pictures and sounds beside the program; programs of single parts may have none.
std::string BakedFolder(const Program::Options& options) {
    if (!options.baked.empty()) return options.baked;
    std::error_code none;
    const auto beside = std::filesystem::read_symlink("/proc/self/exe", none).parent_path() / "baked";
    return std::filesystem::exists(beside / "sprites.txt", none) ? beside.string() : "";
}

Program::Options started;

Subject<std::string>& Links() {
    static auto& links = *new Subject<std::string>;
    return links;
}

}  // namespace

Observable<std::string> ArrivedLinks() { return Links().AsObservable(); }

void Program::Inside::Listen() {
    const Maybe<std::string> link = lock.Knock();
    if (!link) return;
    Drawing::RaiseWindow();
    if (!link->empty()) MainLoop::Post([link] { Links().OnNext(*link); });
}

const Program::Options& Program::Started() { return started; }

Program::Program(const Options& options) : _inside(std::make_unique<Inside>(options)) {
    started = options;
    started.baked = BakedFolder(options);
    AssetFiles::SetFolder(options.assets);
    Preferences::Open(options.data);
    if (options.utc != DateTime()) _inside->loop.SetUtc(options.utc);
    if (options.seed) Random::Seed(options.seed);  // else it has one that nobody can guess
    Transfers::Shared().OneByOne(options.seed);
    JoinParts();
    System::Start({options.version, options.identifier, options.development, options.launchLink});
    const std::string& baked = started.baked;
    Drawing::Open({options.width, options.height, options.window, options.title, options.icon, baked});
    Sounds::Open(baked, options.window);
    SetClipLookup(&Sounds::Has);
    SceneInternals::SetStageSize(Drawing::StageSize());
    Hands::The() = Hands();  // no finger is down
}

Program::~Program() {
    System::Quit();
    SceneInternals::DestroyEverything();
    _inside.reset();  // waits for workers: they may still be reading pictures and sounds
    Drawing::Close();
    Sounds::Close();
}

bool Program::QuitAsked() const { return System::QuitAsked(); }

void Program::Shoot(const std::string& pngPath) const { Drawing::Screenshot(pngPath); }

double Program::PaintAll() const {
    Drawing::RepaintAll();
    Drawing::Frame(true);
    return Drawing::LastFigures().lastFrame;
}

// The loop's clock has moved before this.
void Program::Frame(bool draw) {
    SceneInternals::SetStageSize(Drawing::StageSize());
    SceneInternals::RunFrame([this] { _inside->loop.RunFrame(); }, draw ? [] { Drawing::Frame(); } : std::function<void()>());
    System::ThrowIfFailed();
}

void Program::Step(TimeSpan passed, bool draw) {
    _inside->Listen();
    _inside->loop.BeginFrame(passed);
    Frame(draw);
}

void Program::Advance(TimeSpan time, bool draw) {
    const TimeSpan most = TimeSpan::FromMilliseconds(50);
    for (; time > TimeSpan::Zero() && !QuitAsked(); time -= most) Step(std::min(time, most), draw);
}

void Program::Run() {
    using Steady = std::chrono::steady_clock;
    auto next = Steady::now();
    while (!QuitAsked()) {
        _inside->Listen();
        // A game that nobody sees rests until its window is touched, once the server has answered all it was asked: else
        // that would have taken too long on coming back. The time away counts in the frame after it.
        if (System::IsPaused() && !MainLoop::Busy() && !Hands::WaitForWindow(250)) continue;
        _inside->loop.BeginFrame();
        Frame(true);
        next += std::chrono::microseconds(1'000'000 / std::clamp(System::FrameRate(), 10, 240));
        const auto now = Steady::now();
        if (next < now) next = now;  // a slow frame isn't made up for
        RestUntilNextFrame(TimeSpan::FromSeconds(std::chrono::duration<double>(next - now).count()));
    }
}

}  // namespace Vandrel
