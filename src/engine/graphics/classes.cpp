#include "engine/graphics.h"
#include "engine/scene.h"

namespace Vandrel {

void RegisterGraphicsClasses() {
    Classes::Component<Image>("Image");
    Classes::Component<Text>("Text");
    Classes::Component<Canvas>("Canvas");
    Classes::Component<CanvasGroup>("CanvasGroup");
    Classes::Component<Mask>("Mask");
}

}  // namespace Vandrel
