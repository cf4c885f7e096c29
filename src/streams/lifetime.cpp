#include "streams/lifetime.h"

#include "running.h"

namespace Vandrel {

void Ending::Leave() {
    if (!_of) return;
    (_before ? _before->_after : _of->_first) = _after;
    (_after ? _after->_before : _of->_last) = _before;
    _of = nullptr;
    _before = _after = nullptr;
}

const std::shared_ptr<LifetimeState>& LifetimeState::Gone() {
    static const auto gone = [] {
        auto state = std::make_shared<LifetimeState>();
        state->End();
        return state;
    }();
    return gone;
}

void LifetimeState::End() {
    if (_ended) return;
    _ended = true;
    Clear();
}

void LifetimeState::Clear() {
    if (!_first) return;
    // This object may go while its list is worked off, and what is added meanwhile isn't part of it.
    LifetimeState batch;
    batch._ended = true;
    const bool lastFirst = _lastFirst;
    batch._first = std::exchange(_first, nullptr);
    batch._last = std::exchange(_last, nullptr);
    for (Ending* item = batch._first; item; item = item->_after) item->_of = &batch;
    while (Ending* item = lastFirst ? batch._last : batch._first) {
        item->Leave();
        item->OnEnd();
    }
}

void LifetimeState::Add(Ending& item) {
    item.Leave();
    if (_ended) {
        item.OnEnd();
        return;
    }
    item._of = this;
    item._before = _last;
    (_last ? _last->_after : _first) = &item;
    _last = &item;
}

void LifetimeState::AddAction(void* held, void (*runAndFree)(void* held)) {
    class Action final : public Ending {
    public:
        Action(void* held, void (*runAndFree)(void*)) : _held(held), _runAndFree(runAndFree) {}

    protected:
        void OnEnd() override {
            const std::unique_ptr<Action> self(this);
            try {
                _runAndFree(_held);
            } catch (...) {
                LogStreamError("at the end of a lifetime", std::current_exception());
            }
        }

    private:
        void* _held;
        void (*_runAndFree)(void*);
    };
    Add(*new Action(held, runAndFree));
}

const std::shared_ptr<LifetimeState>& OwnerOf(Process) {
    // Never destroyed: at the end of the program there's nothing left for the handlers to talk to.
    static const auto& state = *new std::shared_ptr<LifetimeState>(std::make_shared<LifetimeState>());
    return state;
}

}  // namespace Vandrel
