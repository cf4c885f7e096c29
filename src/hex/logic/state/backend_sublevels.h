#pragma once

#include "logic/domain/level_data.h"
#include "streams/observable.h"

namespace Vandrel {
class IWebClient;
}

namespace Vandrel::Hex {

class HexGameConfig;

// Levels as a server describes them: the map of the board, with those of its levels that are played on hexagons.
struct SubLevelDTO {
    int id = 0;  // on the board
    std::vector<TileConfigurationDTO> tiles;
    float mapZoom = 0, mapTimer = 0;  // 0: none
    Maybe<TargetDTO> target;
    void Fields(JsonFields& f) { f("id", id).Whole("tiles", tiles)("mapZoom", mapZoom)("mapTimer", mapTimer)("target", target); }
};
struct LevelDTO {
    std::vector<SubLevelDTO> sublevels;
    void Fields(JsonFields& f) { f("sublevels", sublevels); }
};

class BackendSubLevelsApi {
public:
    explicit BackendSubLevelsApi(std::shared_ptr<IWebClient> webClient) : _webClient(std::move(webClient)) {}
    Observable<LevelDTO> Get(int mapId, int levelId, const std::string& tagId);  // tag: which features the levels may use

private:
    std::shared_ptr<IWebClient> _webClient;
};

// Where it is switched on, a level is played as the server has it. Without an answer, or with one that can't be played, it is
// the one that came with the game.
class LoadSubLevel {
public:
    LoadSubLevel(std::shared_ptr<BackendSubLevelsApi> server, std::shared_ptr<HexSubLevelConfigurationService> levels,
                 std::shared_ptr<HexGameConfig> config)
        : _server(std::move(server)), _levels(std::move(levels)), _config(std::move(config)) {}
    Observable<Unit> Do(int mapId, int levelId);

private:
    std::shared_ptr<BackendSubLevelsApi> _server;
    std::shared_ptr<HexSubLevelConfigurationService> _levels;
    std::shared_ptr<HexGameConfig> _config;
};

}  // namespace Vandrel::Hex
