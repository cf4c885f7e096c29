#include "tables.h"

#include "engine/log.h"
#include "foundation/json_object.h"
#include "foundation/numbers.h"
#include "placeholders.h"

namespace Vandrel::Translation {

namespace {

std::string WithoutQuotes(std::string_view text) {
    while (!text.empty() && text.front() == '"') text.remove_prefix(1);
    while (!text.empty() && text.back() == '"') text.remove_suffix(1);
    return std::string(text);
}

bool AddPlural(const std::string& key, const std::string& text, Texts& to) {
    if (text.find("\"one\"") == std::string::npos || text.find("\"other\"") == std::string::npos) return false;
    try {
        const JsonObject forms = JsonObject::FromJson(ReplacedAll(text, "\"\"", "\""));
        const std::string one = forms.GetString("one"), other = forms.GetString("other");
        to[key] = to[key + ".ONE"] = to["TID_" + key] = one;
        to[key + ".OTHER"] = to["TID_" + key + "_PLURAL"] = other;
        return true;
    } catch (const std::exception& e) {
        Log(Severity::Warning, "The plural of the text " + key + " can't be read: " + e.what());
        return false;
    }
}

void AddLine(std::string_view line, Texts& to) {
    const std::size_t comma = line.find(',');
    if (comma == line.npos) return;
    const std::string key = KeyOf(line.substr(0, comma));
    const std::string text = WithoutQuotes(Trimmed(line.substr(comma + 1)));
    if (AddPlural(key, text, to)) return;
    to[key] = to["TID_" + key] = text;
}

// Lines may end in a line feed, a carriage return or both.
std::vector<std::string_view> Lines(std::string_view text) {
    std::vector<std::string_view> lines;
    while (!text.empty()) {
        const std::size_t end = text.find_first_of("\r\n");
        lines.push_back(text.substr(0, end));
        if (end == text.npos) break;
        text.remove_prefix(end + (text.substr(end, 2) == "\r\n" ? 2 : 1));
    }
    return lines;
}

}  // namespace

Texts ParseCommaTables(const std::vector<std::string>& languagesData) {
    Texts texts;
    for (auto data = languagesData.rbegin(); data != languagesData.rend(); ++data)
        for (const std::string& line : Split(*data, '\n')) AddLine(line, texts);
    return texts;
}

Texts ParseSemicolonTables(const std::vector<std::string>& languagesData) {
    Texts texts;
    std::string* current = nullptr;  // the text that a further line goes on with
    for (auto data = languagesData.rbegin(); data != languagesData.rend(); ++data) {
        for (const std::string_view line : Lines(*data)) {
            const bool quoted = line.starts_with("\"TID");
            if (quoted || line.starts_with("TID")) {
                std::vector<std::string> fields = Split(line, ';');
                fields.resize(2);
                if (quoted)
                    for (std::string& field : fields) field = WithoutQuotes(field);
                current = &(texts[KeyOf(fields[0])] = fields[1]);
            } else if (!line.empty() && current) {
                *current += '\n';
                *current += line;
            }
        }
    }
    return texts;
}

bool IsLocalizationFormat(const std::string& selectedLanguage) {
    const std::string_view first = std::string_view(selectedLanguage).substr(0, selectedLanguage.find('\n'));
    const auto letter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    return first.size() == 9 && first.starts_with("TID ID;") && letter(first[7]) && letter(first[8]);
}

Texts ParseTables(const std::vector<std::string>& languagesData) {
    return IsLocalizationFormat(languagesData.at(0)) ? ParseSemicolonTables(languagesData) : ParseCommaTables(languagesData);
}

}  // namespace Vandrel::Translation
