/*
 * Keeps one view per type, makes it with its registered provider when it is first asked for, and
 * puts it on a navigator's stack. GetOrCreate hands out the view, and NavigateView then pushes it
 * or swaps it in as the options say. A view stays in the map after it has left, ready to be shown
 * again, unless destroyOnUnload or one of the Remove methods drops it. The loading spinner is such
 * a view, shown as a popup.
 */
#include "shell/navigation_service.h"
#include "shell/waiting.h"

#include "engine/log.h"
#include "foundation/type_key.h"
#include "navigation/spinner.h"
#include "shell/global_objects.h"
#include "shell/transitions.h"

namespace Vandrel::Shell {
namespace {

// Both maps go by the id of the TypeKey. A slot in views can be empty, since a lookup with []
// makes one, so readers check the Ref as well as the iterator.
struct Kept {
    std::map<const void*, Ref<UnityView>> views;
    std::map<const void*, std::function<Ref<UnityView>()>> providers;
};
Kept& The() {
    static Kept kept;
    return kept;
}

// A ViewTransitionConfig on the view's object goes before the default, even if the transition it
// gives is null.
std::shared_ptr<ITransition> Configured(const Ref<UnityView>& view, std::shared_ptr<ITransition> (*byDefault)()) {
    const Ref<ViewTransitionConfig> config = view->Object()->Get<ViewTransitionConfig>();
    return config ? config->GetTransition() : byDefault();
}
std::shared_ptr<ITransition> GetScreenTransition(const Ref<UnityView>& view) {
    return Configured(view, []() -> std::shared_ptr<ITransition> { return std::make_shared<TransitionAppear>(); });
}
std::shared_ptr<ITransition> GetOverlayTransition(const Ref<UnityView>& view) {
    return Configured(view, []() -> std::shared_ptr<ITransition> { return std::make_shared<TransitionAlpha>(0.01f); });
}
// Null is a valid result: Navigator::PushOverlayView then takes the view's own transition or its
// default. Without useOverlay, options.transition plays no part.
std::shared_ptr<IOverlayTransition> GetOverlay(const Ref<UnityView>& view, const NavigateOptions& options) {
    if (!options.useOverlay) return std::make_shared<EmptyOverlayTransition>();
    const std::shared_ptr<ITransition> transition = options.transition ? options.transition : GetOverlayTransition(view);
    return transition ? std::make_shared<OverlayTransitionAdapter>(transition) : nullptr;
}

}  // namespace

// The first provider of a type stays. A second Add for it changes nothing and returns false.
bool NavigationService::Add(TypeKey viewType, std::function<Ref<UnityView>()> make) {
    if (!make) throw std::invalid_argument("Cannot add a null view provider to the screen provider");
    return The().providers.emplace(viewType.Id(), std::move(make)).second;
}

// A view on a navigator's stack stays as it is: hiding it would leave something invisible there that takes every tap.
// One that is leaving has left first, so that it can be shown anew.
Ref<UnityView> NavigationService::GetOrCreate(TypeKey viewType) {
    if (const Ref<UnityView> last = The().views[viewType.Id()]) last->EndLeaving();
    // Looked up anew, because ending the exit can unload the view, and with destroyOnUnload that
    // takes it out of the map.
    Ref<UnityView> view = The().views[viewType.Id()];
    if (!view) {
        const auto provider = The().providers.find(viewType.Id());
        if (provider == The().providers.end())
            throw ViewNotFoundException("Cannot find provider for view with id " + viewType.FullName() + " in screen provider");
        view = provider->second();
        The().views[viewType.Id()] = view;
    }
    if (!view->HasNavigator()) {
        view->ClearAllLifecycleSideEffect();
        view->Object()->SetActive(false);
    }
    return view;
}

bool NavigationService::IsActive(TypeKey viewType) {
    const auto found = The().views.find(viewType.Id());
    return found != The().views.end() && found->second && found->second->Object()->ActiveInScene();
}

void NavigationService::Remove(TypeKey viewType) {
    const auto found = The().views.find(viewType.Id());
    if (found == The().views.end()) return;
    // The Ref is copied and the slot erased before Destroy, so that whatever Destroy sets off
    // finds the type gone already.
    const Ref<UnityView> view = found->second;
    The().views.erase(found);
    if (view) view->Object()->Destroy();
}

void NavigationService::RemoveInactiveInstances() {
    // Walks a copy, because the loop erases from the map itself. Empty slots are erased, too.
    const std::map<const void*, Ref<UnityView>> views = The().views;
    for (const auto& [type, view] : views) {
        if (view && (view->Object()->ActiveInScene() || view->HasNavigator())) continue;  // a covered screen comes back
        The().views.erase(type);
        if (view) view->Object()->Destroy();
    }
}

void NavigateView(const Ref<UnityView>& view, TypeKey viewType, const Ref<Navigator>& given, const NavigateOptions& options) {
    const Ref<Navigator> navigator = options.useParentNavigator ? given->Parent() : given;
    const std::string name = viewType.FullName();
    // A view on its way out finishes that first, or the next check could take it for one that is
    // shown.
    view->EndLeaving();
    if (view->HasNavigator()) {  // a second tap
        Log(Severity::Warning, "navigation: " + name + " is already shown");
        return;
    }
    try {
        // A lambda, so that popups don't look for a screen transition. The caller's transition
        // goes first, then the config's, then TransitionAppear.
        const auto screen = [&] { return options.transition ? options.transition : GetScreenTransition(view); };
        switch (options.type) {
            case NavigationType::PUSH: navigator->PushView(view, screen()); break;
            case NavigationType::OVERLAY:
                navigator->PushOverlayView(view, options.overlayTransition ? options.overlayTransition : GetOverlay(view, options));
                break;
            case NavigationType::REPLACE: navigator->ReplaceView(view, screen()); break;
            case NavigationType::REPLACE_AS_ROOT: navigator->RestartNavigation(view, screen()); break;
        }
        if (!view || !view->HasNavigator()) {  // it left again at once
            // The view is off the stack already, so an action for its unloading would come too
            // late. It is removed here instead.
            if (options.destroyOnUnload) NavigationService::Remove(viewType);
            return;
        }
        if (options.destroyOnUnload) view->DoOnUnLoad([viewType](const Ref<View>&) { NavigationService::Remove(viewType); });
    } catch (const std::logic_error& error) {
        // Wraps a logic_error such as Navigator::Admit throws. A runtime_error from loading passes
        // through as it is.
        throw NavigationException("Navigator error trying to navigate to view " + name + ". Source error: " + error.what() + ".");
    }
}

void NavigateView(const Ref<UnityView>& view, TypeKey viewType, const NavigateOptions& options) {
    NavigateView(view, viewType, UnityGlobalObjectsProvider::GetMainNavigator(), options);
}

namespace {
// Calls aren't counted: a second one finds the spinner on its stack and does nothing, and a single
// HideSpinnerLoadingView closes it.
void OpenSpinner(bool dims) {
    const Ref<SpinnerLoadingView> spinner = NavigationService::GetOrCreateInstance<SpinnerLoadingView>();
    if (!spinner->HasNavigator()) Navigate(spinner, {.type = NavigationType::OVERLAY, .useOverlay = dims});
}
}  // namespace

void NavigationService::ShowSpinnerLoadingView() { OpenSpinner(true); }
void ShowSpinner(bool waiting) { waiting ? NavigationService::ShowSpinnerLoadingView() : NavigationService::HideSpinnerLoadingView(); }
void ShowSpinnerOverBrightScreen() { OpenSpinner(false); }
void NavigationService::HideSpinnerLoadingView() {
    // Reads the map instead of calling GetOrCreate, so that hiding doesn't make a spinner.
    const Ref<SpinnerLoadingView> spinner = The().views[TypeKey::Of<SpinnerLoadingView>().Id()].As<SpinnerLoadingView>();
    if (spinner && spinner->HasNavigator()) spinner->Close();
}

}  // namespace Vandrel::Shell
