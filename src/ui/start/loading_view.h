#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "shell/view.h"
#include "start/loading_presenter.h"

namespace Vandrel::Audio {
class IAudioContext;
}
namespace Vandrel::Shell {
class INavigateToHome;
}
namespace Vandrel::Users {
class ITrackingAuthorisation;
}

namespace Vandrel::Ui {

struct LoadingParts {
    LoadingPresenter::Services Presenter;
    std::shared_ptr<Audio::IAudioContext> Audio;
    std::shared_ptr<Users::ITrackingAuthorisation> Tracking;
    std::shared_ptr<Shell::INavigateToHome> NavigateToHome;
};

class LoadingView final : public Shell::UnityView {
public:
    LoadingView();
    ~LoadingView() override;
    void Provide(LoadingParts parts) { _parts = std::move(parts); }

    void UpdateLoaderBar(float part);  // begins there, so that it doesn't jump back
    void ShowProgress(float part);     // 0 to 1
    void NavigateToHome();
    void NavigateToLogin(std::function<void()> onLogged);
    Observable<Unit> ShowPrePrompt();   // may the player be tracked? One item, once that is answered
    Observable<Unit> ShowNativeIDFA();  // the same, asked by the system
    void OnUpdate() override;

protected:
    void DidLoad() override;
    void DidAppear() override;

private:
    void ShowBar();
    void ShowFact(int number);

    Ref<Image> _loadingBar = Field("loadingBar", &_loadingBar);
    Ref<SceneObject> _walker = Field("walker", &_walker);  // at the end of the bar
    Ref<SceneObject> _idfaPopUpWidget = Field("trackingPrompt", &_idfaPopUpWidget, nullptr);
    Ref<Animator> _factCard = Field("factCard", &_factCard);
    Ref<Text> _factText = Field("factText", &_factText);
    Ref<Image> _factPicture = Field("factPicture", &_factPicture);
    std::vector<std::string> _facts = Field("facts", &_facts);  // pictures; the texts are TID_loading_fact_1 and so on

    LoadingParts _parts;
    float _target = 0, _shown = 0;
    int _fact = 0;
    std::unique_ptr<LoadingPresenter> _presenter;
};

}  // namespace Vandrel::Ui
