#include "engine/log.h"
#include "motion/animation.h"

namespace Vandrel {

namespace {

constexpr float LongestWait = 3;       // seconds at rest without the state coming
constexpr float LongestFrame = 0.1f;   // one after the program stood still counts no more than others
constexpr float Played = 0.95f;        // of a state's length counts as its end
constexpr int MostPostponements = 30;  // frames: a machine that never comes to rest ends them

}  // namespace

// The first look comes after the animator's next update at the earliest: a trigger set just before is in effect then,
// and what the state shows has been seen.
bool Animation::Over(Wait& wait, float seconds) {
    seconds = std::min(seconds, LongestFrame);
    auto told = [&](const char* begin, const std::string& why) {
        return (wait.animator ? SceneInternals::PathOf(*SceneInternals::ObjectOf(*wait.animator)) : "an animator") + begin +
               (wait.state.empty() ? "its current state" : "'" + wait.state + "'") + why;
    };
    auto giveUp = [&](const std::string& why) {
        if (!wait.seen) Log(Severity::Error, told(": nobody can wait for ", ": " + why));
        return true;  // what has been playing and goes away has played
    };
    // The animator's own fault. Like all else that the game asked for and doesn't have, it fails a tour.
    auto lacks = [&](const std::string& why) {
        LogMissing("motion", told(": nobody can wait for ", ": " + why));
        return true;
    };
    if (!wait.animator) return giveUp("the animator is gone");
    const Animator& animator = *wait.animator;
    if (!animator.Object()->ActiveInScene()) return giveUp("the object is inactive");
    if (!animator.Ready()) return giveUp("there is no animator description");
    const Animator::State& s = *animator._state;
    if (s.updates <= wait.since || !animator.Enabled()) {
        wait.waited += seconds;
        return wait.waited > LongestWait && giveUp("the animator is switched off");
    }
    if (wait.swaps != s.swaps) {
        wait.swaps = s.swaps;
        wait.seen = false;
        wait.waited = 0;
    }

    const Machine& machine = *s.machine;
    if (wait.what == Wait::For::Current && wait.state.empty()) {
        // A state that is only passed through isn't the one meant.
        if (wait.layer >= machine.LayerCount()) return lacks(s.controller + ".anim has no such layer");
        if ((machine.WillMove(wait.layer) || machine.At(wait.layer).next >= 0) && ++wait.postponed < MostPostponements) return false;
        wait.state = animator.CurrentState(wait.layer);
    }
    auto [layer, state] = s.plan->Find(wait.state);
    if (state < 0) return lacks(s.controller + ".anim has no such state");
    const Machine::Layer& now = machine.At(layer);
    bool playing = now.state == state && now.next < 0;
    if (!wait.seen && !playing) {
        if (now.next != state && !s.plan->layers[layer].Reaches(now.next >= 0 ? now.next : now.state, state))
            return lacks("no transition of " + s.controller + ".anim leads there from '" + s.plan->layers[layer].states[now.state].name + "'");
        if (machine.NormalisedTime(layer) >= 1) wait.waited += seconds;
        return wait.waited > LongestWait && lacks("what leads there hasn't come for 3 s");
    }
    if (!std::exchange(wait.seen, true) && wait.what == Wait::For::Played)
        if (const char* fault = NothingToSee(s.plan->layers[layer].states[state]))
            LogMissing("motion", told(": it waits for ", ", which " + s.controller + ".anim " + fault));
    if (wait.what == Wait::For::Playing || !playing) return true;
    // Who waits for the end may take the object away: the events come first.
    bool events = wait.before <= 0 && machine.EventsLeft(layer) && machine.NormalisedTime(layer) < 1;
    return machine.NormalisedTime(layer) > Played - wait.before && !events;
}

}  // namespace Vandrel
