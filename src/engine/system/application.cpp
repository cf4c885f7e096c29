/*
 * Keeps what the program knows of the machine and its own run: launch facts, pausing, quitting,
 * failure, time and frame rate. Application's functions mostly record a wish or answer a question,
 * while System's take such wishes up, as with QuitAsked and ThrowIfFailed. System::Start resets
 * the state of a run and connects the signals and the frame's end once. News goes out through
 * subjects in the one Program.
 */
#include "engine/application.h"

#include <SDL.h>
#include <csignal>
#include <cstring>
#include <fstream>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>

#include "engine/log.h"
#include "engine/preferences.h"
#include "scene/internals.h"
#include "streams/scheduler.h"
#include "streams/subject.h"
#include "system/system.h"

namespace Vandrel {

namespace {

// A signal handler may do very little, but it may write a variable of this type; QuitAsked reads
// it later.
volatile std::sig_atomic_t signalled = 0;
// After this long without a touch, the next one counts as a return to the program.
constexpr TimeSpan Forgotten = TimeSpan::FromHours(6);

struct Program {
    System::Facts facts;
    Subject<bool> paused;
    Subject<Unit> quitting, lowMemory;
    Subject<std::string> pagesNotOpened;
    TimeSpan lastFrame;  // clock at the last frame's end
    TimeSpan lastTouch;
    float timeScale = 1;
    int frameRate = 60;
    bool isPaused = false, quitAsked = false, quit = false;
    std::string failure;
};

Program& The() {
    static Program& program = *new Program;
    return program;
}

// "en" and "US" of "en_US.UTF-8"; English where the machine says nothing of use.
std::pair<std::string, std::string> Locale() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        // The first variable that isn't empty decides, even if it turns out to be of no use: "C"
        // leads to English, without a look at the next one.
        if (!value || !*value) continue;
        std::string text(value);
        text = text.substr(0, text.find_first_of(".@"));
        std::size_t line = text.find('_');
        // "pt_BR.UTF-8" has become "pt_BR" and gives "pt" and "BR"; a plain "de" gives an empty
        // region. A language of three letters falls through to English.
        if (text.size() == 2 || line == 2) return {text.substr(0, 2), line == 2 ? text.substr(3) : ""};
        break;
    }
    return {"en", "US"};
}

// It may end at once, or with the browser that it starts.
void TellIfItFails(pid_t browser, const std::string& address) {
    // Asks four times a second rather than waiting, which would hold up the thread. Asking also
    // clears the ended process from the system's table.
    Interval(TimeSpan::FromSeconds(0.25))
        .Select([browser](auto) {
            int result = 0;
            if (::waitpid(browser, &result, WNOHANG) == 0) return -1;
            // Only an exit code other than 0 counts as failure. An end by a signal gives 0, and so
            // does a waitpid that fails, since result is still 0 then. The -1 above means still
            // running and is filtered out below.
            return WIFEXITED(result) ? WEXITSTATUS(result) : 0;
        })
        .Where([](int result) { return result >= 0; })
        .Take(1)
        .Subscribe(ForTheProcess, [address](int result) {
            if (result != 0) The().pagesNotOpened.OnNext(address);
        });
}

void OpenInBrowser(const std::string& address) {
    // The spawn call wants writable text, hence the copies. No shell is involved, so the address
    // arrives as a single word, whatever characters it has.
    std::string program = "xdg-open", page = address;
    char* const words[] = {program.data(), page.data(), nullptr};
    pid_t browser = 0;
    if (::posix_spawnp(&browser, words[0], nullptr, nullptr, words, environ) == 0) TellIfItFails(browser, address);
    else The().pagesNotOpened.OnNext(address);
}

}  // namespace

void System::Start(const Facts& facts) {
    The().facts = facts;
    The().lastFrame = The().lastTouch = Clock::Now();
    The().quitAsked = The().quit = The().isPaused = false;
    The().failure.clear();
    static bool joined = false;
    // Start may be called again for a new run. The state above is reset each time, but a second
    // registration would do the work at the frame's end twice.
    if (std::exchange(joined, true)) return;
    struct sigaction action {};
    action.sa_handler = [](int) { signalled = 1; };
    sigaction(SIGTERM, &action, nullptr);
    sigaction(SIGINT, &action, nullptr);
    action.sa_handler = SIG_IGN;  // a server that hangs up is a failed transfer
    sigaction(SIGPIPE, &action, nullptr);
    SceneInternals::OnFrame(FrameStep::End, [] {
        The().lastFrame = Clock::Now();
        KeepPreferences();
    });
}

