/*
 * Shows and hides the banner of a won level by its animator; the stream from Show yields false
 * whatever the arguments.
 */
#include "spare/level_completed.h"

#include "foundation/impatience.h"
#include "texts/translator.h"

namespace Vandrel::Ui {

Observable<bool> LevelCompletedPopUpView::Show(int levelNumber, const Maybe<int>&, bool) {
    Object()->SetAsLastSibling();
    Object()->SetActive(true);
    _levelNumber->SetValue(Translation::Translate("TID_level_won", {std::to_string(levelNumber)}));
    return PlayedOrPressed(_animator, "Show").Select([] { return false; });
}
// The object stays active until the animation has played, as deactivating it at once would cut
// that off.
void LevelCompletedPopUpView::Hide() {
    _animator->SetTrigger("hide");
    _animator->WaitPlayed("Hide").Subscribe(
        *this, [] {}, [] {}, [this] { Object()->SetActive(false); });
}

}  // namespace Vandrel::Ui
