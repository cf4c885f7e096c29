#pragma once

#include "board/home_button.h"
#include "core/lucky_spin.h"
#include "engine/component.h"
#include "ui/bay.h"

namespace Vandrel::LuckySpin {

// The wheel beside the board: says what the next spin costs, and leads there.
class LuckySpinButtonView final : public Component, public Board::IHomeButton {
public:
    // `open` shows the wheel; one item when the player is back.
    void Provide(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<LuckySpinService> service, std::function<Observable<Unit>()> open);
    Observable<bool> ShouldShow() override;
    void Hide() override;

private:
    void Refresh();
    Ref<Ui::IBay> _bay = Field("bay", &_bay);
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<LuckySpinService> _service;
    bool _isShown = false;  // a finger that was on it when the buttons left opens nothing
    Disposer _waiting;
};

}  // namespace Vandrel::LuckySpin
