#pragma once

#include "engine/component.h"
#include "streams/observable.h"

namespace Vandrel {

// A state machine described in assets/**.anim (see assets/ANIMATORS.md). In templates:
// `Animator controller=Animators/Popup`. Names of states: "In" or with their layer "Base Layer.In"; both mean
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
    // Motions, lengths and events of the states that this description has too; the machine stays. Empty: its own again.
    void SetOverride(const std::string& path);

    bool HasState(const std::string& state) const;
    bool Is(const std::string& state) const;  // current, whether or not a transition runs
    std::string CurrentState(int layer = 0) const;  // "Base Layer.In"
    float NormalisedTime() const;             // loops + fraction
    bool InTransition() const;

    // One item each, then done; never less: when the state is missing, can't be reached, its trigger hasn't come for
    // 3 s, or the object is inactive or gone, an error is logged and the item comes all the same.
    Observable<Unit> WaitPlayed(const std::string& state, float before = 0) const;  // has been entered, and has ended
    Observable<Unit> WaitPlaying(const std::string& state) const;                   // is current, no transition runs
    Observable<Unit> WaitCurrent(int layer = 0) const;                              // what plays now has ended

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    friend class Animation;
    struct State;
    bool Ready() const;
    void Put(const std::string& name, float value);
    std::unique_ptr<State> _state;
};

// The states that a view waits for, or lets events of a state drive it. The asset checker then finds each template whose
// animator lacks one, never gets there, or shows it for less than 0.15 s or without any motion:
//
//     Ref<Animator> _animator = Field("animator", &_animator);
//     AwaitedStates _awaited{this, &_animator, {"In", "Out"}};
class AwaitedStates {
public:
    AwaitedStates(const Component* view, const Ref<Animator>* animator, std::vector<const char*> states);
    ~AwaitedStates();
    AwaitedStates(const AwaitedStates&) = delete;
    AwaitedStates& operator=(const AwaitedStates&) = delete;

private:
    friend class Animation;
    const Component* _view;
    const Ref<Animator>* _animator;
    std::vector<const char*> _states;
};

// Plays single clips by name, without a state machine: `ClipPlayer clips=Animators/Login`, a description whose states
// are the clips. The last pose of a clip stays until another is played.
class ClipPlayer : public Component {
public:
    ClipPlayer();
    ~ClipPlayer() override;
    // From its start at each subscription; one item at its end, at once if there is no such clip.
    Observable<Unit> Play(const std::string& clip);
    void Stop();
    void SetTime(float normalised);  // of what plays
    bool Has(const std::string& clip) const;
    float Length(const std::string& clip) const;  // seconds; 0 if there is no such clip

    void OnDisabled() override;
    void OnDestroyed() override;

private:
    friend class Animation;
    struct State;
    bool Ready() const;
    std::unique_ptr<State> _state;
};

// Small pictures that fly: `Particles kind=stars`. See assets/ANIMATORS.md for the kinds and how to add one.
class Particles : public Component {
public:
    Particles();
    ~Particles() override;
    void Play();
    void Stop();  // no new ones; those in the air fly on
    bool Alive() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Animation;
    friend class Drawing;
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Vandrel
