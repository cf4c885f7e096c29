#pragma once

#include "engine/object.h"
#include "foundation/accessor.h"
#include "foundation/event.h"
#include "shell/navigation_service.h"
#include "streams/lifetime.h"

// How the application starts a game mode inside one of its screens and hears of it. The board is such a mode.
namespace Vandrel::Board {

enum class GameMode { RIVOLET = 0, TAMBER = 1, BREVANT = 2, TEMPLE_TRIAL = 3 };  // RIVOLET is the board
std::string GetAnalyticGameModeName(GameMode mode);                              // empty for all but the board
Maybe<Colour> GetGameModeColor(GameMode mode);

// The screen that a mode plays in.
class ICartridgeView {
public:
    virtual ~ICartridgeView() = default;
    virtual Ref<SceneObject> GetTransform() = 0;  // what the mode is put under
};

// One game mode. May be played again without having been stopped.
class CartridgeAdapter {
public:
    explicit CartridgeAdapter(Board::GameMode gameMode) : _gameMode(gameMode) {}
    virtual ~CartridgeAdapter() = default;
    void Play(const Ref<ICartridgeView>& view, const std::string& referral) {
        _view = view;
        OnPlay(referral);
    }
    virtual void StopListening() = 0;
    Board::GameMode GameMode() const { return _gameMode; }

protected:
    virtual void OnPlay(const std::string& referral) = 0;
    const Ref<ICartridgeView>& View() const { return _view; }

private:
    Board::GameMode _gameMode;
    Ref<ICartridgeView> _view;
};
using CartridgeAdapters = std::vector<std::shared_ptr<CartridgeAdapter>>;

// Plays the first mode that fits the screen. Throws when there is none.
class CartridgePresenter {
public:
    CartridgePresenter(Ref<ICartridgeView> view, GameMode gameMode, std::string referral, CartridgeAdapters adapters)
        : _view(std::move(view)), _gameMode(gameMode), _referral(std::move(referral)), _adapters(std::move(adapters)) {}
    void OnStart() { Adapter().Play(_view, _referral); }  // the screen is shown
    void OnDestroy() { Adapter().StopListening(); }

private:
    CartridgeAdapter& Adapter() const;

    Ref<ICartridgeView> _view;
    GameMode _gameMode;
    std::string _referral;
    CartridgeAdapters _adapters;
};

// Runs whatever answers to an event's id, in the order in which it was registered. Hears events of class T only.
template <class T>
class CartridgeEventListener {
public:
    using Handler = std::function<void(const T& event)>;
    void RegisterHandler(std::string eventId, Handler handler) { _handlers.emplace_back(std::move(eventId), std::move(handler)); }
    void StartListening(const Observable<EventPtr>& events) {
        StopListening();
        events.OfType<const T>().Subscribe(_listening, [this](const std::shared_ptr<const T>& event) { ProcessEvent(*event); });
    }
    void StopListening() { _listening.Clear(); }

private:
    void ProcessEvent(const T& event) {
        const auto handlers = _handlers;  // one of them may end this listener
        for (const auto& [eventId, handler] : handlers)
            if (eventId == event.EventId) handler(event);
    }
    std::vector<std::pair<std::string, Handler>> _handlers;
    Disposer _listening;
};

// The board's own screens: the board, and what is shown at its end.
class IBoardNavigator {
public:
    virtual ~IBoardNavigator() = default;
    virtual void NavigateToGameplayView() = 0;  // loads the board anew
    virtual Observable<Unit> NavigateToFinishMap() = 0;
};

// Opens the screen for a mode. CartridgeView: the application's, which holds one.
template <class CartridgeView>
void NavigateToCartridge(const Ref<Shell::Navigator>& navigator, GameMode gameMode, const std::string& referral, bool useParentNavigator) {
    const Ref<CartridgeView> view = Shell::NavigationService::GetOrCreateInstance<CartridgeView>();
    view->WithGameMode(gameMode);
    view->WithReferral(referral);
    Shell::Navigate(view, navigator, {.destroyOnUnload = true, .useParentNavigator = useParentNavigator});
}

}  // namespace Vandrel::Board

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::CartridgeAdapters> CartridgeAdapters{"ServiceProvider.CartridgeAdapters"};  // new ones on each call
}
