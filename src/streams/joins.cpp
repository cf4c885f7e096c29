// Operators that run several streams at once.
#include <deque>

#include "running.h"

namespace Vandrel::Erased {

namespace {

// What the joining operators share: one lane for each stream, each in a scope of its own.
class Join : public std::enable_shared_from_this<Join> {
public:
    explicit Join(SinkPtr out) : out(std::move(out)) {}
    virtual ~Join() = default;

    void RunAll(const std::vector<RecipePtr>& sources) {
        // The full count is set before any source starts. Otherwise one that ends at once would
        // bring it to 0 and complete the whole while others still wait to start.
        running = int(sources.size());
        std::vector<SinkPtr> all;
        for (std::size_t i = 0; i < sources.size(); ++i) {
            // All scopes exist before the first source runs, since its first item may make an
            // operator end the scopes of the other lanes, as Raced does.
            scopes.push_back(Scope::Under(*out->scope));
            all.push_back(std::make_shared<Lane>(shared_from_this(), int(i)));
        }
        for (std::size_t i = 0; i < sources.size() && !out->Over(); ++i) Run(sources[i], all[i]);
    }

protected:
    virtual void OnItem(int lane, const void* item) = 0;
    // Called after running was lowered, so 0 means that this was the last lane.
    virtual void OnLaneEnded(int lane) {
        (void)lane;
        if (running == 0) out->Complete();
    }
    virtual void OnLaneFailed(int lane, std::exception_ptr error) {
        (void)lane;
        out->Fail(std::move(error));
    }

    // Runs the function that joins items; what it throws is treated as in any operator.
    void Pass(const Function& f, const std::vector<Kept>& items) {
        std::vector<const void*> all;
        for (const auto& item : items) all.push_back(item.get());
        try {
            f.call(f.held.get(), all.data(), out.get());
        } catch (...) {
            // With events, one failed call costs one result and the streams go on; otherwise it
            // ends the joined stream.
            if (out->scope->IsEvents()) {
                LogAt(out->scope->place, "an event was lost", std::current_exception());
            } else {
                out->Fail(std::current_exception());
            }
        }
    }

    const SinkPtr out;
    std::vector<ScopePtr> scopes;
    int running = 0;

private:
    class Lane final : public Sink {
    public:
        // The base is initialised first, so join is still there to give the scope when _join takes
        // it over. Each lane holds the join, which thereby lives as long as its sources can send.
        Lane(std::shared_ptr<Join> join, int index) : Sink(join->scopes[std::size_t(index)]), _join(std::move(join)), _index(index) {}

    protected:
        void OnNext(const void* item) override { _join->OnItem(_index, item); }
        void OnError(std::exception_ptr error) override {
            scope->End();
            _join->OnLaneFailed(_index, std::move(error));
        }
        void OnEnd() override {
            scope->End();
            --_join->running;
            _join->OnLaneEnded(_index);
        }

    private:
        const std::shared_ptr<Join> _join;
        const int _index;
    };
};

template <class J, class... Args>
RecipePtr JoinBy(std::vector<RecipePtr> sources, Args... args) {
    // The recipe keeps the sources and arguments and makes a new J for each subscriber, so queues
    // and counts aren't shared. It has to be a shared_ptr because RunAll calls shared_from_this.
    return MakeRecipe([sources, args...](const SinkPtr& out) { std::make_shared<J>(out, args...)->RunAll(sources); });
}

class Merged final : public Join {
public:
    using Join::Join;

protected:
    void OnItem(int, const void* item) override { out->Next(item); }
};

// The first lane to do anything wins, and an ending or an error counts as well: if one stream
// completes empty before another has sent, the result is empty.
class Raced final : public Join {
public:
    using Join::Join;

protected:
    void OnItem(int lane, const void* item) override {
        if (Wins(lane)) out->Next(item);
    }
    void OnLaneEnded(int lane) override {
        if (Wins(lane)) out->Complete();
    }
    void OnLaneFailed(int lane, std::exception_ptr error) override {
        if (Wins(lane)) out->Fail(std::move(error));
    }

private:
    bool Wins(int lane) {
        if (_winner < 0) {
            // Set before the others are ended, so that anything they still send while ending
            // counts as lost.
            _winner = lane;
            for (std::size_t i = 0; i < scopes.size(); ++i) {
                if (int(i) != lane) scopes[i]->End();
            }
        }
        return _winner == lane;
    }
    int _winner = -1;
};

// Joins the first items of all lanes, then the second ones, and so on. If one sends 1, 2 and the
// other a, then (1, a) goes out and 2 waits in its queue.
class Zipped final : public Join {
public:
    Zipped(SinkPtr out, std::vector<const Kind*> kinds, Function f)
        : Join(std::move(out)), _kinds(std::move(kinds)), _f(std::move(f)), _waiting(_kinds.size()), _ended(_kinds.size()) {}

protected:
    void OnItem(int lane, const void* item) override {
        _waiting[std::size_t(lane)].push_back(Keep(item, *_kinds[std::size_t(lane)]));
        for (const auto& queue : _waiting) {
            if (queue.empty()) return;
        }
        // The row leaves the queues before the function runs, so that items sent from its handlers
        // meet queues that are up to date.
        std::vector<Kept> row;
        for (auto& queue : _waiting) {
            row.push_back(std::move(queue.front()));
            queue.pop_front();
        }
        Pass(_f, row);
        EndIfNoMore();
    }
    void OnLaneEnded(int lane) override {
        _ended[std::size_t(lane)] = true;
        EndIfNoMore();
    }

private:
    void EndIfNoMore() {
        for (std::size_t i = 0; i < _waiting.size(); ++i) {
            // A lane that has ended with an empty queue can't fill another row, whatever the
            // others still send. One that ended with items waiting can, so this is asked again
            // after each row.
            if (_ended[i] && _waiting[i].empty()) {
                out->Complete();
                return;
            }
        }
    }

