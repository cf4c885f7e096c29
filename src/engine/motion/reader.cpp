/*
 * Turns the text of an animator into a Description and keeps the loaded ones by path. Reader takes
 * the text line by line and puts parameters, layers, states, tracks and events straight into the
 * result. Transitions wait in a list until the whole text is read, because they may name states
 * that come later; FinishLayer then resolves them and sorts tracks and events. A fault in a line
 * is noted with its number, and reading goes on with the next one. Load logs the faults, and
 * through 'use' it may call itself for another animator.
 */
#include "engine/log.h"
#include "engine/resources.h"
#include "motion/motions.h"

namespace Vandrel {

namespace {

struct Way {                        // a transition whose states may come further down in the text
    std::vector<std::string> from;  // "any" too
    std::string to;
    Transition transition;
};

// Reads one text, then is done. The base class holds the words of the current line: Split fills
// it, and Next and Take use the words up, so every method goes on where the one before stopped.
// The description, the fault list and the loader are held by reference and must outlive it.
class Reader : Words {
public:
    Reader(Description& out, std::vector<Fault>& faults, const std::function<const Description*(const std::string&)>& load)
        : _out(out), _faults(faults), _load(load) {}

    void Read(const std::string& text) {
        ReadLines(text);
        // Only after the last line are all states known, so the layers can't be finished while
        // reading.
        for (AnimatorLayer& layer : _out.layers) FinishLayer(layer);
        if (_out.layers.empty()) Complain("an animator needs a state");
    }

private:
    void Complain(const std::string& text) { _faults.push_back({_line, text}); }

    // --- Lines ---

    static std::size_t IndentOf(std::string_view line) { return std::min(line.find_first_not_of(" \t"), line.size()); }

    void ReadLines(std::string_view text) {
        for (std::size_t from = 0; from < text.size();) {
            const std::size_t end = std::min(text.find('\n', from), text.size());
            const std::string_view line = text.substr(from, end - from);
            // Goes one past the end if the last line has no line break. That is why the start is
            // limited below, where substr would throw.
            from = end + 1;
            ++_line;
            // Each line has its own try, so a fault costs the rest of that line and not the lines
            // after it.
            try {
                Split(line);
                if (Next("for")) from += ReadFor(text.substr(std::min(from, text.size())), IndentOf(line));
                else ReadLine(line);
            } catch (const std::exception& fault) {
                Complain(fault.what());
            }
        }
    }

    // The deeper lines that follow, once for each word of the list, which stands in the name's place, also in small
    // letters. Answers how much text they are.
    std::size_t ReadFor(std::string_view rest, std::size_t indent) {
        const std::string name = Take("the name");
        if (!Next("in")) Fail("write: for Name in One Two Three");
        // Taken before the block is read, since the nested ReadLines splits other lines and so
        // overwrites the words.
        const std::vector<std::string> each = Rest();
        std::size_t length = 0;
        int lines = 0;
        while (length < rest.size()) {
            const std::size_t end = std::min(rest.find('\n', length), rest.size());
            const std::string_view line = rest.substr(length, end - length);
            // Blank lines don't end the block, whatever their indent. The first line with text
            // that is no deeper than the 'for' does.
            if (IndentOf(line) < line.size() && IndentOf(line) <= indent) break;
            length = std::min(end + 1, rest.size());
            ++lines;
        }
        const int first = _line;
        for (const std::string& word : each) {
            std::string text(rest.substr(0, length));
            // Works on any part of a word: with "for Name in One", "NameButton" becomes
            // "OneButton" and "name" becomes "one". The exact spelling has to go first, as the
            // second pass puts in small letters.
            Replace(text, name, word);
            Replace(text, Lowered(name), Lowered(word));
            _line = first;
            // Closes the state of the pass before, or the block's first line could be taken for
            // one of its items.
            _state = -1;
            ReadLines(text);
        }
        _line = first + lines;
        return length;
    }
    static std::string Lowered(std::string word) {
        // tolower is undefined for negative values, which a plain char may have outside ASCII.
        for (char& c : word) c = char(std::tolower(static_cast<unsigned char>(c)));
        return word;
    }
    static void Replace(std::string& text, const std::string& what, const std::string& by) {
        // Steps over the text just put in. Otherwise a word that contains the name, such as "AB"
        // for "A", would be replaced without end.
        for (std::size_t at = 0; (at = text.find(what, at)) != text.npos; at += by.size()) text.replace(at, what.size(), by);
    }

