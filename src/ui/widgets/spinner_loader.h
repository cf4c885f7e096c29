#pragma once

#include "engine/object.h"
#include "streams/lifetime.h"
#include "streams/time.h"
#include "ui/loader_view.h"

namespace Vandrel::Ui {

// Its object may be switched on and off instead, where there is only one thing to wait for.
class SpinnerLoaderView final : public Component, public LoaderView {
public:
    void Begin() override;
    void End() override;
    void OnEnabled() override { FadeIn(); }
    void OnDisabled() override;

private:
    void FadeIn();
    void FadeOut();
    void Show(float alpha);
    float GetTweenDuration(float most);

    std::vector<Ref<SceneObject>> _pales = Field("pales", &_pales, std::vector<Ref<SceneObject>>());  // what can't be used meanwhile
    int _inProgress = 0;
    TimeSpan _began = TimeSpan::FromSeconds(-1);  // the last fade
    Disposer _fading;
};

}  // namespace Vandrel::Ui
