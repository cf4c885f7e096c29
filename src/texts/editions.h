#pragma once

#include "texts/translator.h"

namespace Vandrel::Translation {

// Texts that come from afar change what is shown, but not the language.
class Editions {
public:
    static void TextsAdded(const Translator& to);  // ignored unless it is the current one
    static Observable<Unit> OnTextsAdded();
    // Another one with each language, and with texts that come later: who has seen another one looks its texts up again. Empty
    // before the first.
    static std::string Now();
};

}  // namespace Vandrel::Translation
