#include "checks.h"

#include "engine/check.h"
#include "engine/object.h"
#include "engine/resources.h"
#include "foundation/numbers.h"
#include "loader.h"
#include "placeholders.h"
#include "tables.h"
#include "texts/localized_text.h"

namespace Vandrel::Translation {

namespace {

const std::string Folder = "Translator/Languages/";
using Wrong = std::function<void(const std::string& file, int line, const std::string&)>;

struct Entry {
    std::string text, file;
    int line;
};

std::set<std::string> PlaceholdersOf(const std::string& text) {
    std::set<std::string> found;
    for (const Placeholder& one : Placeholder::All(text)) found.insert(one.Text);
    return found;
}

std::map<std::string, Entry> ReadLanguage(const std::string& language, const Wrong& wrong) {
    std::map<std::string, Entry> entries;
    for (const std::string& file : TranslatorLoader::FilesOf(Folder + language)) {
        int number = 0;
        for (const std::string& line : Split(Resources::Text(file).ValueOr(""), '\n')) {
            ++number;
            const std::size_t comma = line.find(',');
            if (comma == line.npos) continue;
            const std::string key = KeyOf(line.substr(0, comma));
            const std::string text(Trimmed(std::string_view(line).substr(comma + 1)));
            if (key != Trimmed(key)) wrong(file, number, "blanks around the key " + key);
            if (line.ends_with('\r')) wrong(file, number, "lines end in a line feed alone");
            if (text.empty()) wrong(file, number, key + " has no text");
            if (text.starts_with('"') != text.ends_with('"')) wrong(file, number, key + ": a quote at the end of a text is lost; write “ and ”");
            const auto [at, isNew] = entries.try_emplace(key, Entry{text, file, number});
            if (!isNew && at->second.text != text)
                wrong(file, number, key + " has another text in " + at->second.file + ":" + std::to_string(at->second.line));
        }
    }
    return entries;
}

void CheckTables(const Wrong& wrong) {
    const std::map<std::string, Entry> english = ReadLanguage("en", wrong);
    for (const std::string language : {"es", "fr", "de", "it", "pt"}) {
        const std::map<std::string, Entry> other = ReadLanguage(language, wrong);
        for (const auto& [key, entry] : english) {
            const auto found = other.find(key);
            if (found == other.end()) wrong(entry.file, entry.line, key + " isn't translated into '" + language + "'");
            else if (PlaceholdersOf(found->second.text) != PlaceholdersOf(entry.text))
                wrong(found->second.file, found->second.line, key + " has other placeholders than in English");
        }
        for (const auto& [key, entry] : other)
            if (!english.contains(key)) wrong(entry.file, entry.line, key + " isn't there in English");
    }
}

bool HasText(const std::string& key) {
    static const Texts english = [] {
        std::vector<std::string> tables;
        for (const std::string& file : TranslatorLoader::FilesOf(Folder + "en")) tables.push_back(Resources::Text(file).ValueOr(""));
        return ParseCommaTables(tables);
    }();
    return english.contains(KeyOf(key));
}

}  // namespace

void RegisterTextChecks() {
    static bool done = false;
    if (std::exchange(done, true)) return;
    AssetChecks::Of<LocalizedTextBehaviour>([](LocalizedTextBehaviour& label, const std::function<void(const std::string&)>& wrong) {
        if (!label.NeedsTid()) return;
        if (label.tid == "TID_MISSING_ID") return wrong("tid is missing");
        if (!HasText(label.tid)) wrong("no text for " + label.tid + " under " + Folder + "en");
    });
    AssetChecks::OfAll(CheckTables);
}

}  // namespace Vandrel::Translation
