#include "streams/lifetime.h"

#include "running.h"

namespace Vandrel {

void Ending::Leave() {
    if (!_of) return;
    if (_of->_current == this) {
        _of->_current = nullptr;
        _of = nullptr;
        return;
    }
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

LifetimeState::~LifetimeState() {
    End();
    if (_clearing) _clearing->_clearing = nullptr;
}

void LifetimeState::End() {
    _ended = true;
    Clear();
}

void LifetimeState::Clear() {
    if (!_first && !_clearing) return;
    // This object may go while its list is worked off, and what is added meanwhile isn't part of it. When called by
    // something that is just being ended, what the outer call has left ends here too: all is over when this returns.
    LifetimeState own;
    LifetimeState& batch = _clearing ? *_clearing : own;
    for (Ending* item = _first; item; item = item->_after) item->_of = &batch;
    if (_first) {
        _first->_before = batch._last;
        (batch._last ? batch._last->_after : batch._first) = _first;
        batch._last = _last;
        _first = _last = nullptr;
    }
    if (!_clearing) {
        _clearing = &own;
        own._clearing = this;
    }
    batch.EndAll(_lastFirst);
    if (own._clearing) own._clearing->_clearing = nullptr;
    own._clearing = nullptr;
}

void LifetimeState::EndAll(bool lastFirst) {
    if (Ending* const item = _current) {
        item->Leave();
        item->OnHurry();
    }
    while (Ending* const item = lastFirst ? _last : _first) {
        item->Leave();
        item->_of = this;
        _current = item;
        item->OnEnd();
        if (_current) _current->Leave();  // else it's gone, or a call inside has seen to it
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
