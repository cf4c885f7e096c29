/*
 * Once a frame, moves animators, clip players and particles, and answers whoever waits for an
 * animator. Begin hooks Step into the frame; Step goes through the pending waits first, then hands
 * scaled time to the Update of each kind. For an animator that means running its machine, putting
 * the pose on the objects and passing the due events to Fire, which plays a sound, starts
 * particles or runs a named operation.
 */
#include "motion/animation.h"

#include "engine/log.h"
#include "graphics/drawing.h"
#include "streams/scheduler.h"
#include "system/sounds.h"
#include "system/system.h"

namespace Vandrel {

namespace {

// Allocated once and not destroyed at exit, so the list stays usable while other statics go.
std::vector<std::shared_ptr<Animation::Wait>>& Waits() {
    static auto& waits = *new std::vector<std::shared_ptr<Animation::Wait>>;
    return waits;
}

TimeSpan lastStep;

}  // namespace

void Animation::Begin() {
    static bool begun = false;
    if (std::exchange(begun, true)) return;
    // The first step measures its time from here.
    lastStep = Clock::Now();
    SceneInternals::OnFrame(FrameStep::Animators, &Animation::Step);
    Drawing::SetSparks(typeid(Particles), &Animation::Collect);
}

Observable<Unit> Animation::Await(const Animator& animator, Wait::For what, const std::string& state, float before, int layer) {
    Ref<Animator> held(const_cast<Animator*>(&animator));
    return Observable<Unit>::Create([=](const Emitter<Unit>& to) {
        Wait wait{held, what, state, before, layer, to};
        // The animator may be gone when this runs. Otherwise its counts are noted now, so that
        // later updates and controller swaps can be told from earlier ones.
        if (held) wait.since = held->_state->updates, wait.swaps = held->_state->swaps;
        Waits().push_back(std::make_shared<Wait>(std::move(wait)));
    });
}

void Animation::Step() {
    TimeSpan now = Clock::Now();
    float unscaled = std::max(static_cast<float>((now - lastStep).TotalSeconds()), 0.0f);
    float seconds = unscaled * System::TimeScale();
    lastStep = now;

    // Answers may begin new waits, end others and destroy animators.
    const std::vector<std::shared_ptr<Wait>> waits = Waits();
    for (const std::shared_ptr<Wait>& wait : waits) {
        // An ended wait is dropped without asking Over; one neither ended nor over stays for the
        // next frame. Over gets unscaled time, whatever the time scale.
        if (!wait->to.Ended() && !Over(*wait, unscaled)) continue;
        // Taken off the list before the answer, which may itself add waits.
        std::erase(Waits(), wait);
        if (!wait->to.Ended()) wait->to.Answer(Unit());
    }
    SceneInternals::EachLive<Animator>([&](Animator& animator) { Update(animator, seconds); });
    SceneInternals::EachLive<ClipPlayer>([&](ClipPlayer& player) { Update(player, seconds); });
    SceneInternals::EachLive<Particles>([&](Particles& particles) { Update(particles, seconds); });
}

void Animation::Update(Animator& animator, float seconds) {
    Animator::State& s = *animator._state;
    ++s.updates;
    // A resting machine is skipped only once its pose is on the objects; clearing `posed` forces
    // one more pass.
    if (!animator.Ready() || (s.posed && s.machine->Resting())) return;
    std::vector<const AnimatorEvent*> due;
    // A frame of 0.02 s at time scale 0.5 and speed 2 advances the machine by 0.02 s.
    s.machine->Update(seconds * s.speed, due);
    std::vector<AnimatorEvent> events;  // copies: who hears one may swap the controller
    for (const AnimatorEvent* event : due) events.push_back(*event);
    Ref<SceneObject> object = animator.Object();
    if (!std::exchange(s.bound, true)) s.puppet.Bind(object, *s.plan);
    s.posed = true;
    s.puppet.Apply(*s.machine);
    Fire(object, events);
}

void Animation::Fire(const Ref<SceneObject>& object, const std::vector<AnimatorEvent>& events) {
    for (const AnimatorEvent& event : events) {
        // An earlier event of the same frame may have destroyed the object; the remaining ones are
        // then dropped.
        if (!object) return;
        if (event.kind == AnimatorEvent::Kind::Sound) {
            Sounds::PlayEffect(event.name, event.volume);
        } else if (event.kind == AnimatorEvent::Kind::Burst) {
            Ref<SceneObject> at = object->Find(event.name);
            auto* particles = at ? SceneInternals::First<Particles>(*at) : nullptr;
            if (particles) particles->Play();
            else Log(Severity::Error, SceneInternals::PathOf(*object) + ": no particles at '" + event.name + "'");
        } else {
            // The animator's own object first, then whoever is around it: mostly the view.
            SceneObject* at = &*object;
            while (at && !SceneInternals::RunOperation(*at, event.name, event.text)) at = SceneInternals::Parent(*at);
            if (!at)
                Log(Severity::Error,
                    "animation event: nobody offers '" + event.name + "'" + (object ? " at " + SceneInternals::PathOf(*object) : ""));
        }
    }
}

}  // namespace Vandrel