    void ReadLine(std::string_view line) {
        std::size_t indent = line.find_first_not_of(" \t");
        Split(line);
        if (!More()) return;
        // Comes before the keywords: what is deeper than the open state belongs to it. Any other
        // line with text closes the state.
        if (_state >= 0 && indent > _stateIndent) return ReadItems();
        _state = -1;
        if (Next("animator")) {
        } else if (Next("trigger")) {
            Declare(Parameter::Kind::Trigger);
        } else if (Next("bool")) {
            Declare(Parameter::Kind::Bool);
        } else if (Next("number") || Next("int") || Next("float")) {
            Declare(Parameter::Kind::Number);
        } else if (Next("use")) {
            Use(Take("the path"));
        } else if (Next("layer")) {
            _out.layers.emplace_back().name = Take("the layer's name");
            // Kept for the complaint about a layer without states, which can only be made at the
            // end.
            _out.layers.back().line = _line;
        } else if (Next("state")) {
            _stateIndent = indent;
            BeginState();
            // The rest of the state's own line may hold items already.
            ReadItems();
        } else if (Has("->")) {
            std::vector<std::string> from;
            while (!Next("->")) from.push_back(Take("the state"));
            if (from.empty()) Fail("a transition needs the state that it leaves, or 'any'");
            ReadWay(from);
            if (More()) Fail("don't know what '" + Ahead() + "' means here");
        } else {
            Fail("don't know what '" + First() + "' means here");
        }
        if (More()) Fail("don't know what '" + Ahead() + "' means here");
    }

    void Declare(Parameter::Kind kind) {
        while (More()) {
            std::string word = Take("a name");
            std::size_t equals = word.find('=');
            // "speed=1.5" gives the name "speed" and 1.5 as its default. Without '=' the default
            // is 0.
            Parameter parameter{word.substr(0, equals), kind, 0};
            if (equals != std::string::npos) {
                std::string value = word.substr(equals + 1);
                parameter.byDefault = value == "true" ? 1 : value == "false" ? 0 : Number(value);
            }
            // A parameter declared again is replaced where it stands. Conditions refer to
            // parameters by index, also those that came with 'use', so the order must not change.
            int have = _out.FindParameter(parameter.name);
            if (have < 0) _out.parameters.push_back(parameter);
            else _out.parameters[have] = parameter;
        }
    }

    void Use(const std::string& path) {
        const Description* other = _load(path);
        if (!other) Fail("there is no animator '" + path + "'");
        // The copy below replaces the whole description, so anything read before it would be lost.
        if (!_out.layers.empty() || !_out.parameters.empty()) Fail("'use' belongs at the top");
        std::string own = _out.path;
        _out = *other;
        _out.path = own;
        for (AnimatorLayer& layer : _out.layers)
            for (AnimatorState& state : layer.states) state.line = 0;  // may be written anew here
    }

    AnimatorLayer& Layer() {
        // States before any 'layer' line get a layer without a name.
        if (_out.layers.empty()) _out.layers.emplace_back();
        return _out.layers.back();
    }
    // Looked up by index each time, because the list moves its states when it grows. It needs an
    // open state.
    AnimatorState& State() { return Layer().states[_state]; }

    void BeginState() {
        std::string name = Take("the state's name");
        bool loop = Next("loop");
        float length = Seconds("the state's length");
        // Time in a loop is taken modulo the length, which has no result for 0. The state is kept,
        // as one that doesn't loop, so that transitions to it still work.
        if (loop && length <= 0) {
            Complain("a loop needs a length");
            loop = false;
        }
        AnimatorLayer& layer = Layer();
        _state = layer.Find(name);
        if (_state < 0) {
            _state = static_cast<int>(layer.states.size());
            layer.states.emplace_back().name = name;
        } else if (State().line > 0) {
            Fail("there is a state '" + name + "' already");
        }
        AnimatorState& state = State();  // one that came with 'use' keeps its exits unless it gets new ones
        state.length = length;
        state.loop = loop;
        state.line = _line;
        // What a state from 'use' moved and triggered goes when it is written anew.
        state.tracks.clear();
        state.events.clear();
    }

    void ReadItems() {
        // The empty path is the animator's own object. Motions move it until an 'on' names others,
        // and each line starts with it again.
        std::vector<std::string> on{""};
        while (More()) {
            if (Next("->")) {
                ReadWay({State().name});
            } else if (Next("event")) {
                ReadEvent(AnimatorEvent::Kind::Operation);
            } else if (Next("sound")) {
                ReadEvent(AnimatorEvent::Kind::Sound);
            } else if (Next("burst")) {
                ReadEvent(AnimatorEvent::Kind::Burst);
            } else if (Next("on")) {
                on.clear();
                while (More() && !IsMotion(Ahead())) on.push_back(Next("self") ? "" : Take("the object"));
                if (on.empty() || !More()) Fail("'on' needs objects, and after them a motion");
            } else {
                AddMotion(on);
            }
        }
    }

