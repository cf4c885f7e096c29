#include "texts/register.h"

#include "checks.h"
#include "engine/scene.h"
#include "loader.h"
#include "spare/register.h"
#include "texts/localized_text.h"

namespace Vandrel {

void RegisterTexts() {
    using namespace Translation;
    Classes::DataAsset<TranslatorConfig>("TranslatorConfig");
    Classes::Component<LocalizedTextMeshPro>("LocalizedTextMeshPro");
    Classes::Component<LocalizedText>("LocalizedText");
    Classes::Component<ParameterizedLocalizedTextMeshPro>("ParameterizedLocalizedTextMeshPro");
    Classes::Component<ParameterizedLocalizedText>("ParameterizedLocalizedText");
    Timing::RegisterSpare();
    RegisterTextChecks();
}

}  // namespace Vandrel
