#include "start/opening.h"

#include "engine/application.h"
#include "engine/scene.h"
#include "shell/boot.h"
#include "start/loading_view.h"

namespace Vandrel::Ui {
namespace {
constexpr float perSecond = 0.2f, atMost = 0.3f;  // of the bar
}

void VandrelSplashView::OnCreated() {
    _splash->OnEnd().Subscribe(
        *this, [] {}, [](std::exception_ptr) {},
        [this] {
            _preLoading->SetActive(true);
            _film->SetTrigger("leave");
            _film->WaitPlayed("Out").Subscribe(*this, [this] { _film->Object()->Destroy(); });
        });
    _splash->Load();
}

void VandrelSplashView::OnUpdate() {
    if (!_film && !_preLoading) Object()->Destroy();
}

void PreLoadingView::OnCreated() { Shell::Boot::Start(); }

void PreLoadingView::OnUpdate() {
    if (const Ref<LoadingView> loading = FindInScene<LoadingView>()) {
        loading->UpdateLoaderBar(_progress->Fill());
        return Object()->Destroy();
    }
    const float part = std::min(atMost, _progress->Fill() + perSecond * Application::DeltaTime());
    _progress->SetFill(part);
    _walker->SetAnchors({part, 0}, {part, 0});
}

}  // namespace Vandrel::Ui
