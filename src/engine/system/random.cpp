#include <sys/random.h>

#include "engine/application.h"

namespace Vandrel {

namespace {

std::uint64_t FromMachine() {
    std::uint64_t bits = 0;
    while (::getrandom(&bits, sizeof bits, 0) != sizeof bits) {}
    return bits;
}

struct Source {
    std::uint64_t state = FromMachine();
    bool seeded = false;

    std::uint64_t Next() {  // splitmix64
        std::uint64_t z = state += 0x9E3779B97F4A7C15u;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
        return z ^ (z >> 31);
    }
};

Source& Shared() {
    static Source source;
    return source;
}

}  // namespace

void Random::Seed(std::uint64_t seed) {
    Shared().state = seed;
    Shared().seeded = true;
}

int Random::Below(int end) { return Between(0, end); }

// One draw a call, whatever the range: what follows doesn't depend on it.
int Random::Between(int first, int end) {
    std::uint64_t bits = Shared().Next() >> 32;
    if (end <= first) return first;
    std::uint64_t count = static_cast<std::uint64_t>(std::int64_t(end) - first);
    return static_cast<int>(first + static_cast<std::int64_t>(bits * count >> 32));
}

float Random::Real(float from, float to) {
    double part = static_cast<double>(Shared().Next() >> 11) / static_cast<double>((1ull << 53) - 1);
    return static_cast<float>(from + (to - from) * part);
}

// Names players and devices, so nobody may guess one from the course of a game: only a seed makes it repeatable.
std::string Random::Guid() {
    auto eight = [] { return Shared().seeded ? Shared().Next() : FromMachine(); };
    std::uint64_t high = (eight() & ~0xF000ull) | 0x4000, low = (eight() & ~(3ull << 62)) | (1ull << 63);
    std::string out;
    for (std::uint64_t part : {high, low})
        for (int shift = 60; shift >= 0; shift -= 4) {
            if (out.size() == 8 || out.size() == 13 || out.size() == 18 || out.size() == 23) out += '-';
            out += "0123456789abcdef"[part >> shift & 15];
        }
    return out;
}

}  // namespace Vandrel
