#include "logic/domain/level_data.h"

#include <sstream>

#include "engine/resources.h"

namespace Vandrel::Hex {
namespace {

struct Symbol {
    char sign;
    const char* type;
    std::vector<PropertyDTO> properties;
};
const std::vector<Symbol>& Symbols() {
    static const std::vector<Symbol> symbols = {
        {'@', "start", {}},
        {'#', "end", {}},
        {'o', "obstacle", {}},
        {'*', "question", {{"subtype", "star"}}},
        {'t', "question", {{"subtype", "topic"}}},
        {'?', "question", {}},
        {'s', "question", {{"category", "Sport"}}},
        {'h', "question", {{"category", "History"}}},
        {'g', "question", {{"category", "Geography"}}},
        {'a', "question", {{"category", "Art"}}},
        {'e', "question", {{"category", "Entertainment"}}},
        {'c', "question", {{"category", "Science"}}},
        {'$', "reward", {{"is_chest", "false"}}},
        {'C', "reward", {{"is_chest", "true"}}},
        {'k', "key", {}},
        {'p', "padlock", {}},
        {'b', "bomb", {}},
        {'B', "radialbomb", {}},
    };
    return symbols;
}

class Reader {
public:
    explicit Reader(const std::string& text) : _text(text) {}

    HexSubLevelConfiguration Read() {
        std::istringstream lines(_text);
        std::vector<std::pair<int, std::string>> rows;
        std::vector<std::pair<int, std::string>> rules;
        int number = 0;
        for (std::string line; std::getline(lines, line);) {
            ++number;
            std::istringstream words(line);
            std::string first;
            if (!(words >> first) || first.starts_with("//")) continue;
            (first.size() == 1 ? rows : rules).emplace_back(number, line);
        }
        for (std::size_t i = 0; i < rows.size(); ++i) {
            _line = rows[i].first;
            ReadRow(rows[i].second, int(rows.size() - 1 - i));
        }
        for (const auto& [line, text] : rules) {
            _line = line;
            ReadRule(text);
        }
        Finish();
        return std::move(_level);
    }

private:
    [[noreturn]] void Fail(const std::string& what) const { throw LevelFault(_line, what); }

    void ReadRow(const std::string& line, int y) {
        std::istringstream signs(line);
        int x = 0;
        for (std::string sign; signs >> sign; ++x) {
            if (sign == ".") continue;
            const auto& all = Symbols();
            const auto known = std::find_if(all.begin(), all.end(), [&](const Symbol& one) { return sign == std::string(1, one.sign); });
            if (known == all.end()) Fail("there is no tile '" + sign + "'");
            _level.Tiles.push_back({{x, y}, known->type, known->properties, {}, "default"});
        }
        _columns = std::max(_columns, x);
        _rows = std::max(_rows, y + 1);
    }

    void ReadRule(std::string line) {
        std::replace(line.begin(), line.end(), ',', ' ');
        std::istringstream in(line);
        const auto rule = Take<std::string>(in);
        if (rule == "level") Take<int>(in);  // for the reader's eye
        else if (rule == "coins") _coins = Take<int>(in);
        else if (rule == "chest") _chest = TakeAmounts(in);
        else if (rule == "zoom") _level.MapZoom = Take<float>(in);
        else if (rule == "timer") _level.Timer = Take<float>(in);
        else if (rule == "obstacles") _obstacles = Take<std::string>(in);
        else if (rule == "tasks") ReadTasks(in);
        else if (rule == "chain") ReadChain(in);
        else if (rule == "item") ReadItem(in);
        else Fail("there is no rule '" + rule + "'");
        if (More(in)) Fail("too much after '" + rule + "'");
    }

