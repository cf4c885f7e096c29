#include "wiring.h"

namespace {

std::vector<Wiring>& All() {
    static std::vector<Wiring> all;
    return all;
}

}  // namespace

Wiring::Wiring(const char* name, void (*join)()) : _name(name), _join(join) { All().push_back(*this); }

void Wiring::JoinAll() {
    static bool joined = false;
    if (std::exchange(joined, true)) return;
    std::sort(All().begin(), All().end(), [](const Wiring& a, const Wiring& b) { return std::string_view(a._name) < b._name; });
    for (const Wiring& one : All()) one._join();
}
