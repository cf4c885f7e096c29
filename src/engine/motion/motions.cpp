/*
 * Turns the words of one written motion into a Track. ReadMotion looks up the name in a fixed
 * table, takes the defaults found there and lets each key=value word override them, with Value
 * reading the text as the track's aspect demands. What was left unsaid depends on which ends were
 * given, so it is settled after the last word. Bad input goes to Words::Fail, and the code counts
 * on that not to return.
 */
#include "motion/motions.h"

#include "engine/field.h"

namespace Vandrel {

namespace {

constexpr float Own = NAN;

// The words by which authors call motions, with what they do when nothing else is said. `arrive` and `leave` are the
// easings of those that end at rest, and of those that lead away from it.
struct Stock {
    const char* name;
    Aspect aspect;
    Shape shape;
    Amount from, to;
    float times;
    Ease arrive, leave;
};
const Amount Same{Own, Own, Own, Own};
// Numbers left out of an Amount are 0, not Own. Where both ends are Same, as in "fade", the motion
// does nothing until the author gives an end or keys, and ReadMotion turns it down without them.
const Stock Motions[] = {
    {"pop", Aspect::Scale, Shape::Line, {0.8f, 0.8f}, Same, 1, Ease::BackOut, Ease::In},
    {"slide", Aspect::Position, Shape::Line, Same, Same, 1, Ease::Out, Ease::In},
    {"fade", Aspect::Alpha, Shape::Line, Same, Same, 1, Ease::Linear, Ease::Linear},
    {"turn", Aspect::Rotation, Shape::Line, Same, Same, 1, Ease::Out, Ease::In},
    {"spin", Aspect::Rotation, Shape::Line, Same, {-360}, 1, Ease::Linear, Ease::Linear},
    {"shake", Aspect::Position, Shape::Shake, Same, {12, 0}, 3, Ease::Linear, Ease::Linear},
    {"pulse", Aspect::Scale, Shape::Wave, Same, {1.05f, 1.05f}, 1, Ease::Linear, Ease::Linear},
    {"sway", Aspect::Rotation, Shape::Sway, Same, {2}, 1, Ease::Linear, Ease::Linear},
    {"bob", Aspect::Position, Shape::Wave, Same, {0, 12}, 1, Ease::Linear, Ease::Linear},
    {"hop", Aspect::Position, Shape::Hop, Same, {0, 120}, 1, Ease::Linear, Ease::Linear},
    {"spring", Aspect::Scale, Shape::Spring, {0.8f, 0.8f}, Same, 2, Ease::Linear, Ease::Linear},
    {"squash", Aspect::Scale, Shape::Spring, {1.15f, 0.85f}, Same, 2, Ease::Linear, Ease::Linear},
    {"flip", Aspect::Scale, Shape::Wave, Same, {0, 1}, 1, Ease::Out, Ease::In},
    {"blink", Aspect::Alpha, Shape::Wave, Same, {0.3f}, 1, Ease::Linear, Ease::Linear},
    {"flash", Aspect::Flash, Shape::Line, {1}, Same, 1, Ease::Out, Ease::Linear},
    {"grey", Aspect::Grey, Shape::Line, Same, {1}, 1, Ease::Linear, Ease::Linear},
    {"count", Aspect::Count, Shape::Line, {0}, Same, 1, Ease::Out, Ease::Linear},
    {"show", Aspect::Active, Shape::Line, {0}, {1}, 1, Ease::Linear, Ease::Linear},
    {"hide", Aspect::Active, Shape::Line, {1}, {0}, 1, Ease::Linear, Ease::Linear},
    {"position", Aspect::Position, Shape::Line, Same, Same, 1, Ease::InOut, Ease::InOut},
    {"scale", Aspect::Scale, Shape::Line, Same, Same, 1, Ease::InOut, Ease::InOut},
    {"rotation", Aspect::Rotation, Shape::Line, Same, Same, 1, Ease::InOut, Ease::InOut},
    {"alpha", Aspect::Alpha, Shape::Line, Same, Same, 1, Ease::Linear, Ease::Linear},
    {"size", Aspect::Size, Shape::Line, Same, Same, 1, Ease::InOut, Ease::InOut},
    {"tint", Aspect::Tint, Shape::Line, Same, Same, 1, Ease::Linear, Ease::Linear},
    {"fill", Aspect::Fill, Shape::Line, Same, Same, 1, Ease::InOut, Ease::InOut},
    {"active", Aspect::Active, Shape::Line, Same, Same, 1, Ease::Linear, Ease::Linear},
};

const std::pair<const char*, Ease> Eases[] = {
    {"linear", Ease::Linear},    {"in", Ease::In},         {"out", Ease::Out}, {"in-out", Ease::InOut}, {"back-in", Ease::BackIn},
    {"back-out", Ease::BackOut}, {"bounce", Ease::Bounce},
};

// Only colours are read through it, and they need no names of a template.
class NoTemplate : public FieldSource {
    Ref<SceneObject> ObjectNamed(std::string_view) const override { throw std::runtime_error("no objects here"); }
    std::shared_ptr<Asset> AssetNamed(std::string_view) const override { throw std::runtime_error("no assets here"); }
};

// Points into the table, or is null for an unknown name; IsMotion rests on that.
const Stock* Find(const std::string& name) {
    for (const Stock& stock : Motions)
        if (name == stock.name) return &stock;
    return nullptr;
}

// Needs the track's aspect to be set already. It may also change the track's measure, which is one
// for the whole track: a side or a percentage sets it, plain numbers leave it as it was.
Amount Value(const std::string& word, Track& track) {
    // Numbers that the word doesn't give stay at rest: a rotation of "90" becomes 90, 0, 0, 0.
    Amount out = Rest(track.aspect);
    if (track.aspect == Aspect::Tint) {
        Colour colour;
        ReadField(colour, word, NoTemplate());
        return {float(colour.r), float(colour.g), float(colour.b), float(colour.a)};
    }
    if (track.aspect == Aspect::Active) return {word == "true" ? 1 : word == "false" ? 0 : Words::Number(word)};
    if (track.aspect == Aspect::Position) {
        const std::pair<const char*, Amount> sides[] = {{"left", {-1, 0}}, {"right", {1, 0}}, {"above", {0, 1}}, {"below", {0, -1}}};
        // A side is a whole step in stage measure: "left" gives -1, 0.
        for (auto& [name, value] : sides)
            if (word == name) return track.measure = Measure::Stage, value;
    }
    std::size_t comma = word.find(',');
    std::string parts[] = {word.substr(0, comma), comma == std::string::npos ? "" : word.substr(comma + 1)};
    bool two = track.aspect == Aspect::Position || track.aspect == Aspect::Scale || track.aspect == Aspect::Size;
    // Scale may be given as one number, which then serves both axes: "0.5" means 0.5, 0.5.
    // Position and size need both.
    if (two && parts[1].empty() && track.aspect != Aspect::Scale) Words::Fail("'" + word + "' should be two numbers: x,y");
    if (!two && !parts[1].empty()) Words::Fail("'" + word + "' should be one number");
    for (int i = 0; i < (two ? 2 : 1); ++i) {
        std::string& part = parts[i].empty() ? parts[0] : parts[i];
        bool share = track.aspect == Aspect::Position && part.ends_with('%');
        // The sign is cut off before the number is read: "-50%,0" gives -0.5, 0 in the object's
        // own size.
        if (share) track.measure = Measure::OwnSize, part.pop_back();
        out[i] = Words::Number(part) / (share ? 100 : 1);
    }
    return out;
}

// Gathers the names while it searches, so that the failure can list all the choices.
Ease ReadEase(const std::string& word) {
    std::string all;
    for (auto& [name, ease] : Eases) {
        if (word == name) return ease;
        all += std::string(" ") + name;
    }
    Words::Fail("'" + word + "' is none of the easings:" + all);
}

}  // namespace

bool IsMotion(const std::string& name) { return Find(name); }

Motion ReadMotion(Words& words) {
    const std::string name = words.Take("a motion");
    const Stock* stock = Find(name);
    if (!stock) Words::Fail("there is no motion '" + name + "'");
    Motion motion;
    Track& track = motion.track;
    track.aspect = stock->aspect;
    track.shape = stock->shape;
    track.from = stock->from;
    track.to = stock->to;
    track.times = stock->times;
    // Stays below 0 unless "for" is given, and so marks a motion without a length of its own.
    track.length = -1;
    bool from = false, to = false, eased = false;
    // Stops at the first word without '=' and leaves it to the caller.
    while (words.More() && words.Ahead().find('=') != std::string::npos) {
        const std::string word = words.Take("a value");
        // Cut at the first '=', so the value may hold another one.
        std::string key = word.substr(0, word.find('=')), value = word.substr(key.size() + 1);
        // A number as the key is a time: "scale 0=1 0.2=1.3" makes two keys, at 0 and 0.2 seconds.
        if (Words::IsNumber(key)) {
            track.keys.push_back({Words::Number(key), Value(value, track)});
        } else if (key == "from") {
            track.from = Value(value, track), from = true;
        } else if (key == "to" || key == "by" || key == "angle") {
            track.to = Value(value, track), to = true;
        } else if (key == "turns") {
            // A turn is -360 degrees, the same way round as "spin" goes by default: turns=2 gives
            // -720.
            track.to = {Words::Number(value) * -360}, to = true;
        } else if (key == "times") {
            track.times = Words::Number(value);
        } else if (key == "start") {
            track.start = Words::Number(value);
        } else if (key == "for") {
            track.length = Words::Number(value);
        } else if (key == "each") {
            motion.each = Words::Number(value);
        } else if (key == "ease") {
            track.ease = ReadEase(value), eased = true;
        } else {
            Words::Fail("'" + name + "' knows no '" + key + "'");
        }
    }
    // Said to lead away, it starts at rest; said to arrive, it ends there.
    if (to && !from && track.shape == Shape::Line) track.from = Same;
    // Without this, "grey from=0.5" would go on to the stock value 1 instead of back to the
    // object's own. The other shapes keep the stock end that wasn't named.
    if (from && !to && track.shape == Shape::Line) track.to = Same;
    // By itself "flip" is a wave out and back. With an end given it goes one way, and the second
    // number is held at 1 so that only the first axis turns: "flip to=0" runs from the object's
    // own scale to 0, 1.
    if (name == "flip" && (from || to)) {
        track.shape = Shape::Line;
        if (from) track.from = {track.from[0], 1};
        track.to = to ? Amount{track.to[0], 1} : Same;
    }
    // The easing that leads away is for a motion given only its target: "pop to=0" takes In, while
    // "pop" and "pop from=0.5" take BackOut.
    if (!eased) track.ease = to && !from ? stock->leave : stock->arrive;
    if (!track.keys.empty()) {
        // Track::At needs the keys in order of time. Being stable, the sort keeps keys of the same
        // time as written, and At goes on from the last of them, which makes a jump.
        std::stable_sort(track.keys.begin(), track.keys.end(), [](auto& a, auto& b) { return a.at < b.at; });
        // With keys the first one sets the start, whatever "start" said.
        track.start = track.keys.front().at;
    } else if (!track.Moves()) {
        Words::Fail("'" + name + "' moves nothing: say from= or to=");
    }
    // A switch has no way between, so "for" is overruled. With no length, At takes the part as 0
    // before the start and as 1 from then on.
    if (track.aspect == Aspect::Active) track.length = 0;
    return motion;
}

}  // namespace Vandrel
