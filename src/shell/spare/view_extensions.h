#pragma once

#include "shell/view.h"

// For chains:  Navigate(WithOnUnLoad(view, [this](const Ref<View>&) { ... }), navigator)
namespace Vandrel::Shell {

template <class T>
Ref<T> WithOnLoad(const Ref<T>& view, UnityView::Action action) {
    return view->DoOnLoad(std::move(action)), view;
}
template <class T>
Ref<T> WithOnUnLoad(const Ref<T>& view, UnityView::Action action) {
    return view->DoOnUnLoad(std::move(action)), view;
}
template <class T>
Ref<T> WithOnAppear(const Ref<T>& view, UnityView::Action action) {
    return view->DoOnAppear(std::move(action)), view;
}
template <class T>
Ref<T> WithOnDisappear(const Ref<T>& view, UnityView::Action action) {
    return view->DoOnDisappear(std::move(action)), view;
}
template <class T>
Ref<T> WithOnDismissOverlay(const Ref<T>& view, UnityView::Action action) {
    return view->DoOnDismissOverlay(std::move(action)), view;
}
template <class T>
Ref<T> WithOnShowOverlay(const Ref<T>& view, UnityView::Action action) {
    return view->DoOnShowOverlay(std::move(action)), view;
}

// Writes every text below the view anew, hidden ones too. A change of the language does it by itself.
void RefreshTexts(const Ref<View>& view);

}  // namespace Vandrel::Shell