void System::SetPaused(bool paused) {
    if (The().isPaused == paused || The().quit) return;
    The().isPaused = paused;
    // Time spent paused must not count towards Forgotten.
    The().lastTouch = Clock::Now();
    SceneInternals::TellPaused(paused);
    The().paused.OnNext(paused);
    // Saved last, so that what components and observers stored on being told is included.
    if (paused) Preferences::Save();
}

bool System::IsPaused() { return The().isPaused; }

// The window may have stayed in sight, or the machine slept.
void System::Touched() {
    const TimeSpan now = Clock::Now();
    // The time of the touch is renewed on every call, whatever the outcome. After six hours
    // without one, observers hear false, as they do when a pause ends.
    if (now - std::exchange(The().lastTouch, now) >= Forgotten && !The().isPaused) The().paused.OnNext(false);
}

void System::TellLowMemory() { The().lowMemory.OnNext(); }

bool System::QuitAsked() { return signalled || The().quitAsked; }

void System::Quit() {
    // Lets only the first call through, even if an observer of quitting calls again. Preferences
    // are saved after those observers had their chance to change them.
    if (std::exchange(The().quit, true)) return;
    The().quitting.OnNext();
    Preferences::Save();
}

std::string Application::Version() { return The().facts.version; }
std::string Application::Identifier() { return The().facts.identifier; }
bool Application::DevelopmentBuild() { return The().facts.development; }
std::string Application::Platform() { return "Linux"; }

std::string Application::DeviceModel() {
    std::ifstream file("/sys/devices/virtual/dmi/id/product_name");
    std::string name;
    // Where the machine gives no product name, the processor type has to do, as in "PC x86_64".
    if (std::getline(file, name) && !name.empty()) return name;
    utsname machine{};
    ::uname(&machine);
    return std::string("PC ") + machine.machine;
}

// Made up at the first request and then read from the preferences, so it lasts as long as they do.
std::string Application::DeviceId() {
    const std::string key = "device.id";
    std::string id = Preferences::GetString(key);
    if (id.empty()) Preferences::SetString(key, id = Random::Guid());
    return id;
}

std::string Application::Language() { return Locale().first; }
std::string Application::Region() { return Locale().second; }

void Application::OpenUrl(const std::string& address) {
    bool known = false;
    for (const char* scheme : {"https://", "http://", "mailto:"}) known |= ::strncasecmp(address.c_str(), scheme, std::strlen(scheme)) == 0;
    if (!known) {
        Log(Severity::Warning, "not opened, since it is no web or mail address: " + address);
        return;
    }
    // Without SDL's video running, the address is only logged.
    if (!SDL_WasInit(SDL_INIT_VIDEO)) Log(Severity::Info, "would open " + address);
    else OpenInBrowser(address);
}
Observable<std::string> Application::PagesNotOpened() { return The().pagesNotOpened.AsObservable(); }

void Application::CopyToClipboard(const std::string& text) {
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

std::string Application::LaunchLink() { return The().facts.launchLink; }
// Out of range goes to the nearest bound: 0 becomes 10 and 1000 becomes 240.
void Application::SetFrameRate(int framesPerSecond) { The().frameRate = std::clamp(framesPerSecond, 10, 240); }
int System::FrameRate() { return The().frameRate; }
void Application::Quit() { The().quitAsked = true; }
void Application::Fail(const std::string& why) {
    // The first reason is kept, as later ones often follow from it. Nothing is thrown here;
    // ThrowIfFailed does that, on each call until Start clears the text.
    if (The().failure.empty()) The().failure = why;
}
void System::ThrowIfFailed() {
    if (!The().failure.empty()) throw std::runtime_error(The().failure);
}

Observable<bool> Application::Paused() { return The().paused; }
Observable<Unit> Application::Quitting() { return The().quitting; }
Observable<Unit> Application::LowMemory() { return The().lowMemory; }

// Counts from the end of the last frame: 0.02 seconds at a scale of 0.5 give 0.01, and a scale of
// 0 stops time.
float Application::DeltaTime() { return static_cast<float>((Clock::Now() - The().lastFrame).TotalSeconds()) * The().timeScale; }
float System::TimeScale() { return The().timeScale; }
// A negative scale becomes 0, so time can't run backwards.
void Application::SetTimeScale(float scale) { The().timeScale = std::max(scale, 0.0f); }
float Application::TimeScale() { return The().timeScale; }

}  // namespace Vandrel
