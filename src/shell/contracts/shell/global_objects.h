#pragma once

#include "shell/canvases.h"
#include "shell/navigator.h"

namespace Vandrel::Shell {

// A notification without arguments; listeners may come and go while it is raised.
class EngineEvent {
public:
    void Invoke() { _raised.OnNext(Unit()); }
    Observable<Unit> Raised() const { return _raised.AsObservable(); }

private:
    Subject<Unit> _raised;
};

// The objects of the entry scene, and the three notifications by which counters refresh themselves.
class UnityGlobalObjectsProvider {
public:
    static void SetMainNavigator(const Ref<Navigator>& navigator);
    static Ref<Navigator> GetMainNavigator();
    static void SetCanvas(const Ref<SceneObject>& canvas);
    static Ref<SceneObject> GetCanvas();

    static EngineEvent& OnCoinsChanged();
    static EngineEvent& OnLivesChanged();
    static EngineEvent& OnAccountChanged();
};

}  // namespace Vandrel::Shell
