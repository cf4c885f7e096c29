#pragma once

namespace Vandrel {

class SinglePlayerRankProvider {
public:
    static int GetRank(int highscore) {  // 1 to 6
        int rank = 1;
        for (const int from : {70, 150, 280, 430, 600}) rank += highscore >= from;
        return rank;
    }
};

}  // namespace Vandrel
