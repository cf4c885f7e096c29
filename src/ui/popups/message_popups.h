#pragma once

#include "streams/subject.h"
#include "ui/default_popup.h"

namespace Vandrel::Ui {

// Shows one message after the other.
class MessagePopups final : public IMessagePopup {
public:
    bool IsActive() override { return _open; }
    Observable<Unit> Show(const Message& message) override;

private:
    struct Waiting {
        Message message;
        ReplaySubject<Unit> closed;
    };
    void Open(const Waiting& next);

    std::vector<Waiting> _waiting;
    bool _open = false;
};

}  // namespace Vandrel::Ui
