#include "foundation/accessor.h"

namespace Vandrel {
namespace {

// Never destroyed: accessors work until the very end.
std::map<std::string, std::function<std::shared_ptr<void>()>, std::less<>>& Rows() {
    static auto& rows = *new std::map<std::string, std::function<std::shared_ptr<void>()>, std::less<>>;
    return rows;
}

}  // namespace

std::shared_ptr<void> AccessorTable::Get(const char* name) {
    const auto found = Rows().find(name);
    if (found == Rows().end()) throw std::logic_error(std::string("nobody provides ") + name);
    const auto make = found->second;  // a copy: what it does may provide further ones
    return make();
}

void AccessorTable::Provide(const char* name, std::function<std::shared_ptr<void>()> make) { Rows().insert_or_assign(name, std::move(make)); }

bool AccessorTable::Provided(const char* name) { return Rows().find(name) != Rows().end(); }

}  // namespace Vandrel
