/*
 * Shows a toast, a tutorial and an error panel, and keeps a badge number for each user in the
 * stored preferences.
 */
#include "spare/messages.h"

#include "backend/player_prefs.h"

namespace Vandrel::Leagues {

void LeaderBoardsToastView::ToastFor(int trophiesEarned) {
    _text->SetValue("x" + std::to_string(trophiesEarned));
    _animator->SetTrigger("show");
}

Observable<Unit> LeaderBoardsTutorialView::ShowTutorial() const {
    // Close is called at the first unit from Show; later ones are ignored.
    return _concreteTutorialView->Show(true).TakeOne().SelectMany([tutorial = _concreteTutorialView] { return tutorial->Close(); });
}

void ErrorPopupView::OnCreated() {
    Accept->Clicked().Subscribe(*this, [this] { Close(); });
}

LeaderBoardsBadgeRepository::LeaderBoardsBadgeRepository(std::shared_ptr<IUserPlayerPrefs> userPlayerPrefs, std::string userId)
    : _userPlayerPrefs(std::move(userPlayerPrefs)), _key(std::move(userId) + "_leaderBoardsBadgeQuantity") {}

int LeaderBoardsBadgeRepository::Get() const { return _userPlayerPrefs->GetInt(_key, 0); }

void LeaderBoardsBadgeRepository::SetForFirstTime() {
    // A stored 0 also counts as present, so a badge that was cleared stays cleared when this is
    // called again.
    if (!_userPlayerPrefs->HasKey(_key)) Set(1);
}

void LeaderBoardsBadgeRepository::Set(int quantity) { _userPlayerPrefs->Set(_key, quantity); }

}  // namespace Vandrel::Leagues
