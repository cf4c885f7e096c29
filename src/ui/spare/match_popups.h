#pragma once

#include "economy/hud.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "shell/view.h"
#include "spare/strikes.h"

namespace Vandrel::Users {
class IUserAccountService;
}

namespace Vandrel::Ui {

// A popup that tells once when it has gone, whatever took it away.
class ClosingPopupView : public Shell::UnityView {
public:
    void WithCloseCallback(std::function<void()> onClose) { _onClose = std::move(onClose); }
    void Close() { DismissOverlay(_closeTransition); }

protected:
    void DidAppear() override;
    void DidUnload() override;
    std::shared_ptr<Shell::ITransition> _closeTransition;  // none: as it came

private:
    Ref<Button> _closeButton = Field("close", &_closeButton);
    std::function<void()> _onClose;
};

class HelpPopupView final : public ClosingPopupView {};

// A match was won: the player, and the coins as they come in.
class WinMatchPopupView final : public ClosingPopupView {
public:
    void Provide(std::shared_ptr<Users::IUserAccountService> account, std::shared_ptr<Economy::IKvrWalletService> wallet) {
        _account = std::move(account);
        _wallet = std::move(wallet);
    }
    void WithCloseTransition(std::shared_ptr<Shell::ITransition> transition) { _closeTransition = std::move(transition); }

protected:
    void DidAppear() override;

private:
    Ref<SceneObject> avatarWidget = Field("avatar", &avatarWidget);
    Ref<Economy::ICoinsHudView> _coinsHudView = Field("coins", &_coinsHudView);
    std::shared_ptr<Users::IUserAccountService> _account;
    std::shared_ptr<Economy::IKvrWalletService> _wallet;
};

// Time is up: what would have been right, and the strike that it costs.
class TimeOutPopupView final : public ClosingPopupView {
public:
    void WithStrikes(int count) { _strikes = count; }
    void WithSolution(const std::string& text) { _solutionText->SetValue(text); }

protected:
    void DidAppear() override;

private:
    Ref<StrikesContainerView> _strikesView = Field("strikes", &_strikesView);
    Ref<Text> _solutionText = Field("solution", &_solutionText);
    int _strikes = 0;
};

// For the end of a small game: borrows a part of the game's screen, and gives it back when it goes.
class AEndMinigamePopupView : public Shell::UnityView {
public:
    void WithReasignableElement(const Ref<SceneObject>& answerView) { _answerView = answerView; }
    void ReasignElementToThisTransform();

protected:
    void WillDisappear() override;

private:
    Ref<SceneObject> _answerViewContainer = Field("answer", &_answerViewContainer);
    Ref<SceneObject> _answerView, _previousContainer;
};

}  // namespace Vandrel::Ui
