#pragma once

#include "engine/button.h"
#include "engine/object.h"
#include "idols/idol_found.h"
#include "idols/idols_service.h"
#include "idols/recharge.h"
#include "idols/views/idol_figure.h"
#include "streams/broker.h"
#include "texts/localized_text.h"

namespace Vandrel::Idols {

// The idol's button on a map. Until it was found, the button is shut and names its level.
class UnityIdolAvatarButtonWidget final : public Component {
public:
    void OnEnabled() override;
    Observable<Unit> OnViewEnabled() const { return _viewEnabled.AsObservable(); }
    Observable<Unit> OnButtonClick() const { return _idolButton->Clicked(); }
    Observable<Unit> OnLockedButtonClick() const { return _idolLockedButton->Clicked(); }

    void ShowIdol(const Idol& idol);
    void ShowAsLocked(int unlockLevel);
    void Hide();
    void ShowFreeRechargeBadge(bool shown) { _food->SetActive(shown); }
    void ShowClickLockedFeedback() { _idolLockedAnimator->SetTrigger("clicked"); }

private:
    void Show(bool unlocked, bool locked);

    Ref<Button> _idolButton = Field("idolButton", &_idolButton);
    Ref<IdolFigure> _figure = Field("figure", &_figure);
    Ref<SceneObject> _food = Field("food", &_food);
    Ref<SceneObject> _idolUnlockedContainer = Field("idolUnlockedContainer", &_idolUnlockedContainer);
    Ref<SceneObject> _idolLockedContainer = Field("idolLockedContainer", &_idolLockedContainer);
    Ref<Animator> _idolLockedAnimator = Field("idolLockedAnimator", &_idolLockedAnimator);
    Ref<Button> _idolLockedButton = Field("idolLockedButton", &_idolLockedButton);
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _idolUnlockText = Field("idolUnlockText", &_idolUnlockText);
    Subject<Unit> _viewEnabled;
    Disposer _whileEnabled;
};

class IdolAvatarButtonWidgetPresenter {
public:
    struct Parts {
        std::shared_ptr<IdolsService> Idols;
        std::shared_ptr<IdolRecharge> Recharge;
        std::shared_ptr<IdolFound> Found;
        std::shared_ptr<MapAtRest> Map;
        std::shared_ptr<IIdolsNavigator> Navigator;
        std::shared_ptr<IdolsMetrics> Metrics;
        MessageBroker Bus;
    };
    IdolAvatarButtonWidgetPresenter(Ref<UnityIdolAvatarButtonWidget> widget, Parts parts);

private:
    void ShowActiveIdol();

    Ref<UnityIdolAvatarButtonWidget> _widget;
    Parts _parts;
    Lifetime _life;
};

}  // namespace Vandrel::Idols
