#pragma once

#include "engine/control.h"
#include "streams/observable.h"

namespace Vandrel {

// Fields: on, group, mark and offMark (objects that are shown while it is on, or off), animator with the bool
// "selected", sound.
class Toggle : public Control {
public:
    Toggle();
    ~Toggle() override;
    bool On() const;
    void Set(bool on);  // raises Changed when it differs, also the others of its group
    void SetQuietly(bool on);
    Observable<bool> Changed() const;             // later changes only
    Observable<bool> Value() const;               // now, then changes
    const std::string& Sound() const;             // as of a button
    static Observable<Ref<Toggle>> AnyClicked();  // also where it stays as it is
    void SetGroup(const Ref<class ToggleGroup>& group);
    bool Interactable() const;
    void SetInteractable(bool on);

private:
    friend class ToggleGroup;
    void OnCreated() override;
    void OnEnabled() override;
    bool ReactsToTaps() const override;
    void PointerClicked(const Pointer& at) override;
    void ShowMark();
    struct State;
    std::unique_ptr<State> _state;
};

// At most one of its toggles is on. A tap turns the one that is on off again only with mayBeOff=true.
class ToggleGroup : public Component {
public:
    ToggleGroup();
    bool MayBeOff() const { return _mayBeOff; }

private:
    friend class Toggle;
    void Join(const Ref<Toggle>& toggle);
    void Leave(const Ref<Toggle>& toggle);
    void SwitchOffOthers(const Ref<Toggle>& but);
    std::vector<Ref<Toggle>> _members;
    bool _mayBeOff = false;
};

}  // namespace Vandrel
