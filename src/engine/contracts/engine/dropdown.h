#pragma once

#include "engine/control.h"
#include "streams/observable.h"

namespace Vandrel {

// Fields: options, label (a Text that shows the selected one), list (an object, shown while it is open) and row (an
// object in it, copied for each option).
class Dropdown : public Control {
public:
    Dropdown();
    ~Dropdown() override;
    int Selected() const;
    void Select(int index);
    const std::string& SelectedText() const;            // empty: there is nothing to select
    void SetOptions(std::vector<std::string> options);  // what was selected stays so, if it is still there; else the first
    Observable<int> Changed() const;

private:
    void OnCreated() override;
    void OnDisabled() override;
    void PointerClicked(const Pointer& at) override;
    void Open();
    void Close();
    void ShowLabel();
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Vandrel
