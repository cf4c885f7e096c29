// Subjects, properties, and one run of a stream for many subscribers.
#include <deque>

#include "running.h"
#include "streams/broker.h"

namespace Vandrel::Erased {

// Serves subjects, replay subjects, properties and shared streams alike: _past fills only when
// items are kept, and value is set only for a property. Handlers may call back into the hub at any
// point, so its methods change their state before they tell anyone.
class Hub final : public std::enable_shared_from_this<Hub> {
public:
    // kept is the number of items for late subscribers: 0 for none, negative for all. A kind is
    // needed unless it's 0, since Next copies items by it.
    Hub(const Kind* kind, std::int64_t kept) : _kind(kind), _keeps(kept) { events = kept == 0; }
    Hub(const Kind& kind, Kept value) : value(std::move(value)), _kind(&kind) { events = true; }
    // What a seat holds may be what keeps the owner of another one.
    ~Hub() {
        // With the count raised, Tidy returns at once should a dying seat lead to it, and _seats
        // isn't changed while it's being cleared.
        ++_delivering;
        _seats.clear();
    }

    // First the past, then the value, then the ending or a seat. The seat comes last, so that
    // Deliver doesn't tell the newcomer something new while it's still catching up.
    void Join(const SinkPtr& sink, bool changesOnly = false) {
        if (events) sink->scope->MarkEvents();
        const auto self = shared_from_this();
        // What arises while the past is being told is part of it.
        for (std::int64_t i = 0; !sink->Over(); ++i) {
            // i numbers the items since the hub began, not the places in _past. With two kept and
            // five sent, _forgotten is 3, so i jumps to 3 and the loop stops at 5. Items dropped
            // meanwhile are skipped the same way.
            i = std::max(i, _forgotten);
            if (i >= _forgotten + std::int64_t(_past.size())) break;
            // A copy, since the handler may send more items and push this one out of _past.
            const Kept item = _past[std::size_t(i - _forgotten)];
            sink->Next(item.get());
        }
        std::uint64_t seen = _version;
        if (value && !changesOnly) {
            // A handler that sets the value while it's being told has no seat yet and wouldn't
            // hear of it. The version shows the change, and the loop tells the newer value.
            do {
                seen = _version;
                const Kept item = value;
                sink->Next(item.get());
            } while (seen != _version && !sink->Over());
        }
        if (sink->Over()) return;
        if (_error) {
            sink->Fail(_error);
        } else if (_ended) {
            sink->Complete();
        } else {
            _seats.push_back(std::make_shared<Seat>(*this, sink, seen));
            sink->scope->Add(*_seats.back());
        }
    }

    void Next(const void* item) {
        if (_ended) return;
        const auto self = shared_from_this();
        if (_keeps != 0) {
            // Stored before delivery: whoever subscribes from a handler isn't among the seats of
            // this delivery and finds the item in _past instead, once.
            _past.push_back(Keep(item, *_kind));
            if (_keeps > 0 && std::int64_t(_past.size()) > _keeps) {
                _past.pop_front();
                ++_forgotten;
            }
        }
        Deliver([&](Seat& seat) { seat.sink->Next(item); });
    }

    void Set(Kept next) {
        const auto self = shared_from_this();
        // The version goes up before anyone is told. If A's handler for version 5 sets again, the
        // inner delivery tells A and B of version 6; back in the outer one, B has seen 6 and is
        // skipped.
        const Kept before = std::exchange(value, std::move(next));  // someone may be reading it
        ++_version;
        Deliver([&](Seat& seat) {
            if (seat.seen == _version) return;  // told by someone who set it meanwhile
            seat.seen = _version;
            const Kept now = value;
            seat.sink->Next(now.get());
        });
    }

    void End(std::exception_ptr error) {
        if (_ended) return;
        const auto self = shared_from_this();
        // Set first, so that a handler which sends or ends again does nothing, and one which
        // subscribes anew gets the ending from Join.
        _ended = true;
        _error = error;
        Deliver([&](Seat& seat) {
            if (error) {
                seat.sink->Fail(error);
            } else {
                seat.sink->Complete();
            }
        });
        for (const auto& seat : _seats) seat->taken = false;
        Tidy();
    }

