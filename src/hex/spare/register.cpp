#include "spare/register.h"

#include "engine/scene.h"
#include "spare/level_files.h"

namespace Vandrel::Hex {

void RegisterSpare() { Classes::DataAsset<LevelDTOScriptableObject>("LevelDTOScriptableObject"); }

}  // namespace Vandrel::Hex
