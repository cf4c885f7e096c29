#include "widgets/screen.h"

#include "core/gateway.h"

namespace Vandrel::PickAPrize {

PickAPrizeScreenPresenter::PickAPrizeScreenPresenter(const Ref<UnityPickAPrizeScreen>& view, std::shared_ptr<PickAPrizeGateway> gateway,
                                                     std::function<bool()> shouldShowTutorial)
    : LifeCyclePresenter(view), _view(view), _gateway(std::move(gateway)), _shouldShowTutorial(std::move(shouldShowTutorial)) {
    _view->OnBackKey([this] { return Leave(); });
}

void PickAPrizeScreenPresenter::Present(const Disposer& disposer) {
    _view->ToggleBackButton(false);
    _gateway->IsAwaited().Subscribe(disposer, [this](bool isAwaited) { _view->ShowWaiting(isAwaited); });
    Publish(ScreenOpened());
    _view->OnShowHelpButtonClicked().Subscribe(disposer, [] { Publish(HelpPopUpViewToggleRequested{true}); });
    _view->OnBackButtonClicked().Subscribe(disposer, [this] { Leave(); });
    Receive<LobbyPlayButtonClicked>().Subscribe(disposer, [this] { ShowGame(true); });
    Receive<BadLuckExit>().Subscribe(disposer, [] { Publish(Exit()); });
    _gateway->RetrieveGame().Subscribe(disposer, [this](const Maybe<Game>& game) {
        ShowGame(game.HasValue());
        if (_shouldShowTutorial()) Publish(HelpPopUpViewToggleRequested{true});
    });
}

void PickAPrizeScreenPresenter::ShowGame(bool isUnderWay) {
    _view->ToggleBackButton(!isUnderWay);
    Publish(LobbyViewToggleRequested{!isUnderWay});
    Publish(GameViewToggleRequested{isUnderWay});
}

// Nobody leaves while something is being paid.
bool PickAPrizeScreenPresenter::Leave() {
    if (!_gateway->IsBusy()) Publish(Exit());
    return true;
}

}  // namespace Vandrel::PickAPrize
