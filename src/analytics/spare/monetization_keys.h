#pragma once

#include <algorithm>
#include <map>

namespace Vandrel::Analytics {

// How reports call what a product's tag stands for.
inline const std::map<std::string, std::string> MonetizationKeys{
    {"coins", "gold"}, {"gold", "gold"}, {"right_answer", "right_answer"}, {"starterpack", "pack"}, {"pack", "pack"}};

// A product of a campaign is told apart.
inline std::string MonetizationKeyFor(const std::string& tag, const std::vector<std::string>& productTags) {
    return std::ranges::find(productTags, "promo") == productTags.end() ? tag : "promo_" + tag;
}

}  // namespace Vandrel::Analytics
