#pragma once

// Two pixels at a time in sixteen bit lanes, by the compiler's own vectors: quick on every processor.
namespace Vandrel::Lanes {

typedef std::uint8_t Bytes __attribute__((vector_size(8)));
typedef std::uint16_t Shorts __attribute__((vector_size(16)));

inline Shorts Wide(const std::uint32_t* two) {
    Bytes b;
    __builtin_memcpy(&b, two, 8);
    return __builtin_convertvector(b, Shorts);
}
inline Shorts Wide(std::uint32_t one, std::uint32_t two) {
    const std::uint32_t both[2] = {one, two};
    return Wide(both);
}
inline void Store(std::uint32_t* two, Shorts s) {
    const Bytes b = __builtin_convertvector(s, Bytes);
    __builtin_memcpy(two, &b, 8);
}
inline std::uint32_t First(Shorts s) {
    const Bytes b = __builtin_convertvector(s, Bytes);
    std::uint32_t one;
    __builtin_memcpy(&one, &b, 4);
    return one;
}
inline Shorts Alphas(Shorts s) { return __builtin_shuffle(s, Shorts{3, 3, 3, 3, 7, 7, 7, 7}); }
inline Shorts Turned(Shorts s) { return __builtin_shuffle(s, Shorts{4, 5, 6, 7, 0, 1, 2, 3}); }
inline Shorts All(int value) { return Shorts{} + std::uint16_t(value); }
// 0..255 to 0..256, so that 255 leaves all as it is
inline Shorts Full(Shorts s) { return s + (s >> 7); }

}  // namespace Vandrel::Lanes
