#pragma once

#include "streams/maybe.h"

namespace Vandrel {

// A table whose lookup answers with an optional value. Keys keep the order in which they came. A value: copies are
// tables of their own.
//
//   auto prices = Map<std::string, int>::Of({{"hat", 50}, {"coat", 120}});
//   int price = prices.Get("hat").ValueOr(0);
template <class K, class V>
class Map {
public:
    using Entry = std::pair<K, V>;

    static Map Empty() { return {}; }
    // Of a key that comes twice the last value counts.
    static Map Of(std::initializer_list<Entry> entries) {
        Map map;
        for (const Entry& entry : entries) map.Put(entry.first, entry.second);
        return map;
    }
    template <class Dictionary>
    static Map ToMap(const Dictionary& dictionary) {
        Map map;
        for (const auto& [key, value] : dictionary) map.Put(key, value);
        return map;
    }

    bool IsEmpty() const { return _entries.empty(); }
    int Size() const { return static_cast<int>(_entries.size()); }
    bool ContainsKey(const K& key) const { return _places.count(key) > 0; }
    // Nothing too for an empty pointer or a handle to what is gone.
    Maybe<V> Get(const K& key) const {
        const auto found = _places.find(key);
        if (found == _places.end()) return Nothing;
        const V& value = _entries[found->second].second;
        if constexpr (requires { value.Present(); }) {
            if (!value.Present()) return Nothing;
        } else if constexpr (requires { value == nullptr; }) {
            if (value == nullptr) return Nothing;
        }
        return value;
    }
    void Put(const K& key, V value) {
        const auto [found, added] = _places.try_emplace(key, _entries.size());
        if (added) _entries.emplace_back(key, std::move(value));
        else _entries[found->second].second = std::move(value);
    }
    const V& operator[](const K& key) const {  // throws std::out_of_range
        return _entries[_places.at(key)].second;
    }
    Maybe<V> Remove(const K& key) {
        const auto found = _places.find(key);
        if (found == _places.end()) return Nothing;
        const Maybe<V> value = Get(key);
        const std::size_t place = found->second;
        _places.erase(found);
        _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(place));
        for (auto& [other, at] : _places)
            if (at > place) --at;
        return value;
    }

    std::vector<K> Keys() const {
        std::vector<K> keys;
        for (const Entry& entry : _entries) keys.push_back(entry.first);
        return keys;
    }
    std::vector<V> Values() const {
        std::vector<V> values;
        for (const Entry& entry : _entries) values.push_back(entry.second);
        return values;
    }
    // action(key, value), on a copy: it may change the table.
    template <class F>
    void ForEach(F action) const {
        for (const Entry& entry : std::vector<Entry>(_entries)) action(entry.first, entry.second);
    }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

private:
    std::vector<Entry> _entries;
    std::unordered_map<K, std::size_t> _places;
};

// All items by the key that keyOf(item) gives, in their order.
template <class F, class List>
auto GroupBy(const List& items, F keyOf) {
    using V = std::remove_cvref_t<decltype(*items.begin())>;
    using K = std::remove_cvref_t<decltype(keyOf(*items.begin()))>;
    Map<K, std::vector<V>> groups;
    for (const V& item : items) {
        std::vector<V> group = groups.Get(keyOf(item)).ValueOr({});
        group.push_back(item);
        groups.Put(keyOf(item), std::move(group));
    }
    return groups;
}

}  // namespace Vandrel