    bool Watched() const {
        // Seats given up stay in the list during a delivery, so its size says nothing about who
        // listens.
        for (const auto& seat : _seats) {
            if (seat->taken) return true;
        }
        return false;
    }

    void MarkEvents() {
        // Marks the subscribers who are seated already; Join marks those who come later. A second
        // call has nothing to do.
        if (std::exchange(events, true)) return;
        for (const auto& seat : _seats) seat->sink->scope->MarkEvents();
    }

    Kept value;
    bool events;

private:
    class Seat final : public Ending {
    public:
        Seat(Hub& hub, SinkPtr sink, std::uint64_t seen) : sink(std::move(sink)), seen(seen), _hub(hub) {}
        ~Seat() override { Leave(); }
        const SinkPtr sink;
        std::uint64_t seen;
        bool taken = true;

    protected:
        void OnEnd() override {
            taken = false;
            _hub.Tidy();
        }

    private:
        // A plain reference will do: the methods that deliver hold the hub until they return.
        Hub& _hub;
    };

    // In order of subscription, to those who are there now and still are when their turn comes. Seats keep their
    // places meanwhile.
    template <class F>
    void Deliver(F tell) {
        // The count is taken before the first call, so those who subscribe during the delivery
        // aren't told. Access is by index because their seats may make the vector move.
        const std::size_t n = _seats.size();
        ++_delivering;
        for (std::size_t i = 0; i < n; ++i) {
            const auto seat = _seats[i];
            if (seat->taken) tell(*seat);
        }
        --_delivering;
        Tidy();
    }

    void Tidy() {
        // Inside a delivery, removing seats would shift the places Deliver counts by. The
        // outermost Deliver tidies up when it's done.
        if (_delivering > 0) return;
        std::vector<std::shared_ptr<Seat>> gone;  // destroyed last, since that may run functions of the program
        std::size_t left = 0;
        for (auto& seat : _seats) {
            if (seat->taken) {
                // Moves the taken seats forward in their order: of A, x, C, the last swaps with x,
                // and the resize then drops x, which gone still holds.
                std::swap(_seats[left++], seat);
            } else {
                gone.push_back(seat);
            }
        }
        _seats.resize(left);
    }

    const Kind* const _kind;
    const std::int64_t _keeps = 0;
    std::deque<Kept> _past;
    std::int64_t _forgotten = 0;  // how many items came before _past
    std::uint64_t _version = 0;
    std::vector<std::shared_ptr<Seat>> _seats;
    int _delivering = 0;
    bool _ended = false;
    std::exception_ptr _error;
};

HubPtr MakeHub(const Kind* kind, std::int64_t kept) { return std::make_shared<Hub>(kind, kept); }
HubPtr MakeValueHub(const Kind& kind, Kept value) { return std::make_shared<Hub>(kind, std::move(value)); }
RecipePtr HubItems(const HubPtr& hub) {
    return MakeRecipe([hub](const SinkPtr& out) { hub->Join(out); });
}
RecipePtr HubChanges(const HubPtr& hub) {
    return MakeRecipe([hub](const SinkPtr& out) { hub->Join(out, true); });
}
void HubNext(const HubPtr& hub, const void* item) { hub->Next(item); }
void HubError(const HubPtr& hub, std::exception_ptr error) { hub->End(std::move(error)); }
void HubEnd(const HubPtr& hub) { hub->End(nullptr); }
bool HubWatched(const HubPtr& hub) { return hub->Watched(); }
// Refers to the hub's own member, so a later Set changes what it shows. Copy the Kept to hold on
// to a value.
const Kept& HubValue(const HubPtr& hub) { return hub->value; }
void HubSet(const HubPtr& hub, Kept value) { hub->Set(std::move(value)); }

// The run that feeds a hub. It knows its scope only weakly, since the source holds that.
struct Connection {
    std::weak_ptr<Scope> scope;
    int subscribers = 0;

