/*
 * Reads the placement words of a template line, merges placements and applies the result to a
 * scene object. The fields are optional, so a value that wasn't written stays distinct from a
 * default: Override copies only what was set, and ApplyTo fills in the defaults at the end. Read
 * takes one keyword with its arguments. It returns false for a word that isn't its own and throws
 * when a known word lacks what it needs.
 */
#include <charconv>

#include "scene/internals.h"
#include "templates/recipe.h"

namespace Vandrel {

namespace {

// Any fault gives an empty list, which can't be confused with a result, as a good text has at
// least one number. A trailing separator is a fault too: '1,' fails when the loop looks for a
// number at the end.
std::vector<float> Numbers(const std::string& text, char between) {
    std::vector<float> numbers;
    for (const char *at = text.data(), *end = at + text.size();; ++at) {
        float number = 0;
        const auto read = std::from_chars(at, end, number);
        if (read.ec != std::errc() || !std::isfinite(number)) return {};
        numbers.push_back(number);
        at = read.ptr;
        if (at == end) return numbers;
        if (*at != between) return {};
    }
}

// Takes the words behind a keyword. It moves the caller's index, which ends on the last word
// taken, so the caller's own ++ leads to the next keyword.
class Arguments {
public:
    Arguments(const std::vector<FileWord>& words, std::size_t& i) : _words(words), _i(i), _word(words[i].Text()) {}

