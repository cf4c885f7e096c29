/*
 * Turns the words of text files into typed values, with one ReadField for each type of field. The
 * checks throw a runtime_error that quotes the word. A Vec2 goes through the float reader for each
 * half, pictures and templates are looked up in Resources, and a reference to an object is
 * resolved by the FieldSource. Colours come from a palette that is read from the assets folder on
 * first use and again when the folder has changed.
 */
#include "engine/field.h"

#include <charconv>

#include "engine/asset.h"
#include "engine/resources.h"
#include "templates/files.h"
#include "templates/recipe.h"

namespace Vandrel {

namespace {

template <class N>
N Number(const std::string& word, const char* wanted) {
    N value{};
    const auto read = std::from_chars(word.data(), word.data() + word.size(), value);
    // The whole word must be used up, so '12px' fails although from_chars reads 12 from it. For
    // floats it also accepts 'inf' and 'nan', which isfinite turns away.
    if (read.ec != std::errc() || read.ptr != word.data() + word.size() || !std::isfinite(double(value)))
        throw std::runtime_error("'" + word + "' is no " + wanted);
    return value;
}

std::map<std::string, Colour> ReadPalette() {
    // These three exist even without a file, whose entries may replace them. So the palette is
    // empty only before the first read.
    std::map<std::string, Colour> palette{{"white", {255, 255, 255, 255}}, {"black", {0, 0, 0, 255}}, {"clear", {255, 255, 255, 0}}};
    const auto ignore = [](int, const std::string&) {};
    for (const FileLine& line : ReadLines(AssetFiles::Read("palette.txt").ValueOr(""), ignore))
        if (line.words.size() == 2 && line.words[1].IsPlain()) palette[line.words[0].Text()] = Colour::FromHex(line.words[1].Text());
    return palette;
}

}  // namespace

void ReadField(bool& to, const std::string& word, const FieldSource&) {
    if (word != "true" && word != "false") throw std::runtime_error("'" + word + "' is neither true nor false");
    to = word == "true";
}
void ReadField(int& to, const std::string& word, const FieldSource&) { to = Number<int>(word, "whole number"); }
void ReadField(float& to, const std::string& word, const FieldSource&) { to = Number<float>(word, "number"); }
void ReadField(std::string& to, const std::string& word, const FieldSource&) { to = word; }
void ReadField(Vec2& to, const std::string& word, const FieldSource& source) {
    // Splits at the first of either sign: '3,4' and '3x4' both give 3 and 4.
    const std::size_t comma = word.find_first_of(",x");
    if (comma == word.npos) throw std::runtime_error("'" + word + "' isn't of the form x,y");
    ReadField(to.x, word.substr(0, comma), source);
    ReadField(to.y, word.substr(comma + 1), source);
}
void ReadField(Colour& to, const std::string& word, const FieldSource&) { to = Resources::PaletteColour(word); }
void ReadField(Sprite& to, const std::string& word, const FieldSource&) {
    to.name = word == "none" ? "" : word;
    if (to && !Resources::HasSprite(to.name)) throw std::runtime_error("there is no picture '" + word + "'");
}
void ReadField(TemplateRef& to, const std::string& word, const FieldSource&) {
    to.path = word == "none" ? "" : word;
    if (to && !Resources::HasTemplate(to.path)) throw std::runtime_error("there is no template '" + word + "'");
}
void ReadField(Ref<SceneObject>& to, const std::string& word, const FieldSource& source) {
    to = word == "none" ? Ref<SceneObject>() : source.ObjectNamed(word);
}

// A name, or a hex value; "night*0.28" is the same, less opaque.
Colour Resources::PaletteColour(const std::string& word) {
    static std::string readFrom;
    static std::map<std::string, Colour> palette;
    if (palette.empty() || readFrom != AssetFiles::Folder()) {
        palette = ReadPalette();
        readFrom = AssetFiles::Folder();
    }
    const std::size_t star = word.find('*');
    // Without a star this is the whole word, as substr takes npos to mean up to the end.
    const std::string name = word.substr(0, star);
    const auto found = palette.find(name);
    Colour colour;
    if (found != palette.end()) {
        colour = found->second;
    } else {
        try {
            colour = Colour::FromHex(name);
        } catch (const std::invalid_argument&) {
            throw std::runtime_error("'" + name + "' is neither a colour of the palette nor a hex value");
        }
    }
    if (star == word.npos) return colour;
    const float alpha = Number<float>(word.substr(star + 1), "number");
    // The factor scales the alpha that the colour already has: an alpha of 128 with '*0.5' gives
    // about 0.25, not 0.5.
    return colour.WithAlpha(float(colour.a) / 255 * alpha);
}

}  // namespace Vandrel
