#pragma once

#include "engine/object.h"
#include "streams/observable.h"

namespace Vandrel {

// Fixed places of a rectangle in its parent. Of offsets that aren't named the old value stays.
class GameObjectExtensions {
public:
    static void Stretch(const Ref<SceneObject>& object);
    static void StretchBottom(const Ref<SceneObject>& object);
    static void StretchMiddle(const Ref<SceneObject>& object, float posY);
    static void StretchTop(const Ref<SceneObject>& object, float height);
    static void TopCenter(const Ref<SceneObject>& object);
    static void MiddleRight(const Ref<SceneObject>& object);
    static void MiddleLeft(const Ref<SceneObject>& object);
    static void ScaleOne(const Ref<SceneObject>& object) { object->SetScale({1, 1}); }
    static void CopyRectTransform(const Ref<SceneObject>& from, const Ref<SceneObject>& toOverride);
};

Area WorldArea(const Ref<SceneObject>& object);  // the upright rectangle around it, in world units

// While the object is active the back key runs the function, unless something that appeared later takes the press.
void SubscribeToNativeBack(const Ref<SceneObject>& self, std::function<void()> callback);

// Each time the program comes back from a pause.
Observable<Unit> OnApplicationResumedObservable();

}  // namespace Vandrel
