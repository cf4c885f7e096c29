#pragma once

#include "board/cartridge.h"
#include "shell/view.h"

namespace Vandrel::Economy {
class ISessionCountService;
}

namespace Vandrel::Ui {

// Hosts a game mode: the board, unless another one is named.
class CartridgeView final : public Shell::UnityView, public Board::ICartridgeView {
public:
    void Provide(Board::CartridgeAdapters adapters, std::shared_ptr<Economy::ISessionCountService> visits) {
        _adapters = std::move(adapters);
        _visits = std::move(visits);
    }
    Ref<SceneObject> GetTransform() override { return _content; }
    void WithGameMode(Board::GameMode mode) { _gameMode = mode; }
    void WithReferral(const std::string& referral) { _referral = referral; }
    void OnDestroyed() override;

protected:
    void DidLoad() override;
    void DidAppear() override;

private:
    Ref<SceneObject> _content = Field("content", &_content);
    Board::GameMode _gameMode = Board::GameMode::RIVOLET;
    std::string _referral;
    Board::CartridgeAdapters _adapters;
    std::shared_ptr<Economy::ISessionCountService> _visits;
    std::unique_ptr<Board::CartridgePresenter> _presenter;
};

}  // namespace Vandrel::Ui
