#include "widgets/bay.h"

namespace Vandrel::Ui {
namespace {

constexpr float faint = 0.45f;  // the picture of what has to be waited for

}  // namespace

bool Bay::IsReady() const { return !_pill || _pill->Shown() == "Free" || _pill->Shown() == "Video"; }

void Bay::Show(const std::string& pill) {
    _changed.OnNext();
    _pill->Show(pill);
    _picture->SetAlpha(pill == "Waiting" ? faint : 1);
}

Observable<Unit> Bay::Count(const std::string& pill, TimeSpan left) {
    return Observable<Unit>::Defer([self = Ref<Bay>(this), pill, left] {
        self->Show(pill);
        return self->_pill->Object()
            ->Find(pill)
            ->Get<ICountdownWidget>()
            ->StartCountDown(left.TotalSeconds())
            .TakeUntil(self->_changed.AsObservable());
    });
}

}  // namespace Vandrel::Ui
