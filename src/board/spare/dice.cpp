#include "spare/dice.h"

#include "audio/audio.h"
#include "engine/application.h"
#include "streams/scheduler.h"

namespace Vandrel::Board {

constexpr float StageUnits = 204.8f;  // of a world unit

void ReadField(SwipeType& to, const std::string& word, const FieldSource&) {
    constexpr std::string_view Names[] = {"Low", "Middle", "High", "All"};
    const auto found = std::find(std::begin(Names), std::end(Names), word);
    if (found == std::end(Names)) throw std::runtime_error("'" + word + "' is no strength of a swipe: Low, Middle, High or All");
    to = SwipeType(found - std::begin(Names));
}

void DragVertical::DragStarted(const Pointer& at) {
    if (!CanDrag()) return;
    _start = at.position.x;
    _lastDragDelta = 0;
    _startDragTime = Clock::Now();
}

void DragVertical::Dragged(const Pointer& at) {
    if (!CanDrag()) return;
    _lastDragDelta = (at.position.x - _start) * StageUnits;
    _dragged.OnNext(_lastDragDelta);
}

void DragVertical::DragEnded(const Pointer&) {
    if (!CanDrag() || (Clock::Now() - _startDragTime).TotalMilliseconds() > _swipeMilliseconds) return;
    if (std::abs(_lastDragDelta) >= _swipeDistance) _swiped.OnNext({_lastDragDelta < 0, std::abs(_lastDragDelta)});
}

std::pair<std::string, std::string> AnimatorBySwipeType::Next() {
    const std::size_t at = _next++ % _overrides.size();
    return {_overrides[at], _sounds.at(at)};
}

void DiceController::RollDice(int slotValue, SwipeType swipeType) {
    const Sprite face = _faces.at(std::size_t(slotValue - 1));
    auto found = _animationBySwipeTypes.begin() + Random::Below(int(_animationBySwipeTypes.size()));
    if (swipeType != SwipeType::All) {
        found = std::find_if(_animationBySwipeTypes.begin(), _animationBySwipeTypes.end(), [&](const auto& one) { return one->Type() == swipeType; });
        if (found == _animationBySwipeTypes.end()) throw std::logic_error("the die has no animation for this swipe");
    }
    const auto [animation, sound] = (*found)->Next();
    _animator->SetOverride(animation);
    _animator->SetTrigger("roll");
    if (_audio) _audio->PlaySfx(sound);
    _face->SetPicture(face);
}

Observable<Unit> DiceController::PlayAnimation(int slotValue, SwipeType swipeType) {
    return Observable<Unit>::Defer([self = Ref<DiceController>(this), slotValue, swipeType] {
        self->RollDice(slotValue, swipeType);
        return self->_animator->WaitPlayed("DiceRoll");
    });
}

void DiceView::Initialize(const std::shared_ptr<Audio::IAudioContext>& audio) {
    _dice->Initialize(audio);
    _diceSecond->Initialize(audio);
}

void DiceView::SetBool(const char* name, bool value) {
    _diceAnimator->SetBool(name, value);
    if (_hasDoubleDice) _diceAnimatorSecond->SetBool(name, value);
}

void DiceView::SetDouble(bool isDouble) {
    _hasDoubleDice = isDouble;
    _diceAnimatorSecond->Object()->SetActive(isDouble);
    if (!isDouble) return;
    for (const char* name : {"disabled", "hint"}) _diceAnimatorSecond->SetBool(name, _diceAnimator->GetBool(name));
}

Observable<int> DiceView::SpinUntil(int slot, SwipeType swipeType, DiceValues slotValues) {
    return Observable<int>::Defer([self = Ref<DiceView>(this), slot, swipeType, slotValues] {
        self->SetHinting(false);
        const Observable<Unit> second =
            self->_hasDoubleDice
                ? Timer(TimeSpan::FromMilliseconds(self->_secondOffset)).ContinueWith(self->_diceSecond->PlayAnimation(slotValues.y, swipeType))
                : Observable<Unit>::Return({});
        return self->_dice->PlayAnimation(slotValues.x, swipeType).Merge(second).Select([slot] { return slot; });
    });
}

void RollView::OnEnabled() {
    _dragArea->SetCanDrag([button = _spinButton] { return button->Interactable(); });
    _spinButton->Clicked().Subscribe(_listeners, [this] { RollDice(-1); });
    _dragArea->OnSwipe().Subscribe(_listeners, [this](const DragVertical::Swipe& swipe) {
        if (swipe.up) RollDice(swipe.distance);
    });
}

SwipeType RollView::GetRollSwipe(float distance) const {
    if (distance < 0) return SwipeType::All;
    if (distance < _minSwipeThreshold) return SwipeType::Low;
    return distance > _maxSwipeThreshold ? SwipeType::High : SwipeType::Middle;
}

void RollView::RollDice(float deltaDrag) {
    _currentSwipeType = GetRollSwipe(deltaDrag);
    DisableRoll();
    _spins.OnNext();
}

void RollView::MultiplyValues(int multiplier) {
    if (multiplier == 1) _diceView->ResetDoubleDice();
    if (multiplier == 2) _diceView->SpawnDoubleDice();
}

}  // namespace Vandrel::Board