    const std::vector<const Kind*> _kinds;
    const Function _f;
    std::vector<std::deque<Kept>> _waiting;
    std::vector<bool> _ended;
};

// The newest items of all: at each change, or once all have ended.
class Newest final : public Join {
public:
    Newest(SinkPtr out, std::vector<const Kind*> kinds, Function f, bool atEnd)
        : Join(std::move(out)), _kinds(std::move(kinds)), _f(std::move(f)), _atEnd(atEnd), _last(_kinds.size()) {}

protected:
    void OnItem(int lane, const void* item) override {
        _last[std::size_t(lane)] = Keep(item, *_kinds[std::size_t(lane)]);
        // Passes a copy, since a handler may send another item and replace entries of _last during
        // the call. If one lane sends 1, 2, the other a, and the first then 3, the rows are (2, a)
        // and (3, a).
        if (!_atEnd && Complete()) Pass(_f, std::vector<Kept>(_last));
    }
    void OnLaneEnded(int lane) override {
        if (running == 0) {
            // If a lane ended without an item there's no row, and the stream just completes once
            // all have ended.
            if (_atEnd && Complete()) Pass(_f, _last);
            out->Complete();
        } else if (!_atEnd && !_last[std::size_t(lane)]) {
            out->Complete();  // nothing can come of it any more
        }
    }

private:
    bool Complete() const {
        for (const auto& item : _last) {
            if (!item) return false;
        }
        return true;
    }

    const std::vector<const Kind*> _kinds;
    const Function _f;
    const bool _atEnd;
    std::vector<Kept> _last;
};

class AllEnded final : public Join {
public:
    using Join::Join;

protected:
    // Items don't matter here; after the last ending a single unit goes out.
    void OnItem(int, const void*) override {}
    void OnLaneEnded(int) override {
        if (running > 0) return;
        out->Next(&TheUnit);
        out->Complete();
    }
};

// One stream for each item, all at once.
class Many final : public Link {
public:
    Many(SinkPtr out, Function f) : Link(out, Scope::Under(*out->scope)), _f(std::move(f)) {}

protected:
    void OnNext(const void* item) override {
        RecipePtr inner;
        if (!Try([&] { _f.call(_f.held.get(), item, &inner); })) return;
        // Counted before it runs, since an inner stream may end at once and would otherwise take
        // away the outer one's count. With two inner streams it goes from 1 to 3, and the third
        // ending completes out.
        ++_running;
        Run(inner, std::make_shared<Inner>(std::static_pointer_cast<Many>(shared_from_this())));
    }
    void OnEnd() override {
        // Ends only the outer stream's scope. The inner ones have theirs directly under that of
        // out and go on.
        scope->End();
        OneEnded();
    }

private:
    class Inner final : public Link {
    public:
        explicit Inner(std::shared_ptr<Many> many) : Link(many->out, Scope::Under(*many->out->scope)), _many(std::move(many)) {}

    protected:
        void OnEnd() override {
            scope->End();
            _many->OneEnded();
        }

