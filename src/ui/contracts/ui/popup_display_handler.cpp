#include "ui/popup_display_handler.h"

#include "streams/subject.h"

namespace Vandrel::Ui {
namespace {

const Subject<Unit>& Opened() {
    static const Subject<Unit> opened;
    return opened;
}
const Subject<Unit>& Closed() {
    static const Subject<Unit> closed;
    return closed;
}

}  // namespace

Observable<Unit> PopupDisplayHandler::OnPopupOpened() { return Opened().AsObservable(); }
Observable<Unit> PopupDisplayHandler::OnPopupClosed() { return Closed().AsObservable(); }

void PopupDisplayHandler::Show() {
    Object()->SetActive(true);
    Opened().OnNext();
}
void PopupDisplayHandler::Hide() {
    Object()->SetActive(false);
    Closed().OnNext();
}

Observable<Unit> PopupDisplayHandler::Open() {
    return Observable<Unit>::Defer([this] {
               Show();
               return _animator->WaitCurrent();
           })
        .BoundTo(*this);
}

Observable<Unit> PopupDisplayHandler::Close(const std::string& trigger) {
    return Observable<Unit>::Defer([this, trigger] {
               _animator->SetTrigger(trigger);
               return _animator->WaitPlayed("WQOPopupBaseOut");
           })
        .Do([this] { Hide(); })
        .BoundTo(*this);
}

}  // namespace Vandrel::Ui
