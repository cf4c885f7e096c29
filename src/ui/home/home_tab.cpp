#include "home/home_tab.h"

#include "backend/game_settings.h"
#include "engine/application.h"
#include "engine/object.h"

namespace Vandrel::Ui {
namespace {

constexpr float chosenShare = 1.3f, widening = 0.14f;  // of another tab's width; seconds

}  // namespace

bool HomeTab::IsThere(IGameSettingsService& settings) const {
    if (!_switch.empty() && !settings.GetBool(_switch, _byDefault)) return false;
    return _pages.empty() || std::any_of(_pages.begin(), _pages.end(), [&](const std::string& page) { return settings.GetBool(page, false); });
}

void HomeTab::OnCreated() {
    _share = Object()->GetOrAdd<LayoutElement>();
    _share->flexible = {1, 0};
}

void HomeTab::OnUpdate() {
    const float to = _look->Shown() == "On" ? chosenShare : 1, step = (chosenShare - 1) * Application::DeltaTime() / widening;
    _share->flexible.x = std::clamp(to, _share->flexible.x - step, _share->flexible.x + step);
}

void HomeTab::Show(Look look) {
    if (look == Look::Resting && _look->Shown() == "Closed" && Object()->ActiveInScene()) {
        if (_closed->Is("Open")) return;
        _closed->SetTrigger("open");
        _closed->WaitPlayed("Open").Subscribe(_opening, [this] { _look->Show("Off"); });
        return;
    }
    _opening.Clear();
    _look->Show(look == Look::Chosen ? "On" : look == Look::Resting ? "Off" : "Closed");
}

void HomeTab::ShowBadge(const std::string& text) {
    _badge->SetActive(!text.empty());
    _badge->InChildren<Text>(true)->SetValue(text);
}

void HomeTab::SayLevel() { _closed->SetTrigger("say"); }

}  // namespace Vandrel::Ui
