#pragma once

#include "board/level_parameters.h"
#include "board/stars.h"
#include "economy/metrics.h"
#include "economy/user_resources.h"
#include "hex/chained.h"
#include "logic/features/attempts.h"
#include "logic/state/level_in_play.h"

namespace Vandrel::Hex {

// What analytics hear of levels on a hexagon map. Each event also says which level it was, and which try.
class HexMetrics {
public:
    HexMetrics(std::shared_ptr<LevelInPlay> level, std::shared_ptr<HexGameConfig> config, std::shared_ptr<HexAttempts> attempts,
               std::shared_ptr<Economy::MetricsModule> metrics, std::shared_ptr<Economy::IUserResources> resources,
               std::shared_ptr<Board::ILevelTimesPlayedRepository> timesPlayed)
        : _level(std::move(level)), _config(std::move(config)), _attempts(std::move(attempts)), _metrics(std::move(metrics)),
          _resources(std::move(resources)), _timesPlayed(std::move(timesPlayed)) {}
    void TrackEventWith(const std::string& eventName, const Analytics::Properties& properties = {}) const;

    void TrackStarWon();
    void TrackLevelEndReached();
    void TrackLevelResign();
    void TrackAnotherChance(int price, int timesShown, const std::string& type, bool wasAutomaticallyOpened);
    void TrackAnotherChanceUsed(int price, const std::string& type);
    void TrackProgress(const HexChainedTaskProgress& task);
    void SendFinishLevelMetric(const CloseGameEvent& result);  // while the map is still there

private:
    Analytics::Properties Place() const;
    void TrackOffer(const std::string& eventName, Analytics::Properties properties) const;
    std::string LevelType() const { return Board::NameOf(_config->CurrentLevelType()); }

    std::shared_ptr<LevelInPlay> _level;
    std::shared_ptr<HexGameConfig> _config;
    std::shared_ptr<HexAttempts> _attempts;
    std::shared_ptr<Economy::MetricsModule> _metrics;
    std::shared_ptr<Economy::IUserResources> _resources;
    std::shared_ptr<Board::ILevelTimesPlayedRepository> _timesPlayed;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
