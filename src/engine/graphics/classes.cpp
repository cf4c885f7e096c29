#include "engine/colour_shift.h"
#include "engine/graphics.h"
#include "engine/scene.h"
#include "engine/variants.h"

namespace Vandrel {

void RegisterLikeness();

void RegisterGraphicsClasses() {
    RegisterLikeness();
    Classes::Component<Image>("Image");
    Classes::Component<Text>("Text");
    Classes::Component<Canvas>("Canvas");
    Classes::Component<CanvasGroup>("CanvasGroup");
    Classes::Component<Mask>("Mask");
    Classes::Component<Variants>("Variants");
    Classes::Component<ColourShift>("ColourShift");
}

}  // namespace Vandrel
