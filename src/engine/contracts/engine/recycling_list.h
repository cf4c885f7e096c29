#pragma once

#include "engine/component.h"

namespace Vandrel {

// A scroll view that has only as many cells as can be seen, and fills them anew as they come back in.
// Fields: scroll (a ScrollView; its own object's by default), example (an object in the content) or cell (a template),
// columns, spacing, padding (left, bottom, right, top).
class RecyclingList : public Component {
public:
    RecyclingList();
    ~RecyclingList() override;
    void Show(int count, std::function<void(int index, Ref<SceneObject> cell)> fill);  // from the first cell
    void Refresh();

private:
    void OnCreated() override;
    void OnRectChanged() override;
    Ref<SceneObject> NewCell();
    void Place();
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Vandrel
