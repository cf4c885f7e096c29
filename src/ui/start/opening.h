#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "start/splash.h"

namespace Vandrel::Ui {

// The maker's opening, and after it the first loading screen.
class VandrelSplashView final : public Component {
public:
    void OnCreated() override;
    void OnUpdate() override;

private:
    Ref<Splash::VandrelSplashComponent> _splash = Field("splash", &_splash);
    Ref<SceneObject> _preLoading = Field("preLoading", &_preLoading);
    Ref<Animator> _film = Field("film", &_film);
    AwaitedStates _awaited{this, &_film, {"Out"}};
};

// Starts the game and shows that something happens, until the loading screen takes over its bar.
class PreLoadingView final : public Component {
public:
    void OnCreated() override;
    void OnUpdate() override;

private:
    Ref<Image> _progress = Field("progress", &_progress);
    Ref<SceneObject> _walker = Field("walker", &_walker);
};

}  // namespace Vandrel::Ui
