// Operators that look at one stream's items.
#include "running.h"

namespace Vandrel::Erased {

namespace {

// f decides on each item whether it passes.
template <class Rule>
RecipePtr Filter(RecipePtr source, Rule rule) {
    // Each run gets its own copy of the rule. That is what lets rules carry state such as a count
    // or the last item: every subscriber starts from the state in the recipe. If the rule throws,
    // the item isn't passed on.
    class Filtered final : public Link {
    public:
        Filtered(SinkPtr out, const Rule& rule) : Link(std::move(out)), _rule(rule) {}

    protected:
        void OnNext(const void* item) override {
            bool passes = false;
            if (Try([&] { passes = _rule(item); }) && passes) out->Next(item);
        }

    private:
        Rule _rule;
    };
    return MakeRecipe([source, rule](const SinkPtr& out) { Run(source, std::make_shared<Filtered>(out, rule)); });
}

bool Flag(const Function& f, const void* in) {
    bool flag = false;
    f.call(f.held.get(), in, &flag);
    return flag;
}

// Functions take a single input pointer, so two values go in as an array of two pointers.
bool Same(Thunk same, const void* a, const void* b) {
    const void* both[] = {a, b};
    bool flag = false;
    same(nullptr, both, &flag);
    return flag;
}

class Selected final : public Link {
public:
    Selected(SinkPtr out, Function f) : Link(std::move(out)), _f(std::move(f)) {}

protected:
    void OnNext(const void* item) override {
        // The function gets the sink below as the place for its result, so the result goes on from
        // within the call and no out->Next follows.
        Try([&] { _f.call(_f.held.get(), item, out.get()); });
    }

private:
    const Function _f;
};

// Sends the running result after each item. Adding up 1 and 2 from a seed of 10 gives 11 and 13;
// without a seed the first item is the first sum, which gives 1 and 3. The seed itself isn't sent.
class Scanned final : public Link {
public:
    Scanned(SinkPtr out, Kept sum, const Kind* first, Function f) : Link(std::move(out)), _sum(std::move(sum)), _first(first), _f(std::move(f)) {}

protected:
    void OnNext(const void* item) override {
        Kept next;
        const bool fine = Try([&] {
            if (!_sum) {
                next = Keep(item, *_first);
                return;
            }
            const void* both[] = {_sum.get(), item};
            _f.call(_f.held.get(), both, &next);
        });
        if (!fine) return;
        // Stored before it's sent, so that an item arriving from within the handler builds on it.
        // next keeps this result alive even if _sum is replaced meanwhile. After a throw the old
        // sum stays.
        _sum = next;
        out->Next(next.get());
    }

private:
    Kept _sum;
    // Tells how to copy the first item. It may be null only when there's a seed.
    const Kind* const _first;
    const Function _f;
};

class Paired final : public Link {
public:
    Paired(SinkPtr out, const Kind& kind, Function f) : Link(std::move(out)), _kind(kind), _f(std::move(f)) {}

protected:
    void OnNext(const void* item) override {
        Try([&] {
            // The item takes its place before f is called, so a throw loses one pair and not the
            // next. 1, 2, 3 gives (1, 2) and (2, 3); the first item alone gives nothing.
            const Kept before = std::exchange(_before, Keep(item, _kind));
            const void* both[] = {before.get(), item};
            if (before) _f.call(_f.held.get(), both, out.get());
        });
    }

private:
    Kept _before;
    const Kind& _kind;
    const Function _f;
};

// Passes so many items and then ends what is above it.
class Limited final : public Link {
public:
    // Has a scope of its own under that of out, so that it can end the source without ending what
    // lies below.
    Limited(SinkPtr out, std::int64_t left, bool needsOne) : Link(out, Scope::Under(*out->scope, false)), _left(left), _needsOne(needsOne) {}

protected:
    void OnNext(const void* item) override {
        if (_left <= 0) return;  // published again while the last one is being handled
        // Counted before it's passed on, so that items sent from within the handler meet the
        // lowered count. Completing waits until the handler has returned.
        const bool last = --_left == 0;
        out->Next(item);
        if (last) Complete();
    }
    void OnError(std::exception_ptr error) override {
        out->Fail(std::move(error));
        scope->End();
    }
    void OnEnd() override {
        // needsOne comes only with a count of 1, so if any are left, no item came.
        if (_needsOne && _left > 0) {
            out->Fail(std::make_exception_ptr(EmptyStreamError("the stream ended without an item")));
        } else {
            out->Complete();
        }
        scope->End();
    }

private:
    std::int64_t _left;
    const bool _needsOne;
};

class LastOnly final : public Link {
public:
    LastOnly(SinkPtr out, const Kind& kind, bool needsOne) : Link(out, Scope::Under(*out->scope, false)), _kind(kind), _needsOne(needsOne) {}

protected:
    void OnNext(const void* item) override {
        // Each item replaces the one before and nothing goes on yet, so a source that doesn't end
        // yields no item here.
        Try([&] { _last = Keep(item, _kind); });
    }
    void OnError(std::exception_ptr error) override {
        out->Fail(std::move(error));
        scope->End();
    }
    void OnEnd() override {
        // The item goes before the ending. Without one, needsOne decides between an error and a
        // plain completion.
        if (_last) out->Next(_last.get());
        if (!_last && _needsOne) {
            out->Fail(std::make_exception_ptr(EmptyStreamError("the stream ended without an item")));
        } else {
            out->Complete();
        }
        scope->End();
    }

private:
    Kept _last;
    const Kind& _kind;
    const bool _needsOne;
};

class WhileTrue final : public Link {
public:
    WhileTrue(SinkPtr out, Function f) : Link(out, Scope::Under(*out->scope, false)), _f(std::move(f)) {}

protected:
    void OnNext(const void* item) override {
        bool goesOn = false;
        if (!Try([&] { goesOn = Flag(_f, item); })) return;
        if (goesOn) {
            out->Next(item);
        } else {
            // The item that fails the test isn't passed on; it ends the stream: with "below 3", 1,
            // 2, 3, 1 gives 1, 2.
            Complete();
        }
    }
    void OnError(std::exception_ptr error) override {
        out->Fail(std::move(error));
        scope->End();
    }
    void OnEnd() override {
        out->Complete();
        scope->End();
    }

private:
    const Function _f;
};

// Lets functions look on before items and endings go further. Empty functions are skipped. If the
// one for items throws, that item stops here.
class Watched final : public Link {
public:
    Watched(SinkPtr out, Function next, Function error, Function end)
        : Link(std::move(out)), _next(std::move(next)), _error(std::move(error)), _end(std::move(end)) {}

protected:
    void OnNext(const void* item) override {
        if (!_next || Try([&] { _next.call(_next.held.get(), item, nullptr); })) out->Next(item);
    }
    void OnError(std::exception_ptr error) override {
        Tell(_error, &error);
        out->Fail(std::move(error));
    }
    void OnEnd() override {
        Tell(_end, nullptr);
        out->Complete();
    }

private:
    void Tell(const Function& f, const void* in) {
        if (!f) return;
        try {
            f.call(f.held.get(), in, nullptr);
        } catch (...) {
            // What a function throws here is only logged, so that the ending itself still reaches
            // out.
            LogAt(scope->place, "at the end of a stream", std::current_exception());
        }
    }

