#pragma once

#include "engine/animator.h"
#include "motion/puppet.h"

namespace Vandrel {

struct Animator::State {
    std::string controller, replacement;
    std::shared_ptr<const Description> plan;  // with the replacement's motions
    std::optional<Machine> machine;
    Puppet puppet;
    float speed = 1;
    bool bound = false;
    bool posed = false;             // what the machine says now is on the objects
    std::uint64_t updates = 0;      // frames it has lived through
    int swaps = 0;                  // controllers it has had
    std::set<std::string> unknown;  // parameters complained about
};

struct ClipPlayer::State {
    std::string clips;
    std::optional<Machine> machine;  // its first state does nothing
    Puppet puppet;
    bool bound = false;
    std::vector<Emitter<Unit>> waiting;
};

// Steps everything that moves, once a frame.
class Animation {
public:
    static void Begin();  // from the first animator on
    static void Step();
    static void Collect(const Particles& particles, std::vector<struct Spark>& sparks);  // what there is to draw

    // Whether the wait is over. `seconds`: since the last look.
    struct Wait {
        enum class For { Played, Playing, Current };
        Ref<Animator> animator;
        For what = For::Played;
        std::string state;
        float before = 0;
        int layer = 0;  // whose current state
        Emitter<Unit> to;

        std::uint64_t since = 0;  // updates of the animator when it began
        int swaps = 0, postponed = 0;
        bool seen = false;
        float waited = 0;
    };
    static void AddChecks();  // of animators and of the states that views wait for

    static Observable<Unit> Await(const Animator& animator, Wait::For what, const std::string& state, float before, int layer = 0);

private:
    using Wrong = std::function<void(const std::string&)>;
    static void Check(const Animator& animator, const Wrong& wrong);
    static void Check(const AwaitedStates& awaited, const Wrong& wrong);
    static const char* NothingToSee(const AnimatorState& state);  // why nobody should wait for its end; null: no reason
    static bool Over(Wait& wait, float seconds);
    static void Update(Animator& animator, float seconds);
    static void Update(ClipPlayer& player, float seconds);
    static void Update(Particles& particles, float seconds);
    static void Fire(const Ref<SceneObject>& object, const std::vector<AnimatorEvent>& events);
};

}  // namespace Vandrel