    bool Running() const {
        const auto running = scope.lock();
        return running && !running->Ended();
    }
    void End() {
        if (const auto running = scope.lock()) running->End();
    }
};

// A subscriber's share in the run, which stops with the last one.
class Part final : public Ending {
public:
    static void Take(const std::shared_ptr<Connection>& connection, LifetimeState& subscriber) {
        ++connection->subscribers;
        // The part belongs to itself: OnEnd takes it into a unique_ptr, which deletes it on
        // return, after OnHurry has used it.
        subscriber.Add(*new Part(connection));
    }

protected:
    void OnEnd() override {
        const std::unique_ptr<Part> self(this);
        --_connection->subscribers;
        OnHurry();
    }
    void OnHurry() override {
        // With two subscribers, the first to leave takes the count to 1 and the run goes on; the
        // second takes it to 0 and ends it.
        if (_connection->subscribers == 0) _connection->End();
    }

private:
    explicit Part(std::shared_ptr<Connection> connection) : _connection(std::move(connection)) {}
    const std::shared_ptr<Connection> _connection;
};

struct Shared {
    RecipePtr source;
    HubPtr hub;
    std::shared_ptr<Connection> connection = std::make_shared<Connection>();

    void Connect(const ScopePtr& scope) const {
        class Feed final : public Sink {
        public:
            Feed(ScopePtr scope, HubPtr hub) : Sink(std::move(scope)), _hub(std::move(hub)) {}

        protected:
            void OnNext(const void* item) override { _hub->Next(item); }
            void OnError(std::exception_ptr error) override {
                // The run is ended before the hub tells anyone, so handlers that ask find it no
                // longer running.
                scope->End();
                _hub->End(std::move(error));
            }
            void OnEnd() override {
                scope->End();
                _hub->End(nullptr);
            }

        private:
            const HubPtr _hub;
        };
        // Known before the source starts, since that may send at once and its handlers may already
        // stop the run.
        connection->scope = scope;
        Run(source, std::make_shared<Feed>(scope, hub));
        // Only after starting is it known whether the source sends events; the hub then passes
        // that on to its subscribers.
        if (scope->IsEvents()) hub->MarkEvents();
    }
};

std::shared_ptr<Shared> Share(RecipePtr source, const Kind* kind, std::int64_t kept) {
    const auto shared = std::make_shared<Shared>(Shared{std::move(source), MakeHub(kind, kept)});
    shared->hub->events = false;  // unless the source is
    return shared;
}

RecipePtr SharedItems(std::shared_ptr<Shared> shared) { return HubItems(shared->hub); }

RecipePtr RefCount(std::shared_ptr<Shared> shared) {
    return MakeRecipe([shared](const SinkPtr& out) {
        const auto connection = shared->connection;
        Part::Take(connection, *out->scope);
        // Joins before the source is started, so that the first subscriber also gets what the
        // source sends right away. One whom the hub has just told its ending is over and starts
        // nothing.
        shared->hub->Join(out);
        if (!out->Over() && !connection->Running()) shared->Connect(std::make_shared<Scope>(out->scope->place));
    });
}

Subscription Connect(const std::shared_ptr<Shared>& shared, const std::shared_ptr<LifetimeState>& owner, Place place) {
    if (!owner || owner->Ended()) return {};
    // Connecting again while the run goes on gives a handle to that same run.
    if (shared->connection->Running()) return Subscription(shared->connection->scope);
    const auto scope = std::make_shared<Scope>(place);
    owner->Add(*scope);
    const auto held = shared;  // whoever has it as a member may go meanwhile
    held->Connect(scope);
    return Subscription(scope);
}

}  // namespace Vandrel::Erased

namespace Vandrel {

struct MessageBroker::Inside {
    std::unordered_map<const void*, Erased::HubPtr> hubs;
};

MessageBroker::MessageBroker() : _inside(std::make_shared<Inside>()) {}

const MessageBroker& MessageBroker::Default() {
    // Made at the first call and not destroyed, so that destructors running at program exit can
    // still use it.
    static const MessageBroker& broker = *new MessageBroker();
    return broker;
}

Erased::HubPtr MessageBroker::Find(const void* key) const {
    const auto at = _inside->hubs.find(key);
    return at == _inside->hubs.end() ? nullptr : at->second;
}

Erased::HubPtr MessageBroker::FindOrMake(const void* key) const {
    // The lookup puts in an empty entry for a new key, and the reference lets the next line fill
    // it without searching again.
    auto& hub = _inside->hubs[key];
    if (!hub) hub = Erased::MakeHub(nullptr, 0);
    return hub;
}

}  // namespace Vandrel
