#include "engine/application.h"
#include "ui/default_popup.h"
#include "wiring.h"

namespace Vandrel {
namespace {

// Somebody without a browser here may look at the page elsewhere.
void SayWhere(const std::string& page) {
    const auto popup = ServiceProvider::MessagePopup();
    if (popup->IsActive()) return;
    Application::CopyToClipboard(page);
    Ui::Message message{.title = "TID_page_is_here", .message = "TID_page_copied", .positiveLabel = "TID_accept"};
    message.about = page.substr(0, page.find('?'));  // what follows is for the page's server
    popup->Show(message).Subscribe(ForTheProcess);
}

const Wiring webPages("web_pages", [] { Application::PagesNotOpened().Subscribe(ForTheProcess, SayWhere); });

}  // namespace
}  // namespace Vandrel
