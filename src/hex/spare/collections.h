#pragma once

#include <queue>

#include "foundation/collections.h"

namespace Vandrel::Hex {

template <class List, class F>
const List& Do(const List& items, F action) {
    for (const auto& item : items) action(item);
    return items;
}

template <class T, class F>
T FirstOrElse(const std::vector<T>& items, F fits, T fallback) {
    const auto found = std::find_if(items.begin(), items.end(), fits);
    return found == items.end() ? fallback : *found;
}
template <class T>
T FirstOrElse(const std::vector<T>& items, T fallback) {
    return items.empty() ? fallback : items.front();
}

template <class T>
T PickOne(const std::vector<T>& items) {  // any of them; throws where there is none
    return items.at(items.empty() ? 0 : std::size_t(Random::Below(int(items.size()))));
}
template <class T>
std::vector<T> PickManyRepeated(const std::vector<T>& items, int amount) {  // the same one may come again
    std::vector<T> picked;
    while (int(picked.size()) < amount) picked.push_back(PickOne(items));
    return picked;
}

template <class T>
std::queue<T> ToQueue(const std::vector<T>& items) {
    return std::queue<T>({items.begin(), items.end()});
}

}  // namespace Vandrel::Hex
