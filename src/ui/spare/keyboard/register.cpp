/*
 * Registers the keyboard's components by name, from keys and key maps to displays and animations.
 */
#include "engine/scene.h"
#include "spare/keyboard/displays.h"
#include "spare/register.h"
#include "ui/spare/key_animations.h"

namespace Vandrel::Ui {

void RegisterKeyboard() {
    using namespace Keyboards;
    // The one name here that differs from its class; the others repeat theirs exactly. Renaming a
    // class does not change its string, so anything that looks a component up by that string keeps
    // working only while the string stays.
    Classes::Component<Key>("KeyboardKey");
    Classes::Component<KeyMap>("KeyMap");
    Classes::Component<EmbeddedInGameKeyboard>("EmbeddedInGameKeyboard");
    Classes::Component<DisplaySlot>("DisplaySlot");
    Classes::Component<EmbeddedInGameKeyboardTmProDisplay>("EmbeddedInGameKeyboardTmProDisplay");
    Classes::Component<EmbeddedInGameKeyboardTmProDisplayPerLetter>("EmbeddedInGameKeyboardTmProDisplayPerLetter");
    Classes::Component<SelectableKeyboardDisplay>("SelectableKeyboardDisplay");
    Classes::Component<EmbeddedInGameKeyHighlighter>("EmbeddedInGameKeyHighlighter");
    Classes::Component<VandkeyboadTestContext>("VandkeyboadTestContext");
    Classes::Component<EmbeddedInGameKeyAnimationBool>("EmbeddedInGameKeyAnimationBool");
    Classes::Component<EmbeddedInGameKeyAnimationTrigger>("EmbeddedInGameKeyAnimationTrigger");
}

}  // namespace Vandrel::Ui
