#include "spare/first_match.h"

#include "foundation/analytic_event.h"
#include "foundation/event_parameters.h"
#include "shell/transitions.h"
#include "texts/translator.h"

namespace Vandrel::Ui {

void FTUETutorialView::Initialize(std::function<void()> onFullTutorialWatched, std::function<void()> onClose, int stagesCount,
                                  Highlights highlights) {
    UnhighlightAll();
    _onFullTutorialWatched = std::move(onFullTutorialWatched);
    _onClose = std::move(onClose);
    _stagesCount = stagesCount;
    _highlights = std::move(highlights);
    _notifyEvent = EventsProvider::NotifyEvent();
    _currentStage = 0;
    _clicks.Clear();
    _nextStageButton->Clicked().Subscribe(_clicks, [this] { OnNextStage(); });
    UpdateStage();
}

void FTUETutorialView::OnNextStage() {
    if (IsLastStage()) return;
    ++_currentStage;
    UpdateStage();
}

void FTUETutorialView::UpdateCurrentDialogText() {
    Translation::MixedParams parameters{{"stage", std::to_string(_currentStage + 1)}};
    AddExtraParametersToDialogText(parameters);
    _currentDialogText->RefreshByName(parameters);
}

void FTUETutorialView::UpdateStage() {
    NotifyTutorialStepShown();
    UpdateCurrentDialogText();
    _dialogueAnimator->SetTrigger("pop");
    for (const Ref<Animator>& part : _catAnimators) part->SetInteger("stage", _currentStage);
    _catShadowAnimator->SetTrigger("pop");
    UnhighlightAll();
    if (const auto lifted = _highlights.find(_currentStage); lifted != _highlights.end())
        for (const Ref<SceneObject>& object : lifted->second) Highlight(object);
    _nextStageText->SetActive(!IsLastStage());
    _hand->SetActive(IsLastStage() && _showHandAtLastStage);
    if (IsLastStage() && _onFullTutorialWatched) _onFullTutorialWatched();
}

void FTUETutorialView::Highlight(const Ref<SceneObject>& object) {
    _originalParents.push_back({object, object->Parent(), object->SiblingIndex(), object->LocalPosition(), object->Scale()});
    object->SetParent(Object());
    _hand->SetWorldPosition(object->WorldPosition());
    _hand->SetAsLastSibling();
}

// The last one first, so that each finds its old place among the others.
void FTUETutorialView::UnhighlightAll() {
    std::vector<TransformParentSiblingPair> lifted = std::exchange(_originalParents, {});
    std::reverse(lifted.begin(), lifted.end());
    for (const TransformParentSiblingPair& one : lifted) {
        if (!one.Object || !one.Parent) continue;
        one.Object->SetParent(one.Parent);
        one.Object->SetLocalPosition(one.LocalPosition);
        one.Object->SetScale(one.LocalScale);
        one.Object->SetSiblingIndex(one.SiblingIndex);
    }
}

void FTUETutorialView::Close() {
    DismissOverlay(std::make_shared<Shell::TransitionAlpha>(0.3f));
    if (const auto onClose = std::exchange(_onClose, {})) onClose();
}

void FirstMatchTutorialViewHome::UpdateCurrentDialogText() { _dialogText->SetValue(Translation::Translate(Key())); }
void FirstMatchTutorialViewHome::NotifyTutorialStepShown() {
    _notifyEvent->Execute(AnalyticEvent::With(AnalyticType::Navigation, "show_dialog", false, {{"dialog_id", Key()}}));
}

}  // namespace Vandrel::Ui