    void ReadEvent(AnimatorEvent::Kind kind) {
        AnimatorEvent event;
        event.kind = kind;
        event.line = _line;
        // Stands at the state's length, which BeginState has set before any item is read.
        if (Next("end")) event.always = true, event.at = State().length;
        else event.at = Seconds("the event's time");
        if (event.at > State().length) Fail("this event comes after the state's end");
        event.name = Take("what the event does");
        std::size_t open = event.name.find('(');
        // "Shake(3)" becomes the name "Shake" with the text "3".
        if (kind == AnimatorEvent::Kind::Operation && open != std::string::npos && event.name.back() == ')') {
            event.text = event.name.substr(open + 1, event.name.size() - open - 2);
            event.name.resize(open);
        }
        if (kind == AnimatorEvent::Kind::Sound) {
            // A bare name such as "Click" becomes "Audio/Sfx/Click"; one with a slash is taken as
            // a full path.
            if (event.name.find('/') == std::string::npos) event.name = "Audio/Sfx/" + event.name;
            if (More() && Ahead().starts_with("volume=")) event.volume = Number(Take("the volume").substr(7));
        }
        State().events.push_back(std::move(event));
    }

    // --- Motions ---

    int Object(const std::string& path) {
        // The same path gives the same index, also in different states and layers, so their
        // motions meet on one object.
        auto at = std::find(_out.objects.begin(), _out.objects.end(), path);
        if (at != _out.objects.end()) return static_cast<int>(at - _out.objects.begin());
        _out.objects.push_back(path);
        return static_cast<int>(_out.objects.size()) - 1;
    }

    void AddMotion(const std::vector<std::string>& objects) {
        auto [track, each] = ReadMotion(*this);
        for (const std::string& path : objects) {
            Track one = track;
            one.object = Object(path);
            if (one.length < 0) one.length = std::max(State().length - track.start - each * float(objects.size() - 1), 0.0f);
            State().tracks.push_back(one);
            // Each further object begins later by the same step: a start of 0.2 and a step of 0.1
            // give 0.2, 0.3 and 0.4. The keys carry times of their own, so they have to move
            // along.
            track.start += each;
            for (MotionKey& key : track.keys) key.at += each;
        }
    }

    // --- Transitions ---

    void ReadWay(std::vector<std::string> from) {
        Way way{std::move(from), Take("the state that follows"), {}};
        way.transition.line = _line;
        bool timed = false;
        while (More()) {
            if (Next("on")) {
                way.transition.conditions.push_back({Known(Take("the trigger")), Condition::Test::Set, 0});
            } else if (Next("if") || Next("and")) {
                way.transition.conditions.push_back(ReadCondition(Take("the condition")));
            } else if (Next("after")) {
                timed = true;
                if (Next("end")) way.transition.afterEnd = true;
                else way.transition.after = Seconds("the time");
            } else if (Next("over")) {
                way.transition.over = Seconds("the time");
            } else {
                // An unknown word is left to the caller: in a state it may begin the next item,
                // elsewhere it is a fault.
                break;
            }
        }
        // A bare "Idle -> Run" waits for the end of the state. With a condition and no 'after' it
        // doesn't.
        if (way.transition.conditions.empty() && !timed) way.transition.afterEnd = true;
        // The layer is kept as an index, as a pointer wouldn't survive another layer being added.
        _ways.emplace_back(&Layer() - _out.layers.data(), std::move(way));
    }

    int Known(const std::string& name) const {
        int parameter = _out.FindParameter(name);
        if (parameter < 0) Fail("there is no parameter '" + name + "': declare it above");
        return parameter;
    }

    Condition ReadCondition(const std::string& word) const {
        if (word[0] == '!') return {Known(word.substr(1)), Condition::Test::Unset, 0};
        std::size_t sign = word.find_first_of("=!<>");
        if (sign == std::string::npos) return {Known(word), Condition::Test::Set, 0};
        // In "speed>=2" the sign starts at 5 and the value at 7, which leaves ">=" between them.
        // The whole sign is compared below, so "==" is refused.
        std::size_t value = word.find_first_not_of("=!<>", sign);
        if (value == std::string::npos) Fail("'" + word + "' compares with nothing; write it without spaces");
        std::string how = word.substr(sign, value - sign);
        using Test = Condition::Test;
        const std::pair<const char*, Test> tests[] = {{"=", Test::Equal}, {"!=", Test::Unequal}, {">", Test::Above},
                                                      {"<", Test::Below}, {">=", Test::AtLeast}, {"<=", Test::AtMost}};
        for (auto& [name, test] : tests)
            if (how == name) return {Known(word.substr(0, sign)), test, Number(word.substr(value))};
        Fail("'" + how + "' is no comparison");
    }

