#pragma once

#include "ui/widgets.h"

namespace Vandrel::PickAPrize {

// Works while its view can be seen: what Present subscribes ends when the view is hidden, and begins anew with it.
class LifeCyclePresenter {
public:
    virtual ~LifeCyclePresenter() = default;

protected:
    explicit LifeCyclePresenter(const Ref<Ui::SubscriptableView>& view) {
        view->OnViewEnable().Subscribe(_life, [this] { Present(_shown); });
        view->OnViewDisable().Subscribe(_life, [this] { _shown.Clear(); });
    }
    virtual void Present(const Disposer& disposer) = 0;

    Disposer _shown;  // the same that Present gets

private:
    Lifetime _life;
};

}  // namespace Vandrel::PickAPrize
