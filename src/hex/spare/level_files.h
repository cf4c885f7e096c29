#pragma once

#include "engine/asset.h"
#include "logic/state/backend_sublevels.h"

namespace Vandrel::Hex {

// Levels that a server would send, from a file below assets/.
class LevelDtoLoaderFromPath {
public:
    LevelDTO GetLevelDtoForPath(const std::string& path) const;  // "Levels/maps/1.json"; throws where there is none
};

// The same as an asset: `LevelDTOScriptableObject file=Levels/maps/1.json`.
class LevelDTOScriptableObject final : public Asset {
public:
    const LevelDTO& AsLevelDTO() const { return _level; }
    void ParseData(const LevelDTO& dto) { _level = dto; }

private:
    void OnLoaded() override { _level = LevelDtoLoaderFromPath().GetLevelDtoForPath(_file); }
    std::string _file = Field("file", &_file);
    LevelDTO _level;
};

}  // namespace Vandrel::Hex
