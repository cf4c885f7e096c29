#pragma once

#include "board/level_type.h"
#include "shell/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Board {

// Which kinds of level have been explained, to anybody who plays on this device.
class ILevelTutorials {
public:
    virtual ~ILevelTutorials() = default;
    virtual bool Get(LevelType levelType) = 0;
    virtual Observable<Unit> MarkAsSeen(LevelType levelType) = 0;
};

}  // namespace Vandrel::Board

namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Board::ILevelTutorials> LevelTutorials{"RepositoryProvider.LevelTutorials"};
}
