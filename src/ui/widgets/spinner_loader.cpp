#include "widgets/spinner_loader.h"

#include "engine/graphics.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "streams/scheduler.h"

namespace Vandrel::Ui {
namespace {

constexpr float InvisibleTime = 0.4f, ComesWithin = 0.2f, GoesWithin = 0.15f;  // seconds
constexpr float Pale = 0.35f;

}  // namespace

void SpinnerLoaderView::Begin() {
    if (_inProgress++ > 0) return;
    if (Object()->ActiveSelf()) FadeIn();  // it was just going
    else Object()->SetActive(true);
}

void SpinnerLoaderView::End() {
    if (--_inProgress == 0) FadeOut();
}

// Never longer than the last one took.
float SpinnerLoaderView::GetTweenDuration(float most) {
    const auto since = float((Clock::Now() - std::exchange(_began, Clock::Now())).TotalSeconds());
    return std::min(since, most);
}

void SpinnerLoaderView::Show(float alpha) {
    Object()->Get<CanvasGroup>()->SetAlpha(alpha);
    for (const Ref<SceneObject>& one : _pales)
        if (one) one->GetOrAdd<CanvasGroup>()->SetAlpha(1 - (1 - Pale) * alpha);
}

void SpinnerLoaderView::OnDisabled() {
    _fading.Clear();
    Show(0);
}

void SpinnerLoaderView::FadeIn() {
    const float duration = GetTweenDuration(ComesWithin);
    Show(0);
    _fading.Clear();
    RxTween::Timer(InvisibleTime)
        .SelectMany([duration] { return RxTween::Make(0, 1, duration, Easings::QuadOut); })
        .Subscribe(_fading, [this](float alpha) { Show(alpha); });
}

void SpinnerLoaderView::FadeOut() {
    _fading.Clear();
    RxTween::Make(Object()->Get<CanvasGroup>()->Alpha(), 0, GetTweenDuration(GoesWithin), Easings::QuadIn)
        .Do([this](float alpha) { Show(alpha); })
        .TakeLast()
        .Subscribe(_fading, [this] { Object()->SetActive(false); });
}

}  // namespace Vandrel::Ui
