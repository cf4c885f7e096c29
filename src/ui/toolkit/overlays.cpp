#include "toolkit/overlays.h"

#include <chrono>

#include "engine/application.h"
#include "engine/object.h"

namespace Vandrel::Ui {
namespace {

// The machine's clock: the game's stands still within a frame.
TimeSpan Now() { return TimeSpan::FromSeconds(std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count()); }

struct TimeProfiler {
    TimeSpan started, ended;
    bool running = false;
    TimeSpan Elapsed() const { return (running ? Now() : ended) - started; }
};
std::map<std::string, TimeProfiler>& Timers() {
    static std::map<std::string, TimeProfiler> timers;
    return timers;
}

std::string WithDecimals(double number) {
    char text[32];
    std::snprintf(text, sizeof text, "%.2f", number);
    return text;
}

}  // namespace

void HudFPS::OnCreated() { Object()->SetActive(Application::DevelopmentBuild()); }

void HudFPS::OnUpdate() {
    _seconds += Application::DeltaTime() / std::max(0.01f, Application::TimeScale());
    ++_frames;
    if (_seconds < updateInterval) return;
    const float rate = float(_frames) / _seconds;
    _label->SetValue(WithDecimals(rate) + " FPS");
    _label->SetTextColour(rate < 10 ? Colour{255, 0, 0, 255} : rate < 30 ? Colour{255, 235, 4, 255} : Colour{0, 255, 0, 255});
    _seconds = 0;
    _frames = 0;
}

void ProfileOnScreen::Start(const std::string& id) { Timers()[id] = {Now(), {}, true}; }
TimeSpan ProfileOnScreen::End(const std::string& id) {
    TimeProfiler& timer = Timers()[id];
    if (std::exchange(timer.running, false)) timer.ended = Now();
    return timer.Elapsed();
}
TimeSpan ProfileOnScreen::Elapsed(const std::string& id) { return Timers()[id].Elapsed(); }
Observable<Unit> ProfileOnScreen::Time(const std::string& id, const Observable<Unit>& stream) {
    return stream.DoOnSubscribe([id] { Start(id); }).Finally([id] { End(id); });
}

void ProfileOnScreen::OnCreated() {
    static Ref<ProfileOnScreen> instance;
    if (!instance) instance = Ref<ProfileOnScreen>(this);
    Object()->SetActive(Application::DevelopmentBuild() && instance.Peek() == this);
}
void ProfileOnScreen::OnUpdate() {
    std::string lines;
    for (const auto& [id, timer] : Timers()) lines += id + "=" + WithDecimals(timer.Elapsed().TotalSeconds()) + "\n";
    _label->SetValue(lines);
}

}  // namespace Vandrel::Ui
