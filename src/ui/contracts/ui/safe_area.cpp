#include "ui/safe_area.h"

#include "engine/application.h"
#include "engine/input.h"
#include "engine/object.h"

namespace Vandrel::SafeAreaUtils {

namespace {
struct Screen {
    Area device, free;
    Property<Area> both;
    void Change(Area& part, const Area& to) {
        part = to;
        both.Set({{std::max(device.min.x, free.min.x), std::max(device.min.y, free.min.y)},
                  {std::min(device.max.x, free.max.x), std::min(device.max.y, free.max.y)}});
    }
    static Screen& The() {
        static auto& screen = *new Screen;
        return screen;
    }
};
}  // namespace

Observable<Area> SafeArea::Changes() { return Screen::The().both; }
void SafeArea::Set(const Area& area) { Screen::The().Change(Screen::The().device, area); }
void SafeArea::LeaveFree(const Area& area) { Screen::The().Change(Screen::The().free, area); }

Area SafeArea::GetSimulatedSafeAreaFor(Simulator phone, bool portrait) {
    const auto of = [portrait](Vec2 screen, Vec2 at, Vec2 size) {  // in points of the upright or the lying screen
        if (!portrait) std::swap(screen.x, screen.y);
        return Area{{at.x / screen.x, at.y / screen.y}, {(at.x + size.x) / screen.x, (at.y + size.y) / screen.y}};
    };
    switch (phone) {
        case Simulator::iPhoneX: return portrait ? of({375, 812}, {0, 34}, {375, 734}) : of({375, 812}, {44, 21}, {724, 354});
        case Simulator::iPhoneXsMax: return portrait ? of({414, 896}, {0, 34}, {414, 818}) : of({414, 896}, {44, 21}, {808, 393});
        default: return {};
    }
}

void SafeAreaFixer::OnCreated() {
    SafeArea::Changes().Subscribe(*this, [this](const Area& area) { ApplySafeArea(area); });
}

void SafeAreaFixer::ApplySafeArea(const Area& area) {
    const float low = _ignoreBottom ? 0 : area.min.y, high = _ignoreTop ? 1 : area.max.y;
    Object()->SetAnchors({area.min.x, low}, {area.max.x, high});
    _applied.OnNext(high < 1 || low > 0);
}

void SimulateSafeArea::OnEnabled() {
    if (!Application::DevelopmentBuild()) return;
    Input::Shortcuts().Where([this](const std::string& typed) { return typed == _keySafeArea; }).Subscribe(_disposable, [this] { ToggleSafeArea(); });
}

void SimulateSafeArea::ToggleSafeArea() {
    _simulatorsIndex = (_simulatorsIndex + 1) % 3;
    const Vec2 size = Object()->Size();
    SafeArea::Set(SafeArea::GetSimulatedSafeAreaFor(Simulator(_simulatorsIndex), size.x < size.y));
}

}  // namespace Vandrel::SafeAreaUtils
