#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "shell/view.h"
#include "texts/localized_text.h"

namespace Vandrel {
class INotifyEvent;
}

namespace Vandrel::Ui {

// Leads a newcomer over a screen, stage by stage: the cat talks, and what it talks about is lifted above the veil.
class FTUETutorialView : public Shell::UnityView {
public:
    using Highlights = std::map<int, std::vector<Ref<SceneObject>>>;  // by stage, from 0
    void Initialize(std::function<void()> onFullTutorialWatched, std::function<void()> onClose, int stagesCount, Highlights highlights = {});
    void OnNextStage();
    void Close();
    bool IsLastStage() const { return _stagesCount == _currentStage + 1; }

protected:
    void WillDisappear() override { UnhighlightAll(); }
    virtual void UpdateCurrentDialogText();                                        // the bubble's own text, with {stage} from 1
    virtual void AddExtraParametersToDialogText(Translation::MixedParams&) {}
    virtual void NotifyTutorialStepShown() {}

    Ref<Text> _dialogText = Field("dialog", &_dialogText);
    using StagedText = Translation::ParameterizedLocalizedTextMeshPro;
    Ref<StagedText> _currentDialogText = Field("staged", &_currentDialogText, Ref<StagedText>());
    std::shared_ptr<INotifyEvent> _notifyEvent;
    int _currentStage = 0;

private:
    struct TransformParentSiblingPair {
        Ref<SceneObject> Object, Parent;
        int SiblingIndex;
        Vec2 LocalPosition, LocalScale;
    };
    void UpdateStage();
    void Highlight(const Ref<SceneObject>& object);
    void UnhighlightAll();

    Ref<Button> _nextStageButton = Field("next", &_nextStageButton);
    Ref<SceneObject> _nextStageText = Field("nextHint", &_nextStageText);
    Ref<SceneObject> _hand = Field("hand", &_hand);
    Ref<Animator> _dialogueAnimator = Field("dialogue", &_dialogueAnimator);
    std::vector<Ref<Animator>> _catAnimators = Field("cat", &_catAnimators);  // each has the number "stage"
    Ref<Animator> _catShadowAnimator = Field("shadow", &_catShadowAnimator);
    bool _showHandAtLastStage = Field("handAtLast", &_showHandAtLastStage, true);

    std::function<void()> _onFullTutorialWatched, _onClose;
    int _stagesCount = 0;
    Highlights _highlights;
    std::vector<TransformParentSiblingPair> _originalParents;
    Disposer _clicks;
};

// The one of the home screen; its texts are tuto_main_1 and so on.
class FirstMatchTutorialViewHome final : public FTUETutorialView {
public:
    static constexpr const char* PrefabResourcePath = "Vandrel/Presentation/FTUE/FirstMatchTutorialHome";

protected:
    void UpdateCurrentDialogText() override;
    void NotifyTutorialStepShown() override;

private:
    std::string Key() const { return "tuto_main_" + std::to_string(_currentStage + 1); }
};

}  // namespace Vandrel::Ui
