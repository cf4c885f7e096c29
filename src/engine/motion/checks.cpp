/*
 * Checks animation files and the components that use them, and registers the motion classes.
 * AddChecks sets up three stages: each .anim file by itself, each component with its objects and
 * awaited states, and finally the operations that no object around an animator offered. That last
 * stage relies on the lists in Operations, filled by the component stage. Views take part through
 * AwaitedStates, which enter themselves in a shared list for as long as they live.
 */
#include "engine/backdrop.h"
#include "engine/check.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "engine/sound.h"
#include "motion/animation.h"
#include "motion/particle_kind.h"
#include "scene/inside.h"

namespace Vandrel {

namespace {

constexpr float ShortestSeen = 0.15f;  // seconds: less is over before anybody has looked

std::vector<const AwaitedStates*>& AllAwaited() {
    static auto& all = *new std::vector<const AwaitedStates*>;
    return all;
}

struct Event {
    std::string name, file;
    int line;
};
// Operations that no object around the animator offers may be there once its template is part of another one.
struct Operations {
    // Names from every component checked, wherever it sits; `unknown` holds the events to compare
    // with them at the end.
    std::set<std::string> offered;
    std::vector<Event> unknown;
    static Operations& All() {
        static Operations& all = *new Operations;
        return all;
    }
};

// Climbs from the object through its parents, the same way Fire looks for an operation when the
// event is due.
bool Offered(const SceneObject* object, const std::string& operation) {
    for (; object; object = SceneInternals::Parent(*object))
        for (const Component* c : SceneInternals::Components(*object))
            if (SceneInternals::In(*c).operations.contains(operation)) return true;
    return false;
}

}  // namespace

AwaitedStates::AwaitedStates(const Component* view, const Ref<Animator>* animator, std::vector<const char*> states)
    : _view(view), _animator(animator), _states(std::move(states)) {
    AllAwaited().push_back(this);
}
AwaitedStates::~AwaitedStates() {
    auto& all = AllAwaited();
    // Searched from the back, where the latest entries are. The last entry then fills the gap, so
    // the list keeps no order.
    auto at = std::find(all.rbegin(), all.rend(), this);
    *at = all.back();
    all.pop_back();
}

// Length is tested before motion: 0.1 s is refused even if something moves, while 0.15 s passes if
// at least one track moves.
const char* Animation::NothingToSee(const AnimatorState& state) {
    if (state.length < ShortestSeen) return "shows for less than 0.15 s";
    const bool moves = std::any_of(state.tracks.begin(), state.tracks.end(), [](const Track& track) { return track.Moves(); });
    return moves ? nullptr : "shows without any motion";
}

void Animation::Check(const Animator& animator, const Wrong& wrong) {
    const std::string& controller = animator._state->controller;
    if (controller.empty()) return;  // the code gives it one
    std::shared_ptr<const Description> plan = Description::Load(controller);
    if (!plan) return wrong("there is no animator '" + controller + "'");
    const SceneObject& object = *SceneInternals::ObjectOf(animator);
    // Paths are looked up from the animator's object, so a renamed or moved child shows up here.
    // An empty path is not looked up.
    for (const std::string& path : plan->objects)
        if (!path.empty() && !object.Find(path)) wrong(controller + ".anim moves '" + path + "', which isn't there");
    for (const AnimatorLayer& layer : plan->layers)
        for (const AnimatorState& state : layer.states)
            for (const AnimatorEvent& event : state.events) {
                if (event.kind == AnimatorEvent::Kind::Burst) {
                    Ref<SceneObject> at = object.Find(event.name);
                    if (!at || !SceneInternals::First<Particles>(*at)) wrong("there are no particles at '" + event.name + "'");
                } else if (event.kind == AnimatorEvent::Kind::Operation && !Offered(&object, event.name)) {
                    // Not yet an error: a template checked alone may get the operation from the
                    // one it is placed in. The verdict waits for the final stage.
                    Operations::All().unknown.push_back({event.name, controller + ".anim", event.line});
                }
            }
}

void Animation::Check(const AwaitedStates& awaited, const Wrong& wrong) {
    const Ref<Animator>& animator = *awaited._animator;
    // No animator or no controller yet means there is nothing to compare with. A controller that
    // doesn't load is skipped below as well, since the animator's own check reports it.
    if (!animator || animator->_state->controller.empty()) return;
    std::shared_ptr<const Description> plan = Description::Load(animator->_state->controller);
    if (!plan) return;
    for (const char* name : awaited._states) {
        std::string what = "it waits for '" + std::string(name) + "', which " + plan->path + ".anim ";
        auto [layer, index] = plan->Find(name);
        if (index < 0) {
            wrong(what + "doesn't have");
            continue;
        }
        const AnimatorState& state = plan->layers[layer].states[index];
        // State 0 counts as reached from the start; any other needs a way from it through the
        // layer's transitions. The report doesn't end the check, so one state can be named both
        // for this and for showing nothing.
        if (index != 0 && !plan->layers[layer].Reaches(0, index)) wrong(what + "never reaches");
        if (const char* fault = NothingToSee(state)) wrong(what + fault);
    }
}

void Animation::AddChecks() {
    AssetChecks::OfFiles(".anim", [](const std::string& file, const std::string& text, const auto& wrong) {
        std::vector<Fault> faults;
        // Load takes paths without the ending, so its five characters are cut: "ui/door.anim" is
        // read as "ui/door".
        Description plan =
            Description::Read(file.substr(0, file.size() - 5), text, faults, [](const std::string& other) { return Description::Load(other).get(); });
        for (const Fault& fault : faults) wrong(fault.line, fault.text);
        for (const AnimatorLayer& layer : plan.layers)
            for (const AnimatorState& state : layer.states)
                for (const AnimatorEvent& event : state.events)
                    if (event.kind == AnimatorEvent::Kind::Sound && state.line > 0 && !Resources::HasClip(event.name))
                        wrong(event.line, "there is no clip '" + event.name + "'");
    });
    AssetChecks::OfComponents([](Component& component, const Wrong& wrong) {
        // Gathered from each component, not just those near an animator, as any of them could end
        // up around one.
        for (const auto& [name, run] : SceneInternals::In(component).operations) Operations::All().offered.insert(name);
        if (auto* animator = dynamic_cast<Animator*>(&component)) Check(*animator, wrong);
        // The awaited states belong to a view, so they are checked along with the component that
        // holds them.
        for (const AwaitedStates* awaited : AllAwaited())
            if (awaited->_view == &component) Check(*awaited, wrong);
    });
    AssetChecks::OfAll([](const std::function<void(const std::string&, int, const std::string&)>& wrong) {
        // Needs the offered names of all components, so it has to come after them. The exchange
        // empties the list, and another run doesn't report the same events again.
        for (const Event& event : std::exchange(Operations::All().unknown, {}))
            if (!Operations::All().offered.contains(event.name))
                wrong(event.file, event.line, "no component offers an operation '" + event.name + "'");
    });
}

void RegisterMotionClasses() {
    Classes::Component<Animator>("Animator");
    Classes::Component<Backdrop>("Backdrop");
    Classes::Component<ClipPlayer>("ClipPlayer");
    Classes::Component<Particles>("Particles");
    Classes::Component<SoundSource>("SoundSource");
    Classes::DataAsset<ParticleKind>("ParticleKind");
    Animation::AddChecks();
}

}  // namespace Vandrel
