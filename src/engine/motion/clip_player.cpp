/*
 * Plays single clips of a description on request and answers the caller when the clip is over.
 * Clips turns the description into one layer without transitions, with an empty state at index 0
 * that serves as rest. Play starts a state and adds the caller to `waiting`; Animation::Update
 * advances the machine and answers that list at the end of the clip, and OnDisabled answers it
 * early.
 */
#include "engine/log.h"
#include "motion/animation.h"

namespace Vandrel {

namespace {

// The states of a description without their machine, behind one that does nothing.
std::shared_ptr<const Description> Clips(const std::string& path) {
    std::shared_ptr<const Description> from = Description::Load(path);
    if (!from) return nullptr;
    // A copy, because the loaded description is shared and const, and animators may be using it.
    auto clips = std::make_shared<Description>(*from);
    clips->parameters.clear();
    clips->layers.resize(1);
    AnimatorLayer& layer = clips->layers[0];
    layer.fromAny.clear();
    // With no exits left a clip can't lead into another; only Play, Stop or SetTime changes the
    // state.
    for (AnimatorState& state : layer.states) state.exits.clear();
    // Moves each clip up by one: the first is found at 1, and 0 is left for rest.
    layer.states.insert(layer.states.begin(), AnimatorState());
    return clips;
}

}  // namespace

ClipPlayer::ClipPlayer() : _state(std::make_unique<State>()) {
    Animation::Begin();
    _state->clips = Field("clips", &_state->clips);
}
ClipPlayer::~ClipPlayer() = default;

bool ClipPlayer::Ready() const {
    State& s = *_state;
    if (s.machine || s.clips.empty()) return s.machine.has_value();
    if (auto plan = Clips(s.clips)) s.machine.emplace(plan);
    else LogMissing("animator", std::exchange(s.clips, ""));
    return s.machine.has_value();
}

Observable<Unit> ClipPlayer::Play(const std::string& clip) {
    return Observable<Unit>::Create([self = Ref<ClipPlayer>(this), clip](const Emitter<Unit>& to) {
        // A clip that can't play is answered at once, so the caller isn't left waiting. Has also
        // calls Ready, which the use of the machine below depends on.
        if (!self || !self->Has(clip) || !self->ActiveAndEnabled()) return to.Answer(Unit());
        State& s = *self->_state;
        s.machine->Play(0, s.machine->Plan().layers[0].Find(clip), 0);
        s.waiting.push_back(to);  // of several plays the last one counts, for all who wait
    });
}

void ClipPlayer::Stop() {
    if (!Ready()) return;
    _state->machine->Play(0, 0, 0);
}

void ClipPlayer::SetTime(float normalised) {
    // Jumps within the current state, which may be the resting one.
    if (Ready()) _state->machine->Play(0, _state->machine->At(0).state, normalised);
}

// Above 0 rules out both a clip not found and the resting state.
bool ClipPlayer::Has(const std::string& clip) const { return !clip.empty() && Ready() && _state->machine->Plan().layers[0].Find(clip) > 0; }
float ClipPlayer::Length(const std::string& clip) const {
    if (!Has(clip)) return 0;
    const AnimatorLayer& layer = _state->machine->Plan().layers[0];
    return layer.states[layer.Find(clip)].length;
}

// Nobody waits for a clip that can't go on.
void ClipPlayer::OnDisabled() {
    State& s = *_state;
    if (!Object()->ActiveInScene()) {
        s.puppet.Release();
        if (s.machine) s.machine->Restart();
        s.bound = false;
    }
    // The list is emptied before anybody is answered, so an answer that plays again adds to a new
    // list.
    for (const Emitter<Unit>& to : std::exchange(s.waiting, {})) to.Answer(Unit());
}
void ClipPlayer::OnDestroyed() { _state->puppet.Release(); }

void Animation::Update(ClipPlayer& player, float seconds) {
    ClipPlayer::State& s = *player._state;
    // A resting machine still gets one pass while unbound, to put its pose on the objects.
    if (!player.Ready() || (s.bound && s.machine->Resting())) return;
    std::vector<const AnimatorEvent*> due;
    s.machine->Update(seconds, due);
    std::vector<AnimatorEvent> events;
    for (const AnimatorEvent* event : due) events.push_back(*event);
    if (!std::exchange(s.bound, true)) s.puppet.Bind(player.Object(), s.machine->Plan());
    s.puppet.Apply(*s.machine);
    Fire(player.Object(), events);
    // Looked at after the events, since one of them may have started another clip; those who wait
    // then stay for that one.
    if (s.machine->NormalisedTime(0) < 1 || s.machine->At(0).fresh) return;
    for (const Emitter<Unit>& to : std::exchange(s.waiting, {})) to.Answer(Unit());
}

}  // namespace Vandrel
