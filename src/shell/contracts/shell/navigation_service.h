#pragma once

#include "foundation/type_key.h"
#include "shell/navigator.h"

namespace Vandrel::Shell {

enum class NavigationType { PUSH = 0, OVERLAY = 1, REPLACE = 2, REPLACE_AS_ROOT = 3 };

class ViewNotFoundException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};
class NavigationException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// How every view type of the game is made, and its one live instance.
class NavigationService {
public:
    template <class T>
    static void AddViewProvider(std::function<Ref<T>()> viewProvider, bool instantiate = false) {
        std::function<Ref<UnityView>()> make;
        if (viewProvider) make = [viewProvider]() -> Ref<UnityView> { return viewProvider(); };
        if (Add(TypeKey::Of<T>(), std::move(make)) && instantiate) GetOrCreateInstance<T>();
    }
    // The view of this type, made when there is none; inactive, and without the side effects of its last use.
    template <class T>
    static Ref<T> GetOrCreateInstance() {
        return GetOrCreate(TypeKey::Of<T>()).template As<T>();
    }
    template <class T>
    static bool IsActive() {
        return IsActive(TypeKey::Of<T>());
    }
    template <class T>
    static void RemoveInstance() {
        Remove(TypeKey::Of<T>());
    }
    static void RemoveInactiveInstances();
    static void ShowSpinnerLoadingView();  // over everything else; once, however often it is asked for
    static void HideSpinnerLoadingView();
    static void Remove(TypeKey viewType);

private:
    static bool Add(TypeKey viewType, std::function<Ref<UnityView>()> make);
    static Ref<UnityView> GetOrCreate(TypeKey viewType);
    static bool IsActive(TypeKey viewType);
};

struct NavigateOptions {
    NavigationType type = NavigationType::PUSH;
    std::shared_ptr<ITransition> transition;
    std::shared_ptr<IOverlayTransition> overlayTransition;
    bool destroyOnUnload = false;
    bool useParentNavigator = false;
    bool useOverlay = true;
};

void NavigateView(const Ref<UnityView>& view, TypeKey viewType, const Ref<Navigator>& navigator, const NavigateOptions& options);
void NavigateView(const Ref<UnityView>& view, TypeKey viewType, const NavigateOptions& options);  // on the main navigator

template <class T>
Ref<T> Navigate(const Ref<T>& view, const Ref<Navigator>& navigator, const NavigateOptions& options = {}) {
    NavigateView(view, TypeKey::Of<T>(), navigator, options);
    return view;
}
// On the main navigator.
template <class T>
Ref<T> Navigate(const Ref<T>& view, const NavigateOptions& options = {}) {
    NavigateView(view, TypeKey::Of<T>(), options);
    return view;
}
// There, too, without animation or dimmed background; the view is destroyed when it unloads.
template <class T>
Ref<T> NavigateAsPopup(const Ref<T>& view) {
    return Navigate(view, {.type = NavigationType::OVERLAY, .destroyOnUnload = true, .useOverlay = false});
}

}  // namespace Vandrel::Shell
