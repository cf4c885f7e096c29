#include "spare/results.h"

#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Board {

void ResultMainView::OnCreated() {
    for (const Ref<SceneObject>& icon : _characterIcons) icon->SetActive(false);
}

void ResultMainView::ShowUserResults(const std::vector<Trivia::QuestionCategory>& unlockedCharacters) {
    SetUserUnlockedCharactersLabel(int(unlockedCharacters.size()));
    for (const Trivia::QuestionCategory category : unlockedCharacters) _characterIcons.at(std::size_t(category) - 1)->SetActive(true);
}

void ResultForestMushroomCounter::SetMushroomCount(int count, int maximum) {
    _count = count;
    _maximum = std::max(1, maximum);
    _fillBar->SetFill(0);
    _label->SetValue(std::to_string(count) + "/" + std::to_string(maximum));
}

void ResultForestMushroomCounter::AnimateFillBar() {
    RxTween::Make(0.0f, float(_count) / float(_maximum), 0.3f, Easings::CubicInOut).Subscribe(this, [this](float fill) { _fillBar->SetFill(fill); });
}

}  // namespace Vandrel::Board
