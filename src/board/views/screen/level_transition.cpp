#include "views/screen/level_transition.h"

#include "engine/template.h"
#include "shell/canvases.h"

namespace Vandrel::Board {

void LoaderView::Begin(std::function<void()> onCovered) {
    _waiting.Clear();
    Object()->SetActive(true);
    _animator->ResetTrigger("close");
    _animator->Play("LevelTransitionIn");
    _animator->WaitPlayed("LevelTransitionIn").Subscribe(_waiting, [onCovered = std::move(onCovered)] { onCovered(); });
}

void LoaderView::End(std::function<void()> onUncovered) {
    _animator->SetTrigger("close");
    _animator->WaitPlayed("LevelTransitionOut").Subscribe(_waiting, [this, onUncovered = std::move(onUncovered)] {
        onUncovered();
        Object()->SetActive(false);
    });
}

void QlvLoadingView::In(Ref<SceneObject>, Ref<SceneObject> to, Shell::TransitionStep onStart, Shell::TransitionStep onComplete) {
    if (!_curtain)
        _curtain = InstantiateAs<LoaderView>(Template<"RirodaroVodaLevelTransition">, Shell::CanvasUtilities::GetOrInstantiateLoaderCanvas());
    to->SetAsLastSibling();
    _curtain->Begin([curtain = _curtain, onStart = std::move(onStart), onComplete = std::move(onComplete)] {
        if (onStart) onStart();
        curtain->End([onComplete] {
            if (onComplete) onComplete();
        });
    });
}

void QlvLoadingView::Out(Ref<SceneObject>, Ref<SceneObject>, Shell::TransitionStep, Shell::TransitionStep onComplete) {
    if (onComplete) onComplete();
}

}  // namespace Vandrel::Board
