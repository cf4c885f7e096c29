#pragma once

#include "engine/application.h"

namespace Vandrel {

// Position of the first item that fits, or -1.
template <class List, class F>
int IndexOf(const List& items, F fits) {
    int index = 0;
    for (const auto& item : items) {
        if (fits(item)) return index;
        ++index;
    }
    return -1;
}

// Runs of that many items, the last one shorter.
template <class T>
std::vector<std::vector<T>> ChunkBy(const std::vector<T>& items, int chunkSize) {
    if (chunkSize <= 0) throw std::invalid_argument("runs need at least one item");
    std::vector<std::vector<T>> chunks;
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (i % static_cast<std::size_t>(chunkSize) == 0) chunks.emplace_back();
        chunks.back().push_back(items[i]);
    }
    return chunks;
}

// In place, with the program's random source.
template <class T>
void Shuffle(std::vector<T>& items) {
    for (std::size_t i = 0; i + 1 < items.size(); ++i)
        std::swap(items[i], items[static_cast<std::size_t>(Random::Between(static_cast<int>(i), static_cast<int>(items.size())))]);
}
template <class T>
std::vector<T> Shuffled(std::vector<T> items) {
    Shuffle(items);
    return items;
}

// With a generator of the caller's own, such as std::mt19937, for an order that can be had again.
template <class T, class Generator>
std::vector<T> Shuffled(std::vector<T> items, Generator& random) {
    for (std::size_t i = 0; i < items.size(); ++i) std::swap(items[i], items[i + random() % (items.size() - i)]);
    return items;
}

// "[1],[2],[3]"
std::string ToListString(const std::vector<std::string>& items);

// The names of an enum's values. Whoever wants them by name puts a function beside the enum:
//
//   const EnumTable<Tile>& TableOf(Tile);
template <class E>
struct EnumEntry {
    E value;
    const char* name;
    const char* description = nullptr;
};
template <class E>
using EnumTable = std::vector<EnumEntry<E>>;

bool SameIgnoringCase(std::string_view a, std::string_view b);  // ASCII letters

template <class E>
E EnumParseIgnoreCase(std::string_view text) {  // throws std::invalid_argument
    for (const EnumEntry<E>& entry : TableOf(E()))
        if (SameIgnoringCase(entry.name, text)) return entry.value;
    throw std::invalid_argument("no value of that name: " + std::string(text));
}
template <class E>
std::string GetDescription(E value, const std::string& defaultValue) {
    for (const EnumEntry<E>& entry : TableOf(E()))
        if (entry.value == value && entry.description) return entry.description;
    return defaultValue;
}
template <class E>
std::vector<E> GetValues() {
    std::vector<E> values;
    for (const EnumEntry<E>& entry : TableOf(E())) values.push_back(entry.value);
    return values;
}

}  // namespace Vandrel
