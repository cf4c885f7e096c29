#pragma once

#include "engine/object.h"
#include "streams/observable.h"

namespace Vandrel::Board {

// A ladder behind which what climbs it can be brought to the front.
class LadderView final : public Component {
public:
    const std::string& Id() const { return _id; }
    Observable<Unit> Focus(const Ref<SceneObject>& container);
    Observable<Unit> Unfocus(const Ref<SceneObject>& container);
    float SetAlpha(const Ref<SceneObject>& container, float alpha);
    void ShowMask();
    void HideMask();

private:
    std::string _id = Field("id", &_id);
    int _prevSiblingIndex = 0;
    Ref<SceneObject> _originalParent;
    Vec2 _startedPosition;
};

}  // namespace Vandrel::Board