    void FinishLayer(AnimatorLayer& layer) {
        std::size_t index = static_cast<std::size_t>(&layer - _out.layers.data());
        if (layer.states.empty()) {
            // Complain reports the current line, which by now is the last one, so it is set back
            // to where the fault is.
            _line = layer.line;
            Complain("layer '" + layer.name + "' has no state");
            layer.states.emplace_back().name = "none";  // whoever runs the animator counts on one
        }
        // States whose old exits are gone. The first new exit of a state clears those that came
        // with 'use', and further ones are added to it. Transitions from "any" are only ever
        // added.
        std::set<int> renewed;
        for (auto& [of, way] : _ways) {
            if (of != static_cast<std::ptrdiff_t>(index)) continue;
            _line = way.transition.line;
            way.transition.to = layer.Find(way.to);
            if (way.transition.to < 0) {
                Complain("there is no state '" + way.to + "'");
                continue;
            }
            for (const std::string& name : way.from) {
                int from = layer.Find(name);
                if (name == "any") {
                    layer.fromAny.push_back(way.transition);
                } else if (from < 0) {
                    Complain("there is no state '" + name + "'");
                } else {
                    if (renewed.insert(from).second) layer.states[from].exits.clear();
                    layer.states[from].exits.push_back(way.transition);
                }
            }
        }
        for (AnimatorState& state : layer.states) {
            // Puppet's search for the current track stops at the first later start, so it depends
            // on this order. The sort is stable: of two tracks with the same start, the one
            // written later stays last and wins.
            std::stable_sort(state.tracks.begin(), state.tracks.end(), [](const Track& a, const Track& b) {
                return std::tie(a.object, a.aspect, a.start) < std::tie(b.object, b.aspect, b.start);
            });
            std::stable_sort(state.events.begin(), state.events.end(), [](auto& a, auto& b) { return a.at < b.at; });
        }
    }

    Description& _out;
    std::vector<Fault>& _faults;
    const std::function<const Description*(const std::string&)>& _load;
    // The line is counted up before it is read, so the first is 1. The state is an index into the
    // last layer, or -1 when none is open.
    int _line = 0, _state = -1;
    std::size_t _stateIndent = 0;
    std::vector<std::pair<std::ptrdiff_t, Way>> _ways;  // with their layer
};

}  // namespace

// Always answers a description, even a faulty one. It logs nothing: the caller decides what the
// faults mean.
Description Description::Read(const std::string& path, const std::string& text, std::vector<Fault>& faults,
                              const std::function<const Description*(const std::string& path)>& load) {
    Description out;
    out.path = path;
    Reader(out, faults, load).Read(text);
    return out;
}

namespace {
// Never destroyed, so it can still be used while the program ends.
std::map<std::string, std::shared_ptr<const Description>>& Loaded() {
    static auto& loaded = *new std::map<std::string, std::shared_ptr<const Description>>;
    return loaded;
}
}  // namespace

// Whoever still holds a description keeps it, as it is shared. The next Load reads the text again.
void Description::ForgetLoaded() { Loaded().clear(); }

std::shared_ptr<const Description> Description::Load(const std::string& path) {
    auto& known = Loaded();
    auto at = known.find(path);
    // Null is an answer too: a text that is missing or has no state isn't tried again until
    // ForgetLoaded.
    if (at != known.end()) return at->second;
    // Nested loads add entries of their own, but a std::map leaves references to the others valid.
    // Clearing the map during a load would not.
    std::shared_ptr<const Description>& place = known[path];  // null while it is read: a circle of 'use' ends here
    Maybe<std::string> text = Resources::Text(path + ".anim");
    if (!text) return nullptr;
    std::vector<Fault> faults;
    // The bare pointer is enough for 'use': the map keeps the other description alive while it is
    // copied.
    auto read = std::make_shared<Description>(Read(path, *text, faults, [](const std::string& other) { return Load(other).get(); }));
    for (const Fault& fault : faults) Log(Severity::Error, path + ".anim:" + std::to_string(fault.line) + ": " + fault.text);
    if (read->layers.empty() || read->layers[0].states.empty()) return nullptr;
    return place = std::move(read);
}

}  // namespace Vandrel
