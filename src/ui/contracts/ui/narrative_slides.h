#pragma once

#include "engine/field.h"

namespace Vandrel {
class INotifyEvent;
}

namespace Vandrel::Ui {

// The short story at a board's start or finish. `onEnd` comes once, when the slides have left.
class INarrativeSlidesView {
public:
    virtual ~INarrativeSlidesView() = default;
    virtual void Initialize(std::function<void()> onEnd, std::shared_ptr<INotifyEvent> notifyEvent, const std::string& boardId, int boardNumber) = 0;
};

}  // namespace Vandrel::Ui
