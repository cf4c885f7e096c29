#pragma once

#include <typeindex>

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Users {

enum class TutorialState { NotStarted, InProgress, Finished };

class ITutorial {
public:
    virtual ~ITutorial() = default;
    virtual std::string Feature() const = 0;                       // the name under which its state is kept
    virtual TutorialState Restore(TutorialState state) const = 0;  // what a stored state means at the next start
};

// One that was interrupted half way counts as finished at the next start.
class OnboardingTutorial final : public ITutorial {
public:
    std::string Feature() const override { return "onboarding_tutorial"; }
    TutorialState Restore(TutorialState state) const override { return state == TutorialState::InProgress ? TutorialState::Finished : state; }
};

// How far each player has come, by tutorial class.
class ITutorialService {
public:
    virtual ~ITutorialService() = default;
    template <class T>
    void RegisterTutorial(std::shared_ptr<T> tutorial) {
        Register(typeid(T), std::move(tutorial));
    }
    template <class T>
    void SetCurrentState(TutorialState state) {  // T must be registered
        Set(typeid(T), state);
    }
    template <class T>
    Observable<TutorialState> ObserveStatus() {  // the last state, if there is one, and every later one
        return Observe(typeid(T));
    }

protected:
    virtual void Register(std::type_index type, std::shared_ptr<ITutorial> tutorial) = 0;
    virtual void Set(std::type_index type, TutorialState state) = 0;
    virtual Observable<TutorialState> Observe(std::type_index type) = 0;
};

}  // namespace Vandrel::Users

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Users::ITutorialService> TutorialService{"ServiceProvider.TutorialService"};
}
