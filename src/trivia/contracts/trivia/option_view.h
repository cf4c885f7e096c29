#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/variants.h"
#include "trivia/category_look.h"

namespace Vandrel::Trivia {

// One answer: open, or told right, wrong, taken away by the bomb, or at rest beside those.
class QuestionOptionView final : public Component {
public:
    void Setup(int index, std::function<void(int)> onPressed);
    void Paint(QuestionCategory category);
    void SetText(const std::string& text);
    void SetVisible(bool visible);  // a question may have fewer answers
    void Enable();                  // not one that the bomb took
    void Disable();
    void ShowCorrect(bool chosen);
    void ShowIncorrect();
    void Rest();  // unless it was told something else
    void Discard(TimeSpan after);
    Observable<Unit> Enchant();  // sparks fly to it; done when they are there
    void ResetAnimationState();
    void SetCheatCorrectLabel();
    void SetCompact(bool compact);  // half as wide
    Ref<SceneObject> Tappable() const { return _button->Object(); }
    Ref<SceneObject> Mark() const { return _mark->Object(); }  // its letter, for a start

private:
    enum class State { Open, Right, Wrong, Gone, Rest };
    void Show(State state, const char* mark);
    void Arrange();

    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<Button> _button = Field("button", &_button);
    Ref<Text> _label = Field("label", &_label);
    Ref<Variants> _face = Field("face", &_face);
    Ref<Variants> _mark = Field("mark", &_mark);
    float _narrower = Field("narrower", &_narrower, 26.0f);  // at rest, a side
    Ref<SceneObject> _joy = Field("joy", &_joy);             // shown while it is told right
    Ref<SceneObject> _stars = Field("stars", &_stars);       // part of it: the player knew it
    Ref<SceneObject> _shiver = Field("shiver", &_shiver);    // shown while it is told wrong, where its text leaves room
    State _state = State::Open;
    bool _compact = false;
    QuestionCategory _category = QuestionCategory::Geography;
    Disposer _pressed, _discarding;
};

// What players read when an answer was right, or wrong: another phrase each time.
std::string Praise();
std::string Consolation();

// "1" to "4" press them, as a finger would.
void PressByKey(const std::vector<Ref<QuestionOptionView>>& options, const std::string& typed);

}  // namespace Vandrel::Trivia
