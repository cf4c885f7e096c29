#include "ui/fading_panel.h"

#include "engine/lets_through.h"
#include "engine/object.h"

namespace Vandrel::Ui {

void FadingPanel::FadeAway() {
    if (IsFading()) return;
    if (!Object()->ActiveInScene()) return Hide();
    _animator->SetTrigger("hide");
    Object()->GetOrAdd<LetsThrough>()->SetEnabled(true);
    _fading = _animator->WaitPlayed("Out").Subscribe(*this, [this] { Hide(); });
}

void FadingPanel::Hide() {
    _fading.Dispose();
    Object()->SetActive(false);
    Object()->GetOrAdd<LetsThrough>()->SetEnabled(false);
}

}  // namespace Vandrel::Ui