    std::vector<float> Take(std::size_t count, char between = ',') {
        std::vector<float> numbers = TakeIfThere(count, between);
        if (numbers.empty()) {
            // Indexed by count; the callers ask for 1, 2 or 4 numbers.
            const char* shapes[] = {"", "a number", between == 'x' ? "WxH" : "x,y", "", "four numbers a,b,c,d"};
            throw std::runtime_error("'" + _word + "' needs " + shapes[count] + " after it");
        }
        return numbers;
    }
    // Leaves the index alone when the next word doesn't fit. In 'at top inactive' the position is
    // thus missing, and 'inactive' is still there for the next Read.
    std::vector<float> TakeIfThere(std::size_t count, char between = ',') {
        if (_i + 1 >= _words.size() || !_words[_i + 1].IsPlain()) return {};
        std::vector<float> numbers = Numbers(_words[_i + 1].Text(), between);
        if (numbers.size() != count) return {};
        ++_i;
        return numbers;
    }
    Vec2 TakePair(char between = ',') {
        const std::vector<float> n = Take(2, between);
        return {n[0], n[1]};
    }
    std::string TakeWord() {
        if (_i + 1 >= _words.size() || !_words[_i + 1].IsPlain()) throw std::runtime_error("'" + _word + "' needs a word after it");
        return _words[++_i].Text();
    }

private:
    const std::vector<FileWord>& _words;
    std::size_t& _i;
    std::string _word;
};

Vec2 AnchorNamed(const std::string& name) {
    // Fractions of the surrounding area, with y growing upwards: top is 1.
    static const std::map<std::string, Vec2> anchors{{"centre", {0.5f, 0.5f}}, {"top", {0.5f, 1}},      {"bottom", {0.5f, 0}},
                                                     {"left", {0, 0.5f}},      {"right", {1, 0.5f}},    {"top-left", {0, 1}},
                                                     {"top-right", {1, 1}},    {"bottom-left", {0, 0}}, {"bottom-right", {1, 0}}};
    const auto found = anchors.find(name);
    if (found == anchors.end()) throw std::runtime_error("'" + name + "' is no anchor: centre, top, bottom-left, ...");
    return found->second;
}

}  // namespace

bool Placement::Read(const std::vector<FileWord>& words, std::size_t& i) {
    if (!words[i].IsPlain()) return false;
    const std::string& word = words[i].Text();
    Arguments next(words, i);
    if (word == "at") {
        at = AnchorNamed(next.TakeWord());
        const std::vector<float> n = next.TakeIfThere(2);
        position = n.empty() ? Vec2() : Vec2{n[0], n[1]};
    } else if (word == "size") {
        size = next.TakePair('x');
    } else if (word == "fill") {
        std::vector<float> n = next.TakeIfThere(4);
        if (n.empty()) n = {0, 0, 0, 0};
        // The order is left, bottom, right, top. 'fill 10,20,30,40' gives stretchX 10,30 and
        // stretchY 20,40, that is, the margins at the low and the high end of each axis.
        stretchX = {n[0], n[2]};
        stretchY = {n[1], n[3]};
    } else if (word == "stretch-x") {
        stretchX = next.TakePair();
    } else if (word == "stretch-y") {
        stretchY = next.TakePair();
    } else if (word == "anchors" || word == "offsets") {
        const bool isAnchors = word == "anchors";
        const std::vector<float> n = next.Take(4);
        (isAnchors ? anchors : offsets) = std::array<Vec2, 2>{Vec2{n[0], n[1]}, Vec2{n[2], n[3]}};
    } else if (word == "pivot") {
        pivot = next.TakePair();
    } else if (word == "scale") {
        std::vector<float> n = next.TakeIfThere(2);
        if (n.empty()) n = next.Take(1);
        // 'scale 2' has one number, which is both first and last, and gives 2,2.
        scale = Vec2{n[0], n.back()};
    } else if (word == "rotation") {
        rotation = next.Take(1)[0];
    } else if (word == "near") {
        near = true;
    } else if (word == "inactive") {
        active = false;
    } else if (word == "active") {
        active = true;
    } else {
        return false;
    }
    return true;
}

void Placement::Override(const Placement& later) {
    const auto take = [](auto& to, const auto& from) {
        if (from) to = from;
    };
    // A new way to place an object takes the place of the old one.
    if (later.at || later.anchors || (later.stretchX && later.stretchY)) {
        at = position = stretchX = stretchY = std::nullopt;
        anchors = offsets = std::nullopt;
        pivot = std::nullopt;
    }
    take(at, later.at);
    take(position, later.position);
    take(size, later.size);
    take(stretchX, later.stretchX);
    take(stretchY, later.stretchY);
    take(anchors, later.anchors);
    take(offsets, later.offsets);
    take(pivot, later.pivot);
    take(scale, later.scale);
    take(rotation, later.rotation);
    take(active, later.active);
    take(near, later.near);
}

void Placement::ApplyTo(SceneObject& object) const {
    Vec2 min = at.value_or(Vec2{0.5f, 0.5f}), max = min;
    // Later lines win: anchors replace the point from 'at', and a stretch then replaces its own
    // axis of either.
    if (anchors) std::tie(min, max) = std::tie((*anchors)[0], (*anchors)[1]);
    if (stretchX) min.x = 0, max.x = 1;
    if (stretchY) min.y = 0, max.y = 1;
    Vec2 middle = at.value_or(Vec2{0.5f, 0.5f});
    if (stretchX && stretchY) middle = {0.5f, 0.5f};
    SceneInternals::KeepNear(object, near.value_or(false));
    object.SetAnchors(min, max);
    // Without a pivot the object hangs by the point it is anchored to: 'at top-left' gives the
    // pivot 0,1.
    object.SetPivot(pivot.value_or(middle));
    // With explicit anchors the default is no extra size, so that the object spans just the area
    // between them.
    object.SetSizeDelta(size.value_or(anchors ? Vec2() : Vec2{100, 100}));
    object.SetAnchoredPosition(position.value_or(Vec2()));
    // Read back only after size and position are set, so that an axis without a stretch keeps what
    // these gave it.
    Vec2 low = object.OffsetMin(), high = object.OffsetMax();
    if (offsets) std::tie(low, high) = std::tie((*offsets)[0], (*offsets)[1]);
    // Margins count inwards, offsets upwards, hence the minus at the high end: 'stretch-x 10,30'
    // gives offsets 10 and -30.
    if (stretchX) low.x = stretchX->x, high.x = -stretchX->y;
    if (stretchY) low.y = stretchY->x, high.y = -stretchY->y;
    if (offsets || stretchX || stretchY) object.SetOffsets(low, high);
    object.SetScale(scale.value_or(Vec2{1, 1}));
    object.SetRotation(rotation.value_or(0));
}

}  // namespace Vandrel
