#include "foundation/type_key.h"

namespace Vandrel {

// The compiler's signature ends in "[with T = Vandrel::Shop::Cart]".
std::string TypeKey::FullName() const {
    std::string_view text = _signature;
    const std::size_t from = text.find("T = ");
    if (from == std::string_view::npos) return std::string(text);
    text.remove_prefix(from + 4);
    if (text.ends_with(']')) text.remove_suffix(1);
    return std::string(text);
}

std::string TypeKey::SimpleName() const {
    const std::string full = FullName();
    std::size_t start = 0;
    int depth = 0;  // "::" inside <...> or (...) belongs to an argument, not to the name
    for (std::size_t i = 0; i < full.size(); ++i) {
        if (full[i] == '<' || full[i] == '(') ++depth;
        if (full[i] == '>' || full[i] == ')') --depth;
        if (depth == 0 && full.compare(i, 2, "::") == 0) start = i + 2;
    }
    return full.substr(start);
}

}  // namespace Vandrel
