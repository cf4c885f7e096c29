#pragma once

#include "streams/subject.h"

namespace Vandrel {

// Carries events from whoever publishes them to whoever receives that exact type (subclasses aren't looked at), at
// once and in the order of subscription. Copies are the same broker.
class MessageBroker {
public:
    MessageBroker();
    // The one of the process.
    static const MessageBroker& Default();

    template <class E>
    void Publish(const E& event) const {
        if (const auto hub = Find(KeyOf<E>())) Erased::HubNext(hub, &event);
    }
    template <class E>
    Observable<E> Receive() const {
        return Observable<E>(Erased::HubItems(FindOrMake(KeyOf<E>())));
    }

private:
    template <class E>
    static const void* KeyOf() {
        static constexpr char key = 0;
        return &key;
    }
    Erased::HubPtr Find(const void* key) const;
    Erased::HubPtr FindOrMake(const void* key) const;

    struct Inside;
    std::shared_ptr<Inside> _inside;
};

}  // namespace Vandrel