    private:
        const std::shared_ptr<Many> _many;
    };

    void OneEnded() {
        if (--_running == 0) out->Complete();
    }

    const Function _f;
    int _running = 1;  // the outer stream counts too
};

class Until final : public Link {
public:
    explicit Until(SinkPtr out) : Link(out, Scope::Under(*out->scope)) {}

    // Listens to the other stream. Its first item completes the main one and its error becomes the
    // main one's error.
    class Signal final : public Sink {
    public:
        explicit Signal(std::shared_ptr<Until> until) : Sink(Scope::Under(*until->out->scope, false)), _until(std::move(until)) {}

    protected:
        void OnNext(const void*) override {
            scope->End();
            _until->Complete();
        }
        void OnError(std::exception_ptr error) override { _until->Fail(std::move(error)); }
        // Ending without an item is no signal: the main stream goes on.
        void OnEnd() override { scope->End(); }

    private:
        const std::shared_ptr<Until> _until;
    };

protected:
    void OnEnd() override {
        scope->End();
        out->Complete();
    }
};

class Bound final : public Link {
public:
    Bound(SinkPtr out, LifetimeState& owner) : Link(out, Scope::Under(*out->scope)), _bond(*this) { owner.Add(_bond); }

protected:
    void OnEnd() override {
        scope->End();
        out->Complete();
    }

private:
    class Bond final : public Ending {
    public:
        explicit Bond(Bound& bound) : _bound(bound) {}

    protected:
        // The owner's end reaches subscribers as a normal completion.
        void OnEnd() override {
            // Completing may let go of the last other reference to the Bound, and this Bond is a
            // part of it.
            const auto held = _bound.shared_from_this();
            _bound.Complete();
        }

    private:
        Bound& _bound;
    };
    Bond _bond;
};

}  // namespace

// Without sources no lane would ever end and nothing would complete the stream, so that case is
// answered here.
RecipePtr Merge(std::vector<RecipePtr> sources) { return sources.empty() ? Empty() : JoinBy<Merged>(std::move(sources)); }
RecipePtr Race(std::vector<RecipePtr> sources) { return sources.empty() ? Empty() : JoinBy<Raced>(std::move(sources)); }

RecipePtr Zip(std::vector<RecipePtr> sources, std::vector<const Kind*> kinds, Function f) {
    return JoinBy<Zipped>(std::move(sources), std::move(kinds), std::move(f));
}

RecipePtr CombineLatest(std::vector<RecipePtr> sources, std::vector<const Kind*> kinds, Function f) {
    return JoinBy<Newest>(std::move(sources), std::move(kinds), std::move(f), false);
}

RecipePtr WhenAll(std::vector<RecipePtr> sources, const Kind& kind, Function f) {
    if (sources.empty()) {
        return Start(std::move(f));  // joins nothing
    }
    // All the streams have items of one kind, while Newest wants a kind for each lane.
    std::vector<const Kind*> kinds(sources.size(), &kind);
    return JoinBy<Newest>(std::move(sources), std::move(kinds), std::move(f), true);
}

RecipePtr WhenAllEnded(std::vector<RecipePtr> sources) {
    // A pointer without an owner: it isn't null, and nothing is freed when it goes.
    if (sources.empty()) return Return(Kept(std::shared_ptr<void>(), &TheUnit));
    return JoinBy<AllEnded>(std::move(sources));
}

RecipePtr SelectMany(RecipePtr source, Function f) {
    return MakeRecipe([source, f](const SinkPtr& out) { Run(source, std::make_shared<Many>(out, f)); });
}

RecipePtr TakeUntil(RecipePtr source, RecipePtr until) {
    return MakeRecipe([source, until](const SinkPtr& out) {
        const auto link = std::make_shared<Until>(out);
        // The signal starts first. If it has an item right away, the main stream is complete
        // before its source can send any.
        Run(until, std::make_shared<Until::Signal>(link));
        Run(source, link);
    });
}

RecipePtr BoundTo(RecipePtr source, std::shared_ptr<LifetimeState> owner) {
    return MakeRecipe([source, owner](const SinkPtr& out) {
        // Asked at each subscription and not when the recipe is made. With no owner, or one that
        // has ended, the source isn't started.
        if (!owner || owner->Ended()) {
            out->Complete();
        } else {
            Run(source, std::make_shared<Bound>(out, *owner));
        }
    });
}

}  // namespace Vandrel::Erased
