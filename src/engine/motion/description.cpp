/*
 * Answers questions about an animator's description: what a track's value is at a given moment,
 * which state a name means, and whether one state can lead to another. Values are computed afresh
 * from the time and the object's own amount, so nothing is kept between calls. With makes a
 * changed copy and leaves both descriptions as they were.
 */
#include "motion/description.h"

namespace Vandrel {

// Rests on the order of the enum: an aspect added from Size on counts as replacing.
bool Replaces(Aspect aspect) { return aspect >= Aspect::Size; }

Amount Rest(Aspect aspect) {
    if (Replaces(aspect) && aspect != Aspect::Size) return {NAN, NAN, NAN, NAN};
    if (aspect == Aspect::Scale || aspect == Aspect::Alpha) return {1, 1, 1, 1};
    return {};
}

namespace {

// Works number by number: where an end is not a number, the object's own one stands in. With from
// unset, own 1, to 3 and part 0.5 it gives 2. Parts 0 and 1 return the ends themselves, free of
// rounding.
Amount Mixed(const Amount& from, const Amount& to, const Amount& own, float part) {
    Amount out{};
    for (std::size_t i = 0; i < out.size(); ++i) {
        float a = std::isnan(from[i]) ? own[i] : from[i], b = std::isnan(to[i]) ? own[i] : to[i];
        out[i] = part == 0 ? a : part == 1 ? b : a + (b - a) * part;
    }
    return out;
}

}  // namespace

Amount Track::At(float seconds, const Amount& own) const {
    if (!keys.empty()) {
        // Needs keys sorted by time. With keys at 0, 0.5 and 1 and seconds 0.75, next ends at 2
        // and the part is 0.5. A key at exactly `seconds` counts as passed, so the division below
        // can't be by zero.
        std::size_t next = 0;
        while (next < keys.size() && keys[next].at <= seconds) ++next;
        if (next == 0) return Mixed(keys[0].value, keys[0].value, own, 0);
        const MotionKey& a = keys[next - 1];
        if (next == keys.size() || aspect == Aspect::Active) return Mixed(a.value, a.value, own, 0);
        return Mixed(a.value, keys[next].value, own, Eased(ease, (seconds - a.at) / (keys[next].at - a.at)));
    }
    // A length of 0 or less jumps to the end at the start. The part isn't capped: it passes 1 once
    // the length is over.
    float part = seconds < start ? 0 : length > 0 ? (seconds - start) / length : 1;
    return Mixed(from, to, own, Shaped(shape, ease, times, part));
}

// Two unset numbers count as the same here, though NAN differs from itself.
bool Track::Moves() const {
    auto same = [](const Amount& a, const Amount& b) {
        for (std::size_t i = 0; i < a.size(); ++i)
            if (a[i] != b[i] && !(std::isnan(a[i]) && std::isnan(b[i]))) return false;
        return true;
    };
    for (const MotionKey& key : keys)
        if (!same(key.value, keys[0].value)) return true;
    return keys.empty() && !same(from, to);
}

int AnimatorLayer::Find(const std::string& state) const {
    for (std::size_t i = 0; i < states.size(); ++i)
        if (states[i].name == state) return static_cast<int>(i);
    return -1;
}

// Conditions are ignored. `from` isn't marked as seen, so a state reaches itself only if some
// transition leads to it.
bool AnimatorLayer::Reaches(int from, int to) const {
    std::vector<bool> seen(states.size());
    std::vector<int> open{from};
    auto visit = [&](const Transition& way) {
        if (!seen[way.to]) open.push_back(way.to);
        seen[way.to] = true;
    };
    for (const Transition& way : fromAny) visit(way);
    while (!open.empty() && !seen[to]) {
        int state = open.back();
        open.pop_back();
        for (const Transition& way : states[state].exits) visit(way);
    }
    return seen[to];
}

int Description::FindParameter(const std::string& name) const {
    for (std::size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].name == name) return static_cast<int>(i);
    return -1;
}

std::pair<int, int> Description::Find(const std::string& state) const {
    for (std::size_t i = 0; i < layers.size(); ++i) {
        const std::string& layer = layers[i].name;
        bool whole = state.size() > layer.size() && state.starts_with(layer) && state[layer.size()] == '.';
        int found = layers[i].Find(whole ? state.substr(layer.size() + 1) : state);
        if (found >= 0) return {static_cast<int>(i), found};
    }
    return {-1, -1};
}

Description Description::With(const Description& other) const {
    Description out = *this;
    std::vector<int> place;  // of the other's objects in this list
    for (const std::string& object : other.objects) {
        auto at = std::find(out.objects.begin(), out.objects.end(), object);
        // Taken before the push: for a missing object it is the old size, which is the index it is
        // about to get.
        place.push_back(static_cast<int>(at - out.objects.begin()));
        if (at == out.objects.end()) out.objects.push_back(object);
    }
    for (AnimatorLayer& layer : out.layers)
        for (AnimatorState& state : layer.states) {
            // Names, exits and the order of states stay this description's own, so state indices
            // hold for both.
            auto [otherLayer, found] = other.Find(state.name);
            if (found < 0) continue;
            const AnimatorState& from = other.layers[otherLayer].states[found];
            state.length = from.length;
            state.loop = from.loop;
            state.tracks = from.tracks;
            state.events = from.events;
            for (Track& track : state.tracks) track.object = place[track.object];
        }
    return out;
}

}  // namespace Vandrel
