#pragma once

#include "motion/curve.h"

namespace Vandrel {

// What an animator can change on an object. The first five are kept beside the object's own placement and mixed in
// when it is drawn; the others take the place of the object's own value for as long as a motion holds them.
enum class Aspect { Position, Scale, Rotation, Alpha, Flash, Grey, Size, Tint, Fill, Active, Count };
bool Replaces(Aspect aspect);

// Not a number: as the object has it by itself.
using Amount = std::array<float, 4>;
Amount Rest(Aspect aspect);  // what leaves the object as it is

// In what an offset is measured.
enum class Measure { Units, OwnSize, Stage };

struct MotionKey {
    float at;
    Amount value;
};

// One motion of a state: drives one aspect of one object from its start on, until a later one takes over.
struct Track {
    int object = 0;  // index into Description::objects
    Aspect aspect = Aspect::Position;
    Shape shape = Shape::Line;
    Ease ease = Ease::Linear;
    Measure measure = Measure::Units;
    float start = 0, length = 0, times = 1;
    Amount from{}, to{};
    std::vector<MotionKey> keys;  // if there are any, they hold in place of from and to; times since the state's start

    Amount At(float seconds, const Amount& own) const;
    bool Moves() const;  // changes anything while it lasts
};

struct AnimatorEvent {
    enum class Kind { Operation, Sound, Burst };
    float at = 0;
    bool always = false;  // "end": comes also when the state is left early
    Kind kind = Kind::Operation;
    std::string name;  // operation, clip or object
    std::string text;
    float volume = 1;
    int line = 0;
};

struct Condition {
    enum class Test { Set, Unset, Equal, Unequal, Above, Below, AtLeast, AtMost };
    int parameter = 0;
    Test test = Test::Set;
    float value = 0;
};

struct Transition {
    int to = 0;
    std::vector<Condition> conditions;
    float after = -1;       // seconds since the state began; below 0: at any time
    bool afterEnd = false;  // when the state has played
    float over = 0;         // seconds in which both states mix
    int line = 0;
};

struct AnimatorState {
    std::string name;
    float length = 0;
    bool loop = false;
    std::vector<Track> tracks;          // by object and aspect, then by start
    std::vector<AnimatorEvent> events;  // by time
    std::vector<Transition> exits;
    int line = 0;
};

struct AnimatorLayer {
    std::string name = "Base Layer";
    std::vector<AnimatorState> states;  // the first is the entry
    std::vector<Transition> fromAny;
    int line = 0;

    int Find(const std::string& state) const;  // -1: none
    bool Reaches(int from, int to) const;
};

struct Parameter {
    enum class Kind { Trigger, Bool, Number };
    std::string name;
    Kind kind = Kind::Trigger;
    float byDefault = 0;
};

struct Fault {
    int line;
    std::string text;
};

// An animator as written in assets/**.anim; assets/ANIMATORS.md tells the format.
struct Description {
    std::string path;
    std::vector<Parameter> parameters;
    std::vector<std::string> objects{""};  // paths from the animator's object; the first is itself
    std::vector<AnimatorLayer> layers;

    int FindParameter(const std::string& name) const;  // -1: none
    // Layer and state of "Idle" or "Base Layer.Idle"; -1, -1 if there is none.
    std::pair<int, int> Find(const std::string& state) const;
    // The same machine, with motions, lengths and events of the states that `other` has too.
    Description With(const Description& other) const;

    // Reads on after a fault. `load` gives the text of another description for "use".
    static Description Read(const std::string& path, const std::string& text, std::vector<Fault>& faults,
                            const std::function<const Description*(const std::string& path)>& load);
    // From the assets; read once. Null if there is none; faults are logged.
    static std::shared_ptr<const Description> Load(const std::string& path);
    static void ForgetLoaded();  // the assets have changed
};

}  // namespace Vandrel
