#include "engine/scene.h"
#include "narrative/narrative_slides.h"
#include "register_parts.h"

void Vandrel::Ui::RegisterNarrativeSlides() {
    Classes::Component<MapSlidesEditor>("MapSlidesEditor");
    Classes::Component<NarrativeSlidesView>("NarrativeSlidesView");
}
