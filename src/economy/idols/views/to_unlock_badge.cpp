#include "idols/views/to_unlock_badge.h"

#include "engine/scene.h"
#include "shell/messages.h"

namespace Vandrel::Idols {

void UnityIdolToUnlockBadgeWidget::Provide(std::shared_ptr<IdolsService> idols, const MessageBroker& bus) {
    _idols = std::move(idols);
    bus.Receive<Shell::BoardLoadedEvent>().Subscribe(*this, [this] { Present(); });
}

void UnityIdolToUnlockBadgeWidget::Initialize(int levelNumber) {
    _levelNumber = levelNumber;
    Present();
}

void UnityIdolToUnlockBadgeWidget::Present() {
    const bool isShown = _idols && _idols->IdolUnlocksOnLevel(_levelNumber);
    if (isShown == (Object()->ChildCount() > 0)) return;
    if (isShown) Instantiate(_badge, Object());
    else Object()->DestroyChildren();
}

}  // namespace Vandrel::Idols
