#pragma once

#include "board/home_button.h"
#include "engine/component.h"
#include "ui/bay.h"

namespace Vandrel {
class IGameSettingsService;
class INotifyEvent;
}  // namespace Vandrel

namespace Vandrel::PickAPrize {

class PickAPrizeGateway;
class PickAPrizeTimeService;

struct HomeButtonParts {
    std::shared_ptr<PickAPrizeGateway> Gateway;
    std::shared_ptr<PickAPrizeTimeService> Time;
    std::shared_ptr<IGameSettingsService> Settings;
    std::shared_ptr<INotifyEvent> NotifyEvent;
};

// Beside the board: a game that waits, a free one, or the time until then. It opens the stall whatever it says.
class UnityPickAPrizeButtonWrapperWidget final : public Component, public Board::IHomeButton {
public:
    void Initialize(HomeButtonParts parts);
    Observable<bool> ShouldShow() override;
    void Hide() override;

private:
    void Tell();

    Ref<Ui::IBay> _bay = Field("bay", &_bay);
    HomeButtonParts _parts;
    bool _isShown = false;  // one that folds away can still be touched
    Disposer _telling;
};

}  // namespace Vandrel::PickAPrize
