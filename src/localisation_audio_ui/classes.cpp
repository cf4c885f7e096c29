#include "localisation_audio_ui/classes.h"

#include "engine/scene.h"
#include "localisation_audio_ui/localized_text.h"
#include "translation/checks.h"
#include "translation/loader.h"

namespace Vandrel {

void RegisterLocalisationAndAudio() {
    using namespace Translation;
    Classes::DataAsset<TranslatorConfig>("TranslatorConfig");
    Classes::Component<LocalizedTextMeshPro>("LocalizedTextMeshPro");
    Classes::Component<LocalizedText>("LocalizedText");
    Classes::Component<ParameterizedLocalizedTextMeshPro>("ParameterizedLocalizedTextMeshPro");
    Classes::Component<ParameterizedLocalizedText>("ParameterizedLocalizedText");
    RegisterTextChecks();
}

}  // namespace Vandrel
