#include "spare/level_files.h"

#include "engine/resources.h"

namespace Vandrel::Hex {

LevelDTO LevelDtoLoaderFromPath::GetLevelDtoForPath(const std::string& path) const {
    const Maybe<std::string> text = Resources::Text(path);
    if (!text) throw std::runtime_error("there is no file " + path);
    return FromJson<LevelDTO>(*text);
}

}  // namespace Vandrel::Hex
