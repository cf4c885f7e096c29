#include "spare/view_extensions.h"

#include "texts/localized_text.h"

namespace Vandrel::Shell {

void RefreshTexts(const Ref<View>& view) {
    for (const auto& text : view->Object()->AllInChildren<Translation::LocalizedTextMeshPro>(true))
        text->TextComponent()->SetValue(text->GetLocalizedText());
}

}  // namespace Vandrel::Shell
