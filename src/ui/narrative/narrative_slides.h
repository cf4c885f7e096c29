#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "streams/subject.h"
#include "ui/narrative_slides.h"

namespace Vandrel::Ui {

enum class SlideType { Intro = 0, Finish = 1 };
void ReadField(SlideType& to, const std::string& word, const FieldSource&);

// The slides of one board, in the order in which they are shown. Stands beside the view, as often as there are boards.
class MapSlidesEditor final : public Component {
public:
    std::string name = Field("name", &name);  // the board's id
    std::vector<TemplateRef> slides = Field("slides", &slides);
};

// One slide at a time over the whole screen. A tap leads on; after the last one, by the skip button or the back key, they leave.
class NarrativeSlidesView final : public Component, public INarrativeSlidesView {
public:
    void Initialize(std::function<void()> onEnd, std::shared_ptr<INotifyEvent> notifyEvent, const std::string& boardId, int boardNumber) override;

private:
    void ShowSlide(int index);
    void OnPress();
    void Hide();

    SlideType _slideType = Field("slideType", &_slideType);
    Ref<SceneObject> _place = Field("place", &_place);
    Ref<Button> _pressButton = Field("pressButton", &_pressButton);
    Ref<Button> _skipButton = Field("skipButton", &_skipButton);
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Out"}};

    std::vector<TemplateRef> _slides;
    int _currentSlideIndex = 0;
    std::function<void()> _onEnd;
    Disposer _disposable;
};

}  // namespace Vandrel::Ui
