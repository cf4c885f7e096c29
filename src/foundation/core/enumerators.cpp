#include "foundation/enumerators.h"

#include "foundation/numbers.h"

namespace Vandrel {

Maybe<int> PlaceInList(std::string_view enumerators, std::string_view name) {
    const std::string wanted = Lowered(Trimmed(name));
    enumerators.remove_prefix(enumerators.find("Values = ") + 10);
    enumerators.remove_suffix(2);
    int place = 0;
    for (const std::string& one : Split(enumerators, ',')) {
        const std::string_view full = Trimmed(one);
        if (full.front() != '(' && Lowered(full.substr(full.rfind(':') + 1)) == wanted) return place;  // else there is none at this place
        ++place;
    }
    return Nothing;
}

}  // namespace Vandrel
