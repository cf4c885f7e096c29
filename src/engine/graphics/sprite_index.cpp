#include "engine/sprite_index.h"

#include <charconv>
#include <fstream>

namespace Vandrel {
namespace {

// One line of the index, word by word.
class Words {
public:
    Words(std::string_view line, std::string place) : _rest(line), _place(std::move(place)) {}

    std::string_view Next() {
        _rest.remove_prefix(std::min(_rest.find_first_not_of(' '), _rest.size()));
        const std::string_view word = _rest.substr(0, _rest.find(' '));
        _rest.remove_prefix(word.size());
        return word;
    }
    template <class T>
    T Number() {
        const std::string_view word = Next();
        T value{};
        const auto end = word.data() + word.size();
        const auto read = std::from_chars(word.data(), end, value);
        if (read.ec != std::errc() || read.ptr != end) Fail("a number is missing");
        return value;
    }
    [[noreturn]] void Fail(const std::string& what) const { throw std::runtime_error(_place + ": " + what); }

private:
    std::string_view _rest;
    std::string _place;
};

}  // namespace

const SpriteLevel& SpriteRecord::LevelFor(float pixelsPerUnit) const {
    const SpriteLevel* best = &levels.front();
    for (const SpriteLevel& level : levels)
        if (level.scale >= 0.9f * pixelsPerUnit) best = &level;
    return *best;
}

const SpriteLevel& SpriteRecord::LevelFor(Vec2 drawnPixels) const { return LevelFor(std::max(drawnPixels.x / size.x, drawnPixels.y / size.y)); }

SpriteIndex SpriteIndex::Load(const std::string& folder) {
    const std::string path = folder + "/sprites.txt";
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error("no baked pictures: " + path);
    SpriteIndex index;
    std::string line;
    for (int number = 1; std::getline(file, line); ++number) {
        Words words(line, path + ":" + std::to_string(number));
        const std::string_view kind = words.Next();
        if (kind == "level") {
            if (index._records.empty()) words.Fail("a level before the first sprite");
            SpriteLevel level;
            level.page = words.Number<int>();
            level.x = words.Number<int>(), level.y = words.Number<int>();
            level.width = words.Number<int>(), level.height = words.Number<int>();
            level.scale = words.Number<float>();
            if (level.page < 0 || level.page >= int(index._pages.size())) words.Fail("no such page");
            const SpritePage& page = index._pages[std::size_t(level.page)];
            if (level.x < 0 || level.y < 0 || level.width < 1 || level.height < 1 || level.x + level.width > page.width ||
                level.y + level.height > page.height)
                words.Fail("outside its page");
            index._records.back().levels.push_back(level);
        } else if (kind == "sprite") {
            SpriteRecord record;
            record.name = words.Next();
            record.size.x = words.Number<float>(), record.size.y = words.Number<float>();
            for (std::string_view word = words.Next(); !word.empty(); word = words.Next()) {
                if (word != "slices" && word != "bleed") words.Fail("'" + std::string(word) + "' isn't known");
                record.sliced |= word == "slices";
                Edges& e = word == "slices" ? record.borders : record.bleed;
                for (float* side : {&e.left, &e.top, &e.right, &e.bottom}) *side = words.Number<float>();
            }
            if (!index._records.empty()) {
                if (index._records.back().levels.empty()) words.Fail("the sprite before has no level");
                if (index._records.back().name >= record.name) words.Fail("the sprites aren't sorted");
            }
            index._records.push_back(std::move(record));
        } else if (kind == "page") {
            SpritePage page;
            page.file = folder + "/" + std::string(words.Next());
            page.width = words.Number<int>(), page.height = words.Number<int>();
            index._pages.push_back(std::move(page));
        } else if (!kind.empty() && kind[0] != '#') {
            words.Fail("'" + std::string(kind) + "' isn't known");
        }
    }
    if (!index._records.empty() && index._records.back().levels.empty()) throw std::runtime_error(path + ": the last sprite has no level");
    return index;
}

Maybe<int> SpriteIndex::Find(const std::string& name) const {
    const auto at = std::lower_bound(_records.begin(), _records.end(), name,
                                     [](const SpriteRecord& record, const std::string& wanted) { return record.name < wanted; });
    if (at == _records.end() || at->name != name) return Nothing;
    return int(at - _records.begin());
}

}  // namespace Vandrel
