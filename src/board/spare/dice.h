#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/control.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "spare/dice_result.h"
#include "streams/subject.h"
#include "trivia/random.h"

namespace Vandrel::Audio {
class IAudioContext;
}

// Dice that a tap or a swipe rolls. The board at hand moves by levels and has no use for them.
namespace Vandrel::Board {

enum class SwipeType { Low = 0, Middle = 1, High = 2, All = 3 };
void ReadField(SwipeType& to, const std::string& word, const FieldSource&);

class IRollView {
public:
    virtual ~IRollView() = default;
    virtual void EnableRoll() = 0;
    virtual void DisableRoll() = 0;
    virtual void SetMoving(bool moving) = 0;
    virtual Observable<Unit> OnSpinButtonClick() = 0;
    virtual Observable<int> SpinUntil(int slot, DiceValues slotValues) = 0;  // the slot, again for each die that has stopped
    virtual void MultiplyValues(int multiplier) = 0;                         // 1 or 2 dice
};

// A quick drag to the left or right.
class DragVertical final : public Control {
public:
    struct Swipe {
        bool up = false;
        float distance = 0;  // stage units
    };
    void SetCanDrag(std::function<bool()> canDrag) { _canDrag = std::move(canDrag); }  // none: always
    Observable<float> OnDragVertical() const { return _dragged; }
    Observable<Swipe> OnSwipe() const { return _swiped; }

private:
    bool CanDrag() const { return !_canDrag || _canDrag(); }
    bool WantsDrag(Vec2) const override { return CanDrag(); }
    void DragStarted(const Pointer& at) override;
    void Dragged(const Pointer& at) override;
    void DragEnded(const Pointer& at) override;

    float _swipeDistance = Field("swipeDistance", &_swipeDistance, 10.0f);  // stage units
    float _swipeMilliseconds = Field("swipeMilliseconds", &_swipeMilliseconds, 500.0f);
    std::function<bool()> _canDrag;
    Subject<float> _dragged;
    Subject<Swipe> _swiped;
    float _start = 0, _lastDragDelta = 0;
    TimeSpan _startDragTime;
};

// The ways in which a die may roll after a swipe of one strength, used in turn.
class AnimatorBySwipeType final : public Component {
public:
    SwipeType Type() const { return _swipeType; }
    std::pair<std::string, std::string> Next();  // animator's override, and sound

private:
    SwipeType _swipeType = Field("swipeType", &_swipeType);
    std::vector<std::string> _overrides = Field("overrides", &_overrides);
    std::vector<std::string> _sounds = Field("sounds", &_sounds);
    std::size_t _next = 0;
};

class DiceController final : public Component {
public:
    void Initialize(std::shared_ptr<Audio::IAudioContext> audio) { _audio = std::move(audio); }
    void RollDice(int slotValue, SwipeType swipeType);  // throws for a face that no die has
    Observable<Unit> PlayAnimation(int slotValue, SwipeType swipeType);

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<Image> _face = Field("face", &_face);
    std::vector<Sprite> _faces = Field("faces", &_faces);
    std::vector<Ref<AnimatorBySwipeType>> _animationBySwipeTypes = Field("animationBySwipeTypes", &_animationBySwipeTypes);
    AwaitedStates _awaited{this, &_animator, {"DiceRoll"}};
    std::shared_ptr<Audio::IAudioContext> _audio;
};

class DiceView final : public Component {
public:
    void Initialize(const std::shared_ptr<Audio::IAudioContext>& audio);
    void SetMoving(bool moving) { SetBool("disabled", moving); }
    void SetHinting(bool hinting) { SetBool("hint", hinting); }
    void SpawnDoubleDice() { SetDouble(true); }
    void ResetDoubleDice() { SetDouble(false); }
    Observable<int> SpinUntil(int slot, SwipeType swipeType, DiceValues slotValues);

private:
    void SetBool(const char* name, bool value);
    void SetDouble(bool isDouble);

    Ref<DiceController> _dice = Field("dice", &_dice);
    Ref<DiceController> _diceSecond = Field("diceSecond", &_diceSecond);
    Ref<Animator> _diceAnimator = Field("diceAnimator", &_diceAnimator);
    Ref<Animator> _diceAnimatorSecond = Field("diceAnimatorSecond", &_diceAnimatorSecond);
    int _secondOffset = Field("secondAnimationOffsetTimeInMilliseconds", &_secondOffset, 50);
    bool _hasDoubleDice = false;
};

class RollView final : public Component, public IRollView {
public:
    void Initialize(const std::shared_ptr<Audio::IAudioContext>& audio) { _diceView->Initialize(audio); }
    void EnableRoll() override { _spinButton->SetInteractable(true); }
    void DisableRoll() override { _spinButton->SetInteractable(false); }
    void SetMoving(bool moving) override { _diceView->SetMoving(moving); }
    Observable<Unit> OnSpinButtonClick() override { return _spins; }
    Observable<int> SpinUntil(int slot, DiceValues slotValues) override { return _diceView->SpinUntil(slot, _currentSwipeType, slotValues); }
    void MultiplyValues(int multiplier) override;
    SwipeType GetRollSwipe(float distance) const;
    void OnEnabled() override;
    void OnDisabled() override { _listeners.Clear(); }

private:
    void RollDice(float deltaDrag);

    Ref<DiceView> _diceView = Field("diceView", &_diceView);
    Ref<Button> _spinButton = Field("spinButton", &_spinButton);
    Ref<DragVertical> _dragArea = Field("dragArea", &_dragArea);
    float _minSwipeThreshold = Field("minSwipeThreshold", &_minSwipeThreshold);
    float _maxSwipeThreshold = Field("maxSwipeThreshold", &_maxSwipeThreshold);
    Subject<Unit> _spins;
    SwipeType _currentSwipeType = SwipeType::All;
    Disposer _listeners;
};

// Draws the eye to where the player should tap.
class DisplaySlotHint final : public Component {
public:
    void Show() { _hintParticles->SetActive(true); }

private:
    Ref<SceneObject> _hintParticles = Field("hintParticles", &_hintParticles);
};

}  // namespace Vandrel::Board
