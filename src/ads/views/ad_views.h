#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "sdk/config.h"
#include "streams/subject.h"
#include "texts/localized_text.h"
#include "ui/safe_area.h"

namespace Vandrel::Ads {

class UnityEmbeddedScreenView final : public Component {
public:
    static Ref<UnityEmbeddedScreenView> Instantiate(AdSpacePosition position);
    void SetPosition(AdSpacePosition position);
    void Show() { Object()->SetActive(true); }
    void Hide() { Object()->Destroy(); }
    Observable<Unit> OnClick() const { return _button->Clicked(); }
    void OnDisabled() override { SafeAreaUtils::SafeArea::LeaveFree({}); }

private:
    Ref<Button> _button = Field("button", &_button);
};

// A little scene: one of the six animals tells something worth knowing. At its end a button gives what the video pays;
// until then there is one that leaves without it.
class UnityFullScreenView final : public Component {
public:
    enum class Way { Close, Skip };  // watched to the end; given up, or taken away by the game

    UnityFullScreenView();
    static Ref<UnityFullScreenView> Instantiate(const AdSpaceConfig& space, const std::set<std::string>& tags);  // of what the player likes
    void Show() { _animator->SetTrigger("fadeIn"); }
    void Hide();
    Observable<Way> Left() const { return _left.AsObservable(); }
    Observable<Unit> OnClick() const { return _button->Clicked(); }
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Leave(Way way);
    void Promise(const AdSpaceConfig& space);
    void Tell(int fact);

    Ref<Button> _closeButton = Field("closeButton", &_closeButton);
    Ref<Button> _skipButton = Field("skipButton", &_skipButton);
    Ref<Button> _button = Field("button", &_button);  // whoever speaks
    Ref<SceneObject> _meanwhile = Field("meanwhile", &_meanwhile);
    Ref<Animator> _animator = Field("animator", &_animator);
    std::vector<Ref<SceneObject>> _props = Field("props", &_props);  // one a category
    std::vector<Ref<Image>> _paws = Field("paws", &_paws);
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _fact = Field("fact", &_fact);
    Ref<Image> _prize = Field("prize", &_prize);
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _pays = Field("pays", &_pays);
    AwaitedStates _awaited{this, &_animator, {"Play", "Out"}};
    Subject<Way> _left;
    bool _hasLeft = false;
};

}  // namespace Vandrel::Ads
