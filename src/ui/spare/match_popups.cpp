/*
 * Runs popups that close by button or native back, and one that borrows part of another screen.
 * The win popup needs Provide before it appears, since it uses both services unchecked.
 */
#include "spare/match_popups.h"

#include "audio/audio.h"
#include "audio/clip_names.h"
#include "foundation/scene_extensions.h"
#include "users/avatar.h"
#include "users/user_account.h"

namespace Vandrel::Ui {

void ClosingPopupView::DidAppear() {
    _closeButton->Clicked().Take(1).Subscribe(Appearance(), [this] { Close(); });
    SubscribeToNativeBack(Object(), [this] { Close(); });
}
void ClosingPopupView::DidUnload() {
    // The callback is taken out before it runs, so it cannot run twice.
    if (const auto onClose = std::exchange(_onClose, {})) onClose();
}

void WinMatchPopupView::DidAppear() {
    ClosingPopupView::DidAppear();
    Audio::PlaySfx(Audio::ClipNames::WIN_MATCH);
    const Users::UserId user = _account->GetUserId();
    if (!user.IsEmpty()) avatarWidget->Get<Users::IAvatarWidget>()->Load(user.Value);
    // The coins are animated only if there is a last transaction to show.
    if (const Maybe<Economy::WalletTransaction> last = _wallet->LastTransaction())
        _wallet->GetWallet().OrLog().Subscribe(
            Appearance(), [this, last](const Economy::Wallet& updated) { _coinsHudView->AnimateTransaction(updated, *last, [] {}); });
}

void TimeOutPopupView::DidAppear() {
    ClosingPopupView::DidAppear();
    _strikesView->ResetStrikes(_strikes);
    Timer(TimeSpan::FromSeconds(1)).Subscribe(Appearance(), [this] { _strikesView->PlayLastStrike(_strikes); });
}

void AEndMinigamePopupView::ReasignElementToThisTransform() {
    // The old parent has to be noted before the move, or WillDisappear could not give the element
    // back. WithReasignableElement must come first.
    _previousContainer = _answerView->Parent();
    _answerView->SetParent(_answerViewContainer);
}
void AEndMinigamePopupView::WillDisappear() {
    if (_answerView && _previousContainer) _answerView->SetParent(_previousContainer);
    _answerView = _previousContainer = {};
}

}  // namespace Vandrel::Ui
