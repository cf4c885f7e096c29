/*
 * Advances every layer of a description through its states and gathers the events that come due.
 * Update moves each layer's time by Run, then either goes on with a running mix or asks Due for a
 * transition to take. Parameters are shared by all layers, so triggers that were used are cleared
 * only when the last layer is done. Set, Play and Restart change what the next Update finds, and
 * Resting tells whether that update could be left out.
 */
#include "motion/machine.h"

namespace Vandrel {

// The description must not be null: Restart reads it at once.
Machine::Machine(std::shared_ptr<const Description> description) : _plan(std::move(description)) { Restart(); }

void Machine::Restart() {
    _values.clear();
    for (const Parameter& parameter : _plan->parameters) _values.push_back(parameter.byDefault);
    // A default Layer stands at state 0 and is fresh, so each layer needs at least one state.
    _layers.assign(_plan->layers.size(), {});
    _changed = true;
}

bool Machine::Set(const std::string& name, float value) {
    int parameter = _plan->FindParameter(name);
    if (parameter < 0) return false;
    // Only a different value counts as a change, and `|=` keeps one noted earlier.
    _changed |= _values[parameter] != value;
    _values[parameter] = value;
    return true;
}

float Machine::Get(const std::string& name) const {
    int parameter = _plan->FindParameter(name);
    return parameter < 0 ? 0 : _values[parameter];
}

void Machine::Play(int layer, int state, float normalisedTime) {
    Layer& at = _layers[layer];
    // Also drops a mix that was running, and makes the state fresh, so the next Update spends no
    // time on it.
    at = {};
    at.state = state;
    at.time = std::max(normalisedTime, 0.0f) * StateOf(layer, state).length;
    // Events before the starting point are skipped, one exactly on it still fires. With length 2
    // and normalisedTime 0.5 the time is 1: an event at 0.5 is passed over, one at 1 comes with
    // the next Update.
    const auto& events = StateOf(layer, state).events;
    while (at.fired < events.size() && events[at.fired].at < at.time) ++at.fired;
    _changed = true;
}

float Machine::NormalisedTime(int layer) const {
    const Layer& at = _layers[layer];
    const AnimatorState& state = StateOf(layer, at.state);
    // Without a length there is nothing to divide by, so the state counts as played.
    if (state.length <= 0) return 1;
    float rounds = static_cast<float>(at.time / state.length);
    return state.loop ? rounds : std::min(rounds, 1.0f);
}

bool Machine::EventsLeft(int layer) const {
    const Layer& at = _layers[layer];
    return at.fired < StateOf(layer, at.state).events.size();
}

// Triggers and bools are numbers too: anything but 0 is set. Equal and Unequal compare exactly,
// without tolerance.
bool Machine::Holds(const Condition& condition) const {
    float value = _values[condition.parameter];
    switch (condition.test) {
        case Condition::Test::Set: return value != 0;
        case Condition::Test::Unset: return value == 0;
        case Condition::Test::Equal: return value == condition.value;
        case Condition::Test::Unequal: return value != condition.value;
        case Condition::Test::Above: return value > condition.value;
        case Condition::Test::Below: return value < condition.value;
        case Condition::Test::AtLeast: return value >= condition.value;
        case Condition::Test::AtMost: return value <= condition.value;
    }
    return false;
}

// The first transition that fits wins, those from any state before the state's own exits. One
// without conditions depends on time alone, and the default `after` of -1 lets any time pass. In a
// loop, time goes on counting through the rounds, so afterEnd is met once the first round is over
// and stays so.
const Transition* Machine::Due(int layer) const {
    const Layer& at = _layers[layer];
    const AnimatorLayer& plan = _plan->layers[layer];
    const AnimatorState& state = plan.states[at.state];
    auto due = [&](const Transition& way) {
        if (way.afterEnd && at.time < state.length) return false;
        if (at.time < way.after) return false;
        return std::all_of(way.conditions.begin(), way.conditions.end(), [&](auto& c) { return Holds(c); });
    };
    auto triggered = [&](const Transition& way) {
        return std::any_of(way.conditions.begin(), way.conditions.end(),
                           [&](const Condition& c) { return _plan->parameters[c.parameter].kind == Parameter::Kind::Trigger; });
    };
    // A bool that stays set would otherwise restart its own target in every update; a trigger is
    // cleared once used.
    for (const Transition& way : plan.fromAny)  // a state is begun again only by a trigger
        if ((way.to != at.state || triggered(way)) && due(way)) return &way;
    for (const Transition& way : state.exits)
        if (due(way)) return &way;
    return nullptr;
}

bool Machine::WillMove(int layer) const { return _layers[layer].next < 0 && Due(layer); }

bool Machine::Resting() const {
    // A changed parameter may make a transition due, so one more update is needed.
    if (_changed) return false;
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        const Layer& at = _layers[i];
        const AnimatorState& state = StateOf(static_cast<int>(i), at.state);
        if (at.fresh || at.next >= 0 || state.loop || at.time < state.length || Due(static_cast<int>(i))) return false;
        // A transition still waiting for its time could come due without any new parameter.
        for (const Transition& way : state.exits)
            if (at.time < way.after) return false;
        for (const Transition& way : _plan->layers[i].fromAny)
            if (at.time < way.after) return false;
    }
    return true;
}

