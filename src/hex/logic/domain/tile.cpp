#include "logic/domain/tile.h"

#include "engine/application.h"
#include "logic/game_config.h"

namespace Vandrel::Hex {
namespace {

constexpr std::pair<const char*, TileKind> kinds[] = {
    {"question", TileKind::Question}, {"reward", TileKind::Reward},         {"key", TileKind::Key},     {"padlock", TileKind::Padlock},
    {"bomb", TileKind::Bomb},         {"radialbomb", TileKind::RadialBomb}, {"start", TileKind::Start}, {"end", TileKind::End},
    {"obstacle", TileKind::Obstacle}, {"invisible", TileKind::Invisible}};
constexpr std::pair<const char*, TileState> states[] = {
    {"default", TileState::Default}, {"fogged", TileState::Fog}, {"blocked", TileState::Blocked}, {"completed", TileState::Completed}};

std::string Lower(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

bool IsSwitchedOff(TileKind kind, HexGameConfig& config) {
    switch (kind) {
        case TileKind::Topic: return !config.IsTopicFeatureEnabled();
        case TileKind::Bomb: return !config.IsTileBombEnabled();
        case TileKind::RadialBomb: return !config.IsTileRadialBombEnabled();
        case TileKind::Key:
        case TileKind::Padlock: return !config.IsKeyFeatureEnabled();
        default: return false;
    }
}

}  // namespace

void TileConfigurationDTO::Fields(JsonFields& f) {
    f("coordinates", coordinates)("type", type)("properties", properties)("rewards", rewards)("state", state);
}

Tile::Tile(const TileConfigurationDTO& from, HexGameConfig& config) : _type(from.type), _rewards(from.rewards) {
    for (const auto& [key, value] : from.properties) _properties[key] = value;
    for (const auto& [name, state] : states)
        if (from.state == name) _state = state;
    const auto known = std::find_if(std::begin(kinds), std::end(kinds), [&](const auto& one) { return from.type == one.first; });
    if (known == std::end(kinds)) throw std::invalid_argument("no such kind of tile: '" + from.type + "'");
    _kind = known->second;
    const std::string subtype = Property("subtype");
    if (_properties.contains("is_star") || (_kind == TileKind::Question && subtype == "star")) _kind = TileKind::Star;
    else if (_kind == TileKind::Question && (_properties.contains("is_topic") || subtype == "topic")) _kind = TileKind::Topic;

    if (IsSwitchedOff(_kind, config)) {
        _kind = TileKind::Question;
        _type = "question";
        _rewards.clear();
        std::erase_if(_properties, [](const auto& property) { return property.first != "alreadyDiscovered" && property.first != "groupId"; });
        SetCategory(GetAllCategories()[std::size_t(Random::Below(5))]);  // science is left to tiles that ask for it
    } else if (_kind == TileKind::Reward && !IsChestReward() && !config.IsCoinsFeatureEnabled()) {
        Complete();
    }
}

TileConfigurationDTO Tile::GetDTO(Coordinates at) const {
    TileConfigurationDTO dto{at, _type, {}, _rewards, ""};
    for (const auto& [key, value] : _properties) dto.properties.push_back({key, value});
    for (const auto& [name, state] : states)
        if (_state == state) dto.state = name;
    return dto;
}

std::string Tile::Property(const char* key) const {
    const auto found = _properties.find(key);
    return found == _properties.end() ? "" : found->second;
}

TileStyle Tile::GetStyle() const {
    if (Is(TileKind::Invisible)) return {"general", "invisible"};
    const std::string type = Lower(_type);
    if (IsCompleted()) return {type, "completed"};
    // Over the others lie planks.
    if (IsBlocked() && (Is(TileKind::Key) || Is(TileKind::Padlock) || Is(TileKind::End))) return {type, "blocked"};
    if (HasQuestion()) return {type, GetTypeTile()};
    const std::string subtype = Property("subtype");
    return {type, subtype.empty() ? "default" : Lower(subtype)};
}

std::string Tile::GetTypeTile() const {
    switch (_kind) {
        case TileKind::Question: return Lower(ToCategoryString(GetCategory()));
        case TileKind::Topic: return "topic";
        case TileKind::Star: return "star";
        case TileKind::Reward: return "reward";
        default: return "";
    }
}

void Tile::SetFog(bool fog) {
    const bool staysClear = Is(TileKind::Invisible) || Is(TileKind::Obstacle) || Is(TileKind::Start) || Is(TileKind::End);
    if (IsCompleted() || (fog && staysClear)) return;
    _state = fog ? TileState::Fog : TileState::Default;
}

void Tile::Block() {
    if (!Is(TileKind::Reward) && !Is(TileKind::Start)) _state = TileState::Blocked;
}

void Tile::Unblock() { _state = TileState::Default; }

void Tile::Complete() {
    _state = TileState::Completed;
    if (Is(TileKind::Reward)) _rewards.clear();
}

void Tile::SetCategory(Category category) { _properties["category"] = ToCategoryString(category); }

}  // namespace Vandrel::Hex
