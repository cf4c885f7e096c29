// Operators that run one stream after the other.
#include "running.h"

namespace Vandrel::Erased {

namespace {

// How a part ended.
struct Outcome {
    std::exception_ptr error;
    bool heard = false;  // it had an item
};

// Gives the next stream, or none: the outcome then is that of the whole.
using Decide = std::function<RecipePtr(const Outcome&)>;

// Runs the parts one at a time: Go() starts a part, the part's end asks _decide, and the stream it
// names comes back to Go(). Nobody else owns this object; the current part, a running Go() or a
// step put off to the next frame keeps it alive.
class Succession final : public std::enable_shared_from_this<Succession> {
public:
    Succession(SinkPtr out, Decide decide, bool endless, bool dropsFirst)
        : _out(std::move(out)), _decide(std::move(decide)), _endless(endless), _drops(dropsFirst) {}

    // Streams that end at once are run in this loop, not one inside the other.
    void Go(RecipePtr source) {
        // When a part ends inside Run(), PartEnded() gets here again, leaves its source in _next
        // and returns, and the outer loop takes it from there.
        _next = std::move(source);
        if (_running) return;
        _running = true;
        // The part goes at the end of each turn and may hold the last reference, yet the members
        // are still read after that.
        const auto self = shared_from_this();
        while (_next && !_out->Over()) {
            // Emptied before the run, so that a _next found afterwards means the part ended during
            // Run() and has a successor.
            const RecipePtr source = std::exchange(_next, nullptr);
            const auto part = std::make_shared<Part>(self, _drops);
            _drops = false;
            Run(source, part);
            // A part that had an item is repeated without waiting, since the item gave those below
            // a chance to end the subscription.
            if (_endless && _next && !part->heard) {
                // It ended at once, without an item, and would for ever.
                AfterThisFrame(_out->scope, [self, next = std::exchange(_next, nullptr)] { self->Go(next); });
            }
        }
        _running = false;
    }

private:
    class Part final : public Link {
    public:
        // The base is built first, so whole is still valid there and is moved from only
        // afterwards.
        Part(std::shared_ptr<Succession> whole, bool drops)
            : Link(whole->_out, Scope::Under(*whole->_out->scope)), _whole(std::move(whole)), _drops(drops) {}
        bool heard = false;

    protected:
        void OnNext(const void* item) override {
            // Set for dropped items too: it tells what the source did, not what was passed on.
            heard = true;
            if (!_drops) out->Next(item);
        }
        void OnError(std::exception_ptr error) override { Ended({std::move(error), heard}); }
        void OnEnd() override { Ended({nullptr, heard}); }

    private:
        void Ended(const Outcome& outcome) {
            // Ends what the part still has running before its successor starts; the scope of the
            // whole stays open.
            scope->End();
            _whole->PartEnded(outcome);
        }

        const std::shared_ptr<Succession> _whole;
        const bool _drops;
    };

    void PartEnded(const Outcome& outcome) {
        // Ending the part's scope can run handlers that end the whole subscription; then no
        // successor is asked for.
        if (_out->Over()) return;
        RecipePtr next;
        try {
            next = _decide(outcome);
        } catch (...) {
            _out->Fail(std::current_exception());
            return;
        }
        if (next) {
            Go(std::move(next));
        } else if (outcome.error) {
            _out->Fail(outcome.error);
        } else {
            _out->Complete();
        }
    }

    const SinkPtr _out;
    const Decide _decide;
    const bool _endless;
    bool _drops;
    bool _running = false;
    RecipePtr _next;
};

// makeDecide() is called for each subscription.
template <class F>
RecipePtr Succeed(RecipePtr first, F makeDecide, bool endless = false, bool dropsFirst = false) {
    return MakeRecipe([first, makeDecide, endless, dropsFirst](const SinkPtr& out) {
        std::make_shared<Succession>(out, makeDecide(), endless, dropsFirst)->Go(first);
    });
}

}  // namespace

RecipePtr Concat(std::vector<RecipePtr> sources) {
    if (sources.empty()) return Empty();
    const RecipePtr first = sources.front();
    return Succeed(first, [sources]() -> Decide {
        return [sources, i = std::size_t(0)](const Outcome& outcome) mutable -> RecipePtr {
            // With three sources i goes to 1, 2 and 3, and 3 ends the whole. An error stops it at
            // once.
            if (outcome.error || ++i >= sources.size()) return nullptr;
            return sources[i];
        };
    });
}

RecipePtr Repeat(RecipePtr source, std::int64_t times) {
    if (times == 0) return Empty();
    return Succeed(
        source,
        [source, times]() -> Decide {
            return [source, left = times](const Outcome& outcome) mutable -> RecipePtr {
                // For times = 2 the first end leaves 1 and runs the source again, the second
                // leaves 0 and completes. A negative count is never lowered, so it goes on until
                // an error.
                if (outcome.error || (left > 0 && --left == 0)) return nullptr;
                return source;
            };
        },
        times < 0);
}

RecipePtr Retry(RecipePtr source, std::int64_t times) {
    return Succeed(
        source,
        [source, times]() -> Decide {
            return [source, left = times](const Outcome& outcome) mutable -> RecipePtr {
                // Counts runs, not extra tries: with 2, the second failure brings left to 0 and
                // its error goes out. 0 gives one run, as 1 does.
                if (!outcome.error || left == 0 || (left > 0 && --left == 0)) return nullptr;
                return source;
            };
        },
        times < 0);
}

RecipePtr Catch(RecipePtr source, Function f) {
    return Succeed(source, [f]() -> Decide {
        return [f, caught = false](const Outcome& outcome) mutable -> RecipePtr {
            // An error of the replacement finds caught set and passes through. If f leaves next
            // null, the first error goes on as well.
            if (!outcome.error || std::exchange(caught, true)) return nullptr;
            RecipePtr next;
            f.call(f.held.get(), &outcome.error, &next);
            return next;
        };
    });
}

RecipePtr SwitchIfEmpty(RecipePtr source, RecipePtr other) {
    return Succeed(source, [other]() -> Decide {
        return [other, done = false](const Outcome& outcome) mutable -> RecipePtr {
            // Without done, an empty replacement would be started over and over.
            if (outcome.error || outcome.heard || std::exchange(done, true)) return nullptr;
            return other;
        };
    });
}

RecipePtr ContinueWith(RecipePtr source, Function f) {
    return Succeed(
        source,
        [f]() -> Decide {
            return [f, done = false](const Outcome& outcome) mutable -> RecipePtr {
                // The end of the first stream calls f; the end of the stream that f gave finds
                // done set and completes the whole.
                if (outcome.error || std::exchange(done, true)) return nullptr;
                RecipePtr next;
                f.call(f.held.get(), nullptr, &next);
                return next;
            };
        },
        false, true);
}

}  // namespace Vandrel::Erased
