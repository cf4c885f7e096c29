#pragma once

#include <functional>
#include <string>

namespace Vandrel::Translation {

// Adds the texts of a board that comes with tables of its own to those that the game has.
class AppendTranslationKeys {
public:
    explicit AppendTranslationKeys(std::function<std::string()> language, std::string folder = "Translator/Rivolet/Languages")
        : _language(std::move(language)), _folder(std::move(folder)) {}
    void Execute() const;                                 // throws LanguageNotFoundException, and adds nothing then
    std::string ReadFile(const std::string& name) const;  // likewise
    std::string PathOf(const std::string& name) const { return _folder + "/" + name; }

private:
    std::function<std::string()> _language;
    std::string _folder;
};

}  // namespace Vandrel::Translation