    static bool More(std::istream& in) { return !(in >> std::ws).eof(); }
    template <class T>
    T Take(std::istream& in) const {
        T value{};
        if (!(in >> value)) Fail("something is missing, or no number");
        return value;
    }
    std::vector<TileReward> TakeAmounts(std::istream& in) const {
        std::vector<TileReward> amounts;
        do {
            const auto item = Take<std::string>(in);
            amounts.push_back({item, Take<int>(in)});
        } while (More(in));
        return amounts;
    }
    TileConfigurationDTO& TakeTile(std::istream& in) {
        const int x = Take<int>(in);
        const Coordinates at{x, Take<int>(in)};
        for (TileConfigurationDTO& tile : _level.Tiles)
            if (tile.coordinates == at) return tile;
        Fail("there is no tile at " + at.ToString());
    }

    void ReadTasks(std::istream& in) {
        TargetDTO target;
        for (const auto& [type, amount] : TakeAmounts(in)) target.tasks.push_back({amount, type});
        _level.Target = target;
        _level.LevelType = Board::LevelType::HexChained;
    }
    void ReadChain(std::istream& in) {
        const std::string group = std::to_string(++_chains);
        do TakeTile(in).properties.push_back({"groupId", group});
        while (More(in));
    }
    void ReadItem(std::istream& in) {
        const auto item = Take<std::string>(in);
        TakeTile(in).properties.push_back({"rewardItem", item});
    }

    void Finish() {
        Maybe<Coordinates> start;
        for (TileConfigurationDTO& tile : _level.Tiles) {
            const bool isChest = tile.properties == std::vector<PropertyDTO>{{"is_chest", "true"}};
            if (tile.type == "reward") tile.rewards = isChest ? _chest : std::vector<TileReward>{{"coins", _coins}};
            if (tile.type == "obstacle") tile.properties.push_back({"subtype", _obstacles});
            if (tile.type == "start") start = tile.coordinates;
            if (tile.type == "end") _level.EndCoordinates = tile.coordinates;
            if (!tile.properties.empty() && tile.properties.front().Value == "star") _level.Stars.push_back(tile.coordinates);
        }
        if (!start) Fail("a level needs a start (@)");
        _level.StartCoordinates = *start;
        if (!_level.EndCoordinates && !_level.Target) Fail("a level needs a gate (#) or tasks");
        _level.Columns = _columns;
        _level.Rows = _rows;
    }

    std::string _text;
    HexSubLevelConfiguration _level;
    int _line = 0, _columns = 0, _rows = 0, _coins = 20, _chains = 0;
    std::vector<TileReward> _chest = {{"coins", 30}};
    std::string _obstacles = "rock";
};

std::string FileOf(int level) { return "Levels/hex/" + std::to_string(level) + ".txt"; }

}  // namespace

void HexSubLevelConfiguration::Fields(JsonFields& f) {
    f("LevelType", LevelType)("Tiles", Tiles)("StartCoordinates", StartCoordinates)("EndCoordinates", EndCoordinates)("Stars", Stars);
    f("Target", Target)("Timer", Timer)("MapZoom", MapZoom)("Columns", Columns)("Rows", Rows);
}

HexSubLevelConfiguration ReadLevel(const std::string& text) { return Reader(text).Read(); }

bool HexSubLevelConfigurationService::Has(int level) {
    if (_read.contains(level)) return true;
    const auto [file, isNew] = _files.try_emplace(level);
    if (isNew) file->second = Resources::Text(FileOf(level)).HasValue();
    return file->second;
}

const HexSubLevelConfiguration& HexSubLevelConfigurationService::Get(int level) {
    const auto known = _read.find(level);
    if (known != _read.end()) return known->second;
    const std::string file = FileOf(level);
    const Maybe<std::string> text = Resources::Text(file);
    if (!text) throw HexSublevelIdNotFoundException(level);
    try {
        return _read[level] = ReadLevel(*text);
    } catch (const std::invalid_argument& error) {
        _read.erase(level);
        throw std::invalid_argument(file + ", " + error.what());
    }
}

}  // namespace Vandrel::Hex
