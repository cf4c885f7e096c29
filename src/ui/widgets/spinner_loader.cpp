#include "widgets/spinner_loader.h"

#include "engine/graphics.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "streams/scheduler.h"

namespace Vandrel::Ui {
namespace {

constexpr float InvisibleTime = 0.4f, ComesWithin = 0.2f, GoesWithin = 0.15f;  // seconds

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

void SpinnerLoaderView::FadeIn() {
    const Ref<CanvasGroup> group = Object()->Get<CanvasGroup>();
    const float duration = GetTweenDuration(ComesWithin);
    group->SetAlpha(0);
    _fading.Clear();
    RxTween::Timer(InvisibleTime)
        .SelectMany([duration] { return RxTween::Make(0, 1, duration, Easings::QuadOut); })
        .Subscribe(_fading, [group](float alpha) { group->SetAlpha(alpha); });
}

void SpinnerLoaderView::FadeOut() {
    const Ref<CanvasGroup> group = Object()->Get<CanvasGroup>();
    _fading.Clear();
    RxTween::Make(group->Alpha(), 0, GetTweenDuration(GoesWithin), Easings::QuadIn)
        .Do([group](float alpha) { group->SetAlpha(alpha); })
        .TakeLast()
        .Subscribe(_fading, [this] { Object()->SetActive(false); });
}

}  // namespace Vandrel::Ui
