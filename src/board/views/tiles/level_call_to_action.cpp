#include "views/tiles/level_call_to_action.h"

#include "engine/animator.h"
#include "engine/input.h"
#include "streams/scheduler.h"
#include "texts/translator.h"

namespace Vandrel::Board {

void LevelCallToActionView::OnEnabled() {
    for (const Ref<Button>& button : _buttons) {
        button->Clicked().Subscribe(_disposables, [this] {
            HideCallToAction();
            _onClick.OnNext();  // may bring it back at once
        });
    }
}

void LevelCallToActionView::HideCallToAction() {
    _hiddenAt = Clock::Now();
    Object()->SetActive(false);
}

bool LevelCallToActionView::IsWithinReach() const {
    return std::any_of(_buttons.begin(), _buttons.end(), [](const Ref<Button>& button) {
        return button->ActiveAndEnabled() && Input::TakerAt(button->Object()->WorldPosition()) == button->Object();
    });
}

void LevelCallToActionView::ShowCallToAction(int levelNumber) {
    Object()->SetActive(true);
    if (_hiddenAt == Clock::Now()) Object()->Get<Animator>()->Play("Idle");  // it wasn't away, so it doesn't come
    const std::string text = Translation::Translate(_textTid, {std::to_string(levelNumber)});
    for (const Ref<Text>& label : _labels) label->SetValue(text);
}

}  // namespace Vandrel::Board
