#include "spare/small_services.h"

namespace Vandrel::Board {

Observable<int> StarsIntervalCalculator::GetWonStars(int fromLevel, int toLevel) {
    return _stars->GetAllStarsInMemory().Select([fromLevel, toLevel](const std::vector<StarsByLevel>& all) {
        int sum = 0;
        for (const StarsByLevel& stars : all)
            if (fromLevel <= stars.LevelNumber && stars.LevelNumber <= toLevel) sum += stars.StarsCollected;
        return sum;
    });
}

}  // namespace Vandrel::Board
