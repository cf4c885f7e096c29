#pragma once

#include "hex/board_entry.h"
#include "logic/domain/level_data.h"
#include "streams/lifetime.h"
#include "streams/subject.h"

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
    int id = 0;  // the map's number
    std::string type;
    std::vector<SubLevelDTO> sublevels;
    void Fields(JsonFields& f) { f("id", id)("type", type)("sublevels", sublevels); }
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
class LoadSubLevel final : public IHexMaps {
public:
    LoadSubLevel(std::shared_ptr<BackendSubLevelsApi> server, std::shared_ptr<HexSubLevelConfigurationService> levels,
                 std::shared_ptr<HexGameConfig> config)
        : _server(std::move(server)), _levels(std::move(levels)), _config(std::move(config)) {}
    Observable<Unit> Do(int mapId, int levelId);  // one answer serves all who ask before the level begins
    void LevelBegins() { _asked = Nothing; }
    bool HasMap(int level, Board::LevelType kind) override;

private:
    struct Asked {
        int level;
        ReplaySubject<Unit> answer;
    };
    Observable<Unit> Fetch(int mapId, int levelId);

    std::shared_ptr<BackendSubLevelsApi> _server;
    std::shared_ptr<HexSubLevelConfigurationService> _levels;
    std::shared_ptr<HexGameConfig> _config;
    Maybe<Asked> _asked;
    std::set<int> _refused;  // the server has none for them
    Lifetime _life;
};

}  // namespace Vandrel::Hex
