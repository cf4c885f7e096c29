#include "foundation/collections.h"

#include "foundation/numbers.h"

namespace Vandrel {

std::string ToListString(const std::vector<std::string>& items) {
    std::string text = "[";
    for (std::size_t i = 0; i < items.size(); ++i) text += (i ? "],[" : "") + items[i];
    return text + "]";
}

bool SameIgnoringCase(std::string_view a, std::string_view b) { return a.size() == b.size() && Lowered(a) == Lowered(b); }

}  // namespace Vandrel
