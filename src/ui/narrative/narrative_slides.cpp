#include "narrative/narrative_slides.h"

#include "engine/log.h"
#include "engine/scene.h"
#include "foundation/analytic_event.h"
#include "foundation/animator_extensions.h"
#include "foundation/event_parameters.h"
#include "foundation/scene_extensions.h"

namespace Vandrel::Ui {

void ReadField(SlideType& to, const std::string& word, const FieldSource&) {
    if (word != "Intro" && word != "Finish") throw std::runtime_error("'" + word + "' is neither Intro nor Finish");
    to = word == "Intro" ? SlideType::Intro : SlideType::Finish;
}

void NarrativeSlidesView::Initialize(std::function<void()> onEnd, std::shared_ptr<INotifyEvent> notifyEvent, const std::string& boardId,
                                     int boardNumber) {
    _slides.clear();
    for (const Ref<MapSlidesEditor>& map : Object()->GetAll<MapSlidesEditor>())
        if (map->name == boardId) _slides = map->slides;
    if (_slides.empty()) {
        Log(Severity::Warning, "there is no story for '" + boardId + "'");
        return onEnd();
    }
    _onEnd = std::move(onEnd);
    _disposable.Clear();
    Object()->SetActive(true);
    ShowSlide(0);
    notifyEvent->Execute(AnalyticEvent::With(AnalyticType::Navigation, _slideType == SlideType::Intro ? "view_slide_intro" : "view_slide_finish",
                                             false, {{"board_id", boardNumber}}));
    _pressButton->Clicked().ThrottleFirst(TimeSpan::FromSeconds(0.2)).Subscribe(_disposable, [this] { OnPress(); });
    _skipButton->Clicked().Subscribe(_disposable, [this] { Hide(); });
    SubscribeToNativeBack(Object(), [this] { Hide(); });
}

void NarrativeSlidesView::ShowSlide(int index) {
    _currentSlideIndex = index;
    _place->DestroyChildren();
    Instantiate(_slides[std::size_t(index)], _place)->StretchOverParent();
}

void NarrativeSlidesView::OnPress() {
    if (_currentSlideIndex + 1 < int(_slides.size())) ShowSlide(_currentSlideIndex + 1);
    else Hide();
}

void NarrativeSlidesView::Hide() {
    const auto onEnd = std::exchange(_onEnd, {});
    if (!onEnd) return;  // they are leaving already
    _disposable.Clear();
    SetTriggerAndAwaitCompletion(_animator, "out", "Out").Subscribe(_disposable, [this, onEnd] {
        _place->DestroyChildren();
        Object()->SetActive(false);
        onEnd();
    });
}

}  // namespace Vandrel::Ui
