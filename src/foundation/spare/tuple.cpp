#include "spare/tuple.h"

namespace Vandrel {

// Pairs are joined first, then pairs of pairs, so that neighbours weigh alike.
std::int32_t CombineHashes(const std::int32_t* hashes, std::size_t count) {
    std::vector<std::uint32_t> level(hashes, hashes + count);
    while (level.size() > 1) {
        std::vector<std::uint32_t> next;
        for (std::size_t i = 0; i + 1 < level.size(); i += 2) next.push_back((level[i] * 33) ^ level[i + 1]);
        if (level.size() % 2) next.push_back(level.back());
        level = std::move(next);
    }
    return level.empty() ? 0 : static_cast<std::int32_t>(level.front());
}

}  // namespace Vandrel
