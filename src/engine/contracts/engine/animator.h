#pragma once

#include "engine/component.h"
#include "streams/observable.h"

namespace Vandrel {

// A state machine described in assets/**.anim. Names of states: "In" or with their layer "Base Layer.In"; both mean
// the same. A trigger stays set until a transition uses it. While its object is inactive an animator takes no
// parameters; becoming active, it starts at the entry state.
class Animator : public Component {
public:
    Animator();
    ~Animator() override;

    void SetTrigger(const std::string& name);
    void ResetTrigger(const std::string& name);
    void SetBool(const std::string& name, bool value);
    bool GetBool(const std::string& name) const;
    void SetInteger(const std::string& name, int value);
    void SetFloat(const std::string& name, float value);
    float GetFloat(const std::string& name) const;
    void Play(const std::string& state, float normalisedTime = 0);
    void SetSpeed(float speed);
    void SetController(const std::string& path);  // another description; starts anew at its entry state

    bool HasState(const std::string& state) const;
    bool Is(const std::string& state) const;      // current, whether or not a transition runs
    std::string CurrentState() const;             // "Base Layer.In"
    float NormalisedTime() const;                 // loops + fraction
    bool InTransition() const;

    // One item each, then done; never less: when the state is missing, can't be reached, its trigger hasn't come for
    // 3 s, or the object is inactive or gone, an error is logged and the item comes all the same.
    Observable<Unit> WaitPlayed(const std::string& state, float before = 0) const;  // has been entered, and has ended
    Observable<Unit> WaitPlaying(const std::string& state) const;                   // is current, no transition runs
    Observable<Unit> WaitCurrent() const;                                           // what plays now has ended

private:
    friend class Animation;
    struct State;
    std::unique_ptr<State> _state;
};

// Plays single clips by name, without a state machine.
class ClipPlayer : public Component {
public:
    ClipPlayer();
    ~ClipPlayer() override;
    Observable<Unit> Play(const std::string& clip);
    void Stop();

private:
    friend class Animation;
    struct State;
    std::unique_ptr<State> _state;
};

class Particles : public Component {
public:
    Particles();
    ~Particles() override;
    void Play();
    void Stop();
    bool Alive() const;

private:
    friend class Animation;
    friend class Drawing;
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Vandrel
