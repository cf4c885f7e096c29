/*
 * Connects the calls that views make on an animator to the machine that plays its states. Nearly
 * everything goes through Ready, which loads the description on demand, merges the replacement's
 * motions into it and builds the machine. Setters and Play only change the machine; the pose
 * reaches the objects in Animation::Update, which looks at `bound` and `posed` to know whether to
 * bind and apply again. Waits are passed on to Animation::Await.
 */
#include "engine/animator.h"

#include "engine/application.h"
#include "engine/log.h"
#include "motion/animation.h"

namespace Vandrel {

namespace {

std::string Where(const Animator& animator) { return SceneInternals::PathOf(*SceneInternals::ObjectOf(animator)); }

}  // namespace

Animator::Animator() : _state(std::make_unique<State>()) {
    Animation::Begin();
    _state->controller = Field("controller", &_state->controller, "");
    _state->speed = Field("speed", &_state->speed, 1.0f);
}
Animator::~Animator() = default;

// The machine, loaded when first asked for: views may speak to an animator before its own turn to be created.
bool Animator::Ready() const {
    State& s = *_state;
    // Covers two cases: a machine that exists gives true, an empty controller gives false without
    // trying to load.
    if (s.machine || s.controller.empty()) return s.machine.has_value();
    std::shared_ptr<const Description> plan = Description::Load(s.controller);
    if (!plan) {
        LogMissing("animator", s.controller);
        // Forgetting the path makes later calls return early, so a missing controller is logged
        // once and not every frame.
        s.controller.clear();
        return false;
    }
    // A replacement that can't be loaded is only logged; the controller then runs with its own
    // motions.
    if (!s.replacement.empty()) {
        if (auto other = Description::Load(s.replacement)) plan = std::make_shared<Description>(plan->With(*other));
        else LogMissing("animator", s.replacement);
    }
    s.plan = plan;
    s.machine.emplace(s.plan);
    return true;
}

void Animator::OnCreated() { (void)Ready(); }
void Animator::OnEnabled() {}

// Switched off by itself it only stands still; with its object it forgets everything.
void Animator::OnDisabled() {
    // Still active in the scene means that only this component was switched off: pose, state and
    // binding are kept.
    if (Object()->ActiveInScene()) return;
    State& s = *_state;
    s.puppet.Release();
    if (s.machine) s.machine->Restart();
    // The next update after switching on binds the puppet again and applies the pose, even if the
    // machine is resting.
    s.bound = s.posed = false;
}
void Animator::OnDestroyed() { _state->puppet.Release(); }

// All parameter kinds end up here as floats: a trigger or a true bool is 1, a reset or false is 0.
// Values for an inactive object are dropped, not kept for later.
void Animator::Put(const std::string& name, float value) {
    if (!Ready()) return;
    State& s = *_state;
    if (!Object()->ActiveInScene()) {
        Log(Severity::Debug, Where(*this) + " is inactive, so its animator doesn't take '" + name + "'");
    } else if (!s.machine->Set(name, value) && s.unknown.insert(name).second) {
        // Inserting into `unknown` succeeds once per name, so a parameter set every frame warns
        // once until SetController clears the set.
        Log(Severity::Warning, Where(*this) + ": animator " + s.controller + " has no parameter '" + name + "'");
    }
}

void Animator::SetTrigger(const std::string& name) { Put(name, 1); }
void Animator::ResetTrigger(const std::string& name) { Put(name, 0); }
void Animator::SetBool(const std::string& name, bool value) { Put(name, value ? 1 : 0); }
void Animator::SetInteger(const std::string& name, int value) { Put(name, static_cast<float>(value)); }
void Animator::SetFloat(const std::string& name, float value) { Put(name, value); }
bool Animator::GetBool(const std::string& name) const { return GetFloat(name) != 0; }
float Animator::GetFloat(const std::string& name) const { return Ready() ? _state->machine->Get(name) : 0; }

void Animator::Play(const std::string& state, float normalisedTime) {
    if (!Ready() || !Object()->ActiveInScene()) return;
    // Find gives the layer along with the index, so the state plays on whichever layer has it; a
    // negative index means there is none.
    auto [layer, index] = _state->plan->Find(state);
    if (index < 0) Log(Severity::Error, Where(*this) + ": animator " + _state->controller + " has no state '" + state + "'");
    else _state->machine->Play(layer, index, normalisedTime);
}

// Time can't run backwards: -1 becomes 0, which holds the machine still.
void Animator::SetSpeed(float speed) { _state->speed = std::max(speed, 0.0f); }

void Animator::SetController(const std::string& path) {
    State& s = *_state;
    s.controller = path;
    // Ready loads only when there is no machine, so the old one has to go before the call below.
    // The replacement stays and is merged into the new controller too.
    s.machine.reset();
    s.plan.reset();
    s.puppet.Release();
    s.bound = s.posed = false;
    s.unknown.clear();
    ++s.swaps;
    (void)Ready();
}

void Animator::SetOverride(const std::string& path) {
    State& s = *_state;
    if (s.replacement == path) return;
    s.replacement = path;
    // Nothing is loaded yet, so Ready will merge the replacement when it first builds the machine.
    if (!s.machine) return;
    // The running machine is set aside so that Ready builds a new plan. It then gets that plan and
    // returns in place of the fresh one, keeping what it was playing.
    std::optional<Machine> before = std::exchange(s.machine, std::nullopt);
    if (!Ready()) return;
    before->SetPlan(s.plan);
    s.machine = std::move(before);
    s.bound = s.posed = false;
}

bool Animator::HasState(const std::string& state) const { return Ready() && _state->plan->Find(state).second >= 0; }

bool Animator::Is(const std::string& state) const {
    if (!Ready()) return false;
    auto [layer, index] = _state->plan->Find(state);
    return index >= 0 && _state->machine->At(layer).state == index;
}

// Layer and state joined by a dot: layer "Body" in state "Idle" gives "Body.Idle". Empty when
// there is no machine or no such layer.
std::string Animator::CurrentState(int layer) const {
    if (!Ready() || layer < 0 || layer >= _state->machine->LayerCount()) return "";
    const AnimatorLayer& one = _state->plan->layers[std::size_t(layer)];
    return one.name + "." + one.states[_state->machine->At(layer).state].name;
}
// Without a machine the answer is 1, as for a state that has run to its end.
float Animator::NormalisedTime() const { return Ready() ? _state->machine->NormalisedTime(0) : 1; }
bool Animator::InTransition() const { return Ready() && _state->machine->At(0).next >= 0; }

Observable<Unit> Animator::WaitPlayed(const std::string& state, float before) const {
    return Animation::Await(*this, Animation::Wait::For::Played, state, before);
}
Observable<Unit> Animator::WaitPlaying(const std::string& state) const { return Animation::Await(*this, Animation::Wait::For::Playing, state, 0); }
Observable<Unit> Animator::WaitCurrent(int layer) const { return Animation::Await(*this, Animation::Wait::For::Current, "", 0, layer); }

}  // namespace Vandrel