// However long the step, an event fires once in it; in a loop that was run through several times too.
void Machine::Run(const AnimatorState& state, double& time, std::size_t& fired, float seconds, std::vector<const AnimatorEvent*>& due) const {
    const auto& events = state.events;
    // Rounds finished before this step; the difference afterwards says how often the end was
    // crossed. A looping state must have a length above 0.
    double round = state.loop ? std::floor(time / state.length) : 0;
    time += seconds;
    double rounds = state.loop ? std::floor(time / state.length) - round : 0;
    double at = state.loop ? std::fmod(time, state.length) : time;
    // The rest of the old round comes first, then the start of the new one. With length 1, events
    // at 0.2 and 0.9, and a step from 0.8 to 1.3, the one at 0.9 fires and then the one at 0.2.
    // After more than one round, every event has had its turn.
    if (rounds > 0) {
        for (std::size_t i = fired; i < events.size(); ++i) due.push_back(&events[i]);
        for (std::size_t i = 0; i < fired; ++i)
            if (rounds > 1 || events[i].at <= at) due.push_back(&events[i]);
        for (fired = 0; fired < events.size() && events[fired].at <= at;) ++fired;
        return;
    }
    for (; fired < events.size() && events[fired].at <= at; ++fired) due.push_back(&events[fired]);
}

// To be called before the layer is overwritten, as it needs the count of events already fired.
void Machine::Leave(const AnimatorState& state, std::size_t fired, std::vector<const AnimatorEvent*>& due) const {
    for (; fired < state.events.size(); ++fired)
        if (state.events[fired].always) due.push_back(&state.events[fired]);
}

// What makes a state begin often takes long itself (a popup is built, a picture loaded). That frame's time isn't taken
// off the motion: nobody has seen it yet.
static constexpr float LongestFirstStep = 0.05f;

void Machine::Update(float wholeFrame, std::vector<const AnimatorEvent*>& due) {
    std::set<int> used;
    _changed = false;
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        int layer = static_cast<int>(i);
        Layer& at = _layers[i];
        const AnimatorState& state = StateOf(layer, at.state);
        // The cap holds for the first step that takes time, after which young is cleared. A frame
        // of 0.4 seconds then moves the state by 0.05.
        const float seconds = at.young ? std::min(wholeFrame, LongestFirstStep) : wholeFrame;
        if (at.fresh) {
            // A step of 0 fires the events at the very start. No transition is looked for in this
            // update, so the first pose gets its turn.
            Run(state, at.time, at.fired, 0, due);
            at.fresh = false;
            continue;
        }
        at.young = false;
        Run(state, at.time, at.fired, seconds, due);
        if (at.next >= 0) {
            const AnimatorState& next = StateOf(layer, at.next);
            // While two states mix, both run and both fire their events; no other transition is
            // looked for until the mix is over.
            Run(next, at.nextTime, at.nextFired, seconds, due);
            at.mixed += seconds;
            if (at.mixed < at.over) continue;
            Leave(state, at.fired, due);
            Layer reached;
            reached.state = at.next;
            reached.time = at.nextTime;
            reached.fired = at.nextFired;
            // The state has been moving all through the mix, so it goes on from its time with no
            // first step to spare.
            reached.fresh = reached.young = false;
            at = reached;
            continue;
        }
        const Transition* way = Due(layer);
        if (!way) continue;
        // Only the triggers of the transition taken are used up; others stay set until something
        // takes them.
        for (const Condition& condition : way->conditions)
            if (_plan->parameters[condition.parameter].kind == Parameter::Kind::Trigger) used.insert(condition.parameter);
        if (way->over > 0) {
            at.next = way->to;
            at.over = way->over;
            at.nextTime = at.mixed = 0;
            at.nextFired = 0;
            // Fires what lies at time 0 now, since the next update starts with a step that takes
            // time.
            Run(StateOf(layer, at.next), at.nextTime, at.nextFired, 0, due);
            continue;
        }
        Leave(state, at.fired, due);
        at = {};
        at.state = way->to;
        // The first pose is dealt with by the Run below, so the next update may move on; young
        // stays true and caps that step.
        at.fresh = false;
        Run(StateOf(layer, at.state), at.time, at.fired, 0, due);
    }
    for (int parameter : used) _values[parameter] = 0;  // after all layers have seen it
    // Clearing a trigger is itself a change of parameters, which keeps Resting false until another
    // update has run.
    _changed = !used.empty();
}

}  // namespace Vandrel
