#include "logic/game/metrics.h"

namespace Vandrel::Hex {

Analytics::Properties HexMetrics::Place() const {
    return Board::LevelParameters(_level->MapNumber(), _level->Number(), _timesPlayed->Get(_level->Number()));
}

void HexMetrics::TrackEventWith(const std::string& eventName, const Analytics::Properties& properties) const {
    _metrics->TrackEventWith(eventName, Place().Merge(properties));
}

void HexMetrics::TrackStarWon() {
    TrackEventWith("gpy_star_collected", {{"level_type", LevelType()},
                                          {"placement", LevelType()},
                                          {"tile_id", _level->Character.LoadSelected().ToString()},
                                          {"stars_collected", _level->Stars.Get()}});
}

void HexMetrics::TrackLevelEndReached() {
    const int stars = _level->Stars.Get();
    TrackEventWith("gpy_level_reach_end", {{"leave_exit", stars > 0}, {"stars_earned_reach_flag", stars}});
}

void HexMetrics::TrackLevelResign() { TrackEventWith("gpy_resign_level", {{"level_type", LevelType()}, {"placement", LevelType()}}); }

void HexMetrics::TrackAnotherChance(int price, int timesShown, const std::string& type, bool wasAutomaticallyOpened) {
    TrackOffer("gpy_another_chance", {{"amount", price},
                                      {"game_mode", LevelType()},
                                      {"times_shown", timesShown},
                                      {"type", type},
                                      {"open_type", wasAutomaticallyOpened ? "automatic" : "user_tap"}});
}

void HexMetrics::TrackAnotherChanceUsed(int price, const std::string& type) {
    TrackOffer("cnv_get_another_chance", {{"amount", price}, {"game_mode", LevelType()}, {"type", type}});
}

// The level may be lost already but for this offer.
void HexMetrics::TrackOffer(const std::string& eventName, Analytics::Properties properties) const {
    if (const std::string cause = _level->LoseCause.Get(); !cause.empty()) properties.Add("lose_cause", cause);
    TrackEventWith(eventName, properties);
}

void HexMetrics::TrackProgress(const HexChainedTaskProgress& task) {
    const float percent = float(task.CompletedTiles) * 100 / float(task.TilesToCompleteAmount);
    TrackEventWith("gpy_objective_progress", {{task.TypeOfTilesToComplete, std::to_string(percent)}});
}

void HexMetrics::SendFinishLevelMetric(const CloseGameEvent& result) {
    const auto grid = _level->Grid.Load();
    const auto count = [&grid](const std::function<bool(const Tile&)>& fits) {
        return int(grid->Where([&](Coordinates, const Tile& tile) { return fits(tile); }).size());
    };
    const auto& offered = _level->Configuration().Tiles;
    const auto countOffered = [&offered](const std::string& isChest) {
        return int(std::count_if(offered.begin(), offered.end(), [&](const TileConfigurationDTO& tile) {
            const auto said = std::find_if(tile.properties.begin(), tile.properties.end(), [](const PropertyDTO& one) { return one.Key == "is_chest"; });
            const bool pays = std::any_of(tile.rewards.begin(), tile.rewards.end(), [](const TileReward& reward) { return reward.item != "star"; });
            return tile.type == "reward" && pays && (said == tile.properties.end() ? "true" : said->Value) == isChest;
        }));
    };
    const auto taken = _level->CollectedRewards.Get(_level->MapNumber(), _level->Number());
    const auto countTaken = [&taken](const char* type) {
        return int(std::count_if(taken.begin(), taken.end(), [type](const CollectedReward& reward) { return reward.Type == type; }));
    };
    Analytics::Properties finish = Place().Merge({
        {"has_won", result.IsWon},
        {"correct_answers", count([](const Tile& tile) { return tile.IsCompleted(); })},
        {"tiles_blocked", count([](const Tile& tile) { return tile.IsBlocked(); })},
        {"stars_earned", count([](const Tile& tile) { return tile.Is(TileKind::Star) && tile.IsCompleted(); })},
        {"another_chance_quantity", _level->Offers.UsedTimes},
        {"stars_blocked", count([](const Tile& tile) { return tile.Is(TileKind::Star) && tile.IsBlocked(); })},
        {"level_type", LevelType()},
        {"total_attempts", _attempts->GetTotalAttempts()},
        {"used_attempts", _attempts->GetUsedAttempts()},
        {"bombs_used", _level->BombsUsed.Get()},
        {"has_chest", countOffered("true")},
        {"has_coins", countOffered("false")},
        {"got_chest", countTaken("chest")},
        {"got_coins", countTaken("coins")},
    });
    const int bombs = int(std::count_if(offered.begin(), offered.end(), [](const TileConfigurationDTO& tile) { return tile.type == "bomb"; }));
    const std::string cause = result.IsWon ? "" : _level->LoseCause.Get();
    _resources->GetUserResources().Take(1).Subscribe(
        _life, [=, metrics = _metrics, tasks = result.FinishTargetStatus](const std::vector<Economy::QlvUserResource>& resources) {
            Analytics::Properties all = finish;
            all.Add("lives_left", int(Economy::FindResource(resources, "lives").Amount));
            all.Add("bombs_in_level", bombs);
            if (!cause.empty()) all.Add("lose_cause", cause);
            for (const auto& [task, amount] : tasks) all.Add(task, std::to_string(amount));
            metrics->TrackEventWith("gpy_level_finish", all);
        });
}

}  // namespace Vandrel::Hex
