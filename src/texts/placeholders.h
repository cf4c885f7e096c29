#pragma once

#include "texts/translator.h"

namespace Vandrel::Translation {

// @%1 (counted from 1), {name}, or {#KEY} for the text of another key.
struct Placeholder {
    static constexpr int InvalidPosition = 2147483647;
    std::string Text;  // as written
    std::string Name;
    int Position = InvalidPosition;
    bool IsTranslationKey = false;
    std::size_t at = 0;

    bool IsPositional() const { return Position != InvalidPosition; }
    bool IsNamedParameter() const { return !Name.empty() && !IsTranslationKey; }
    std::string KeyName() const;

    // Those without a letter for which `settled` is true.
    static std::vector<Placeholder> All(const std::string& text, const std::function<bool(std::size_t)>& settled = {});
};

std::string KeyOf(std::string_view key);  // as it stands in a table: in upper case

// Fills the placeholders of one text, and those that come in with the values. What nobody has a value for, and what
// would bring itself back for ever, stays as written.
std::string FillPlaceholders(const std::string& text, const Texts& translations, const MixedParams& named,
                             const std::vector<std::string>& positional);

}  // namespace Vandrel::Translation