    const Function _next, _error, _end;
};

}  // namespace

RecipePtr Select(RecipePtr source, Function f) {
    return MakeRecipe([source, f](const SinkPtr& out) { Run(source, std::make_shared<Selected>(out, f)); });
}

RecipePtr Where(RecipePtr source, Function f) {
    return Filter(source, [f](const void* item) { return Flag(f, item); });
}

RecipePtr SkipWhile(RecipePtr source, Function f) {
    // Once open, it stays open and f isn't asked again: skipping while below 3 turns 1, 3, 2 into
    // 3, 2.
    return Filter(source, [f, open = false](const void* item) mutable { return open = open || !Flag(f, item); });
}

RecipePtr Skip(RecipePtr source, std::int64_t n) {
    // With n = 2 the first item lowers it to 1 and the second to 0, and both are dropped; from the
    // third on the first test holds and n stays at 0.
    return Filter(source, [n](const void*) mutable { return n <= 0 || n-- <= 0; });
}

RecipePtr DistinctUntilChanged(RecipePtr source, const Kind& kind, Thunk same) {
    // last is the last item that passed, and empty at first, so the first item passes: 1, 1, 2, 1
    // gives 1, 2, 1.
    return Filter(source, [&kind, same, last = Kept()](const void* item) mutable {
        if (last && Same(same, last.get(), item)) return false;
        last = Keep(item, kind);
        return true;
    });
}

RecipePtr Distinct(RecipePtr source, const Kind& kind, Thunk same) {
    // Needs nothing but equality, and pays by comparing with all items that passed. Both the work
    // for an item and the memory grow with the number of different ones. 1, 1, 2, 1 gives 1, 2.
    return Filter(source, [&kind, same, seen = std::vector<Kept>()](const void* item) mutable {
        for (const auto& one : seen) {
            if (Same(same, one.get(), item)) return false;
        }
        seen.push_back(Keep(item, kind));
        return true;
    });
}

RecipePtr Scan(RecipePtr source, Kept seed, Function f) {
    return MakeRecipe([source, seed, f](const SinkPtr& out) { Run(source, std::make_shared<Scanned>(out, seed, nullptr, f)); });
}

RecipePtr ScanFirst(RecipePtr source, const Kind& kind, Function f) {
    return MakeRecipe([source, &kind, f](const SinkPtr& out) { Run(source, std::make_shared<Scanned>(out, nullptr, &kind, f)); });
}

RecipePtr Pairwise(RecipePtr source, const Kind& kind, Function f) {
    return MakeRecipe([source, &kind, f](const SinkPtr& out) { Run(source, std::make_shared<Paired>(out, kind, f)); });
}

RecipePtr First(RecipePtr source, bool orError) {
    return MakeRecipe([source, orError](const SinkPtr& out) { Run(source, std::make_shared<Limited>(out, 1, orError)); });
}

RecipePtr Take(RecipePtr source, std::int64_t n) {
    // No item is wanted, so the source isn't started at all.
    if (n <= 0) return Empty();
    return MakeRecipe([source, n](const SinkPtr& out) { Run(source, std::make_shared<Limited>(out, n, false)); });
}

RecipePtr TakeWhile(RecipePtr source, Function f) {
    return MakeRecipe([source, f](const SinkPtr& out) { Run(source, std::make_shared<WhileTrue>(out, f)); });
}

RecipePtr Last(RecipePtr source, const Kind& kind, bool orError) {
    return MakeRecipe([source, &kind, orError](const SinkPtr& out) { Run(source, std::make_shared<LastOnly>(out, kind, orError)); });
}

RecipePtr StartWith(RecipePtr source, Kept item) {
    return MakeRecipe([source, item](const SinkPtr& out) {
        // Keeps the item alive while handlers run, even if they drop the recipe. The source starts
        // only after they return.
        const Kept held = item;
        out->Next(held.get());
        Run(source, out);
    });
}

RecipePtr Do(RecipePtr source, Function next, Function error, Function end) {
    return MakeRecipe([source, next, error, end](const SinkPtr& out) { Run(source, std::make_shared<Watched>(out, next, error, end)); });
}

RecipePtr DoOnSubscribe(RecipePtr source, Function f) {
    return MakeRecipe([source, f](const SinkPtr& out) {
        // Runs once for each subscription. A throw isn't caught here and the source then isn't
        // started.
        f.call(f.held.get(), nullptr, nullptr);
        Run(source, out);
    });
}

RecipePtr Finally(RecipePtr source, Function f) {
    return MakeRecipe([source, f](const SinkPtr& out) {
        // Registered before the source runs, so that it's there even if that ends at once. It
        // takes a copy of the place and not out, because a scope whose function holds its own sink
        // would keep itself alive.
        out->scope->AtEnd([f, place = out->scope->place] {
            try {
                f.call(f.held.get(), nullptr, nullptr);
            } catch (...) {
                LogAt(place, "at the end of a stream", std::current_exception());
            }
        });
        Run(source, out);
    });
}

RecipePtr OrLog(RecipePtr source, Place place) {
    // Turns a failure into a log entry and a normal completion, so that those below keep the items
    // they got and see no error.
    class Logged final : public Link {
    public:
        Logged(SinkPtr out, Place place) : Link(std::move(out)), _place(place) {}

    protected:
        void OnError(std::exception_ptr error) override {
            LogAt(_place, "failed", error);
            out->Complete();
        }

    private:
        const Place _place;
    };
    return MakeRecipe([source, place](const SinkPtr& out) { Run(source, std::make_shared<Logged>(out, place)); });
}

RecipePtr AsUnit(RecipePtr source) {
    class Bare final : public Link {
    public:
        using Link::Link;

    protected:
        void OnNext(const void*) override { out->Next(&TheUnit); }
    };
    return MakeRecipe([source](const SinkPtr& out) { Run(source, std::make_shared<Bare>(out)); });
}

RecipePtr AsEvents(RecipePtr source) {
    return MakeRecipe([source](const SinkPtr& out) {
        // Marked before the source runs, so that the mark already holds for items sent while it
        // starts.
        out->scope->MarkEvents();
        Run(source, out);
    });
}

}  // namespace Vandrel::Erased
