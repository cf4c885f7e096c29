#pragma once

#include "shell/accessor.h"
#include "shell/view.h"
#include "streams/broker.h"

namespace Vandrel::Shell {

// The message bus between features: delivered at once, by exact type, in order of subscription. All feature buses are
// views of the same broker.
class IQlvEventBus {
public:
    virtual ~IQlvEventBus() = default;
    template <class T>
    void Publish(const T& event) {
        Broker().Publish(event);
    }
    template <class T>
    Observable<T> Receive() {
        return Broker().template Receive<T>();
    }

protected:
    virtual MessageBroker& Broker() = 0;
};

// A resource or item with its amount.
struct Reward {
    std::string Type;
    int Amount = 0;
    bool operator==(const Reward&) const = default;
};

// Events that cross features.
struct OnShowVideoRewardEvent {};
struct OnEndVideoRewardEvent {};
struct BoardLoadedEvent {};
struct GameplayLoadedEvent {};
struct OnEnterHexLevelEvent {};
struct PlayerReadyEvent {};  // all that the player needs is loaded; the home screen comes next

// The view on top of the main navigation stack.
class NavigatorListener {
public:
    static NavigatorListener& Instance();
    Observable<Ref<View>> OnNewCurrentView() const;  // now, then every change
    void SetCurrentView(const Ref<View>& view);
    void SetCurrentView(const Ref<Navigator>& navigator);

private:
    Property<Ref<View>> _currentView;
};

}  // namespace Vandrel::Shell

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Shell::IQlvEventBus> QlvEventBus{"ServiceProvider.QlvEventBus"};
}
