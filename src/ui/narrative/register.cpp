#include "engine/scene.h"
#include "narrative/narrative_slides.h"
#include "ui/parts.h"

void Vandrel::Ui::RegisterNarrativeSlides() {
    Classes::Component<MapSlides>("MapSlides");
    Classes::Component<NarrativeSlidesView>("NarrativeSlidesView");
}
