/*
 * Reads template files into recipes and keeps them by path. A recipe is a flat list of nodes in
 * which each object is followed by everything below it, and 'end' is the index just behind that.
 * RecipeOf goes through ReadRecipe to a TemplateReader, which handles one line after the other; a
 * 'use' line calls ReadRecipe again and copies the nodes of that recipe into its own. Faults are
 * gathered in the recipe, so one bad line doesn't lose the rest. Below and Find then look up
 * objects by name in the finished list.
 */
#include "templates/recipe.h"

#include "engine/log.h"
#include "templates/files.h"

namespace Vandrel {

namespace {

// Reads one file, once. Objects are referred to by index, because the list of nodes grows while it
// is read and references into it would break.
class TemplateReader {
public:
    TemplateReader(const std::string& path, std::vector<std::string>& under) : _under(under), _file(std::make_shared<std::string>(path + ".tmpl")) {}

    std::shared_ptr<Recipe> Read();

private:
    void Wrong(int line, const std::string& what) { _made->faults.push_back({*_file, line, what}); }
    void Line(const FileLine& line);
    void Object(const FileLine& line);
    void Use(const FileLine& line);
    void Set(const FileLine& line);
    void AddInside(const FileLine& line);
    int NodeInside(const FileLine& line);
    std::vector<ComponentRecipe>& OwnComponents(int node);
    void AddComponent(const FileLine& line, std::size_t word, int node);
    void MoreFields(const FileLine& line, std::size_t first, ComponentRecipe& to, int node);
    void CloseNodes(int depth) {  // nodes at this depth or deeper are complete
        while (!_open.empty() && _open.back().depth >= depth) {
            // The list ends with the last object below this one, so its size is the end: a top
            // object with two children closes with 3.
            _made->nodes[_open.back().node].end = int(_made->nodes.size());
            _open.pop_back();
        }
    }

    // The chain from the top object down to the one that new lines belong to. 'used' marks those
    // made by 'use', below which 'set' and 'add' are allowed.
    struct Open {
        int node, depth;
        bool used;
    };
    std::vector<std::string>& _under;  // templates being read, to notice rings
    std::shared_ptr<const std::string> _file;
    std::shared_ptr<Recipe> _made = std::make_shared<Recipe>();
    std::vector<Open> _open;
    // The component whose fields deeper lines go on with.
    ComponentRecipe* _component = nullptr;
    // Only lines deeper than the component's own may go on with its fields.
    int _componentDepth = 0, _componentNode = 0;
    int _skipBelow = -1;  // lines deeper than this belong to something that couldn't be read
};

// Not destroyed at exit. An entry may hold a null pointer, since ReadRecipe makes it before it
// knows whether the reading will succeed.
std::map<std::string, std::shared_ptr<const Recipe>>& Kept() {
    static auto& kept = *new std::map<std::string, std::shared_ptr<const Recipe>>;
    return kept;
}

std::shared_ptr<const Recipe> ReadRecipe(const std::string& path, std::vector<std::string>& under) {
    std::shared_ptr<const Recipe>& kept = Kept()[path];
    if (kept) return kept;
    if (!AssetFiles::Has(path + ".tmpl")) {
        LogMissing("template", path);
        throw std::runtime_error("there is no template '" + path + "'");
    }
    // If a uses b and b uses a, the list holds a and b when a comes up again. The exception then
    // becomes a fault of the 'use' line in b, and the reading ends there instead of going round
    // for ever.
    if (std::find(under.begin(), under.end(), path) != under.end()) throw std::runtime_error("template '" + path + "' contains itself");
    under.push_back(path);
    std::shared_ptr<const Recipe> made = TemplateReader(path, under).Read();
    under.pop_back();
    return Kept()[path] = made;
}

std::shared_ptr<Recipe> TemplateReader::Read() {
    const std::string text = AssetFiles::Read(*_file).ValueOr("");
    // Lines that can't be split into words are reported through the callback and are missing from
    // the result.
    for (const FileLine& line : ReadLines(text, [&](int number, const std::string&what) { Wrong(number, what); })) {
        // After a fault at depth 1, lines at depth 2 and more are passed over. Otherwise they
        // would attach to the wrong object or each add a fault of their own.
        if (_skipBelow >= 0 && line.depth > _skipBelow) continue;
        _skipBelow = -1;
        try {
            Line(line);
        } catch (const std::runtime_error& e) {
            Wrong(line.number, e.what());
            _skipBelow = line.depth;
        }
    }
    // Gives the objects that are still open their final end.
    CloseNodes(0);
    if (_made->nodes.empty()) Wrong(1, "no object in this template");
    return _made;
}

void TemplateReader::Line(const FileLine& line) {
    if (!line.words[0].IsPlain()) {
        if (!_component || line.depth <= _componentDepth) throw std::runtime_error("a field without a component above it");
        return MoreFields(line, 0, *_component, _componentNode);
    }
    // The pointer leads into a list of components that this line may extend or replace, so it must
    // not outlive the fields right below the component.
    _component = nullptr;
    // Must come before the checks: once the finished objects are gone, the last open one is the
    // parent of this line. A second child at depth 1 closes the first and finds the object at
    // depth 0.
    CloseNodes(line.depth);
    if (_open.empty() && !_made->nodes.empty()) throw std::runtime_error("a template has one object at its top, this is a second");
    if (!_open.empty() && line.depth != _open.back().depth + 1) throw std::runtime_error("indented too deep");
    if (_open.empty() && line.depth != 0) throw std::runtime_error("indented, but nothing is above it");
    const std::string& word = line.words[0].Text();
    if (word == "object") return Object(line);
    if (word == "use") return Use(line);
    if (_open.empty()) throw std::runtime_error("'" + word + "' needs an object above it");
    if (word == "set") return Set(line);
    if (word == "add") return AddInside(line);
    // Any other word is taken as the name of a component class.
    AddComponent(line, 0, _open.back().node);
}

Placement PlacementFrom(const std::vector<FileWord>& words, std::size_t first) {
    Placement placement;
    // Read moves i over the arguments itself. When it returns false it has taken nothing, so
    // words[i] is the word to blame.
    for (std::size_t i = first; i < words.size(); ++i)
        if (!placement.Read(words, i)) throw std::runtime_error("'" + (words[i].IsPlain() ? words[i].Text() : words[i].name) + "' is no placement");
    return placement;
}

void TemplateReader::Object(const FileLine& line) {
    if (line.words.size() < 2 || !line.words[1].IsPlain()) throw std::runtime_error("an object needs a name");
    const int node = int(_made->nodes.size());
    // The end is provisional until CloseNodes sets it. The home is 0 because the name belongs to
    // this template, whose top object has index 0.
    _made->nodes.push_back({line.words[1].Text(), {}, _open.empty() ? -1 : _open.back().node, node + 1, 0, {}, nullptr});
    _open.push_back({node, line.depth, false});
    // A wrong word costs the placement, not the object.
    try {
        _made->nodes[node].placement = PlacementFrom(line.words, 2);
    } catch (const std::runtime_error& e) {
        Wrong(line.number, e.what());
    }
}

void TemplateReader::Use(const FileLine& line) {
    if (line.words.size() < 3 || !line.words[1].IsPlain() || !line.words[2].IsPlain()) throw std::runtime_error("write: use TEMPLATE NAME");
    // May come from the kept recipes, which other templates share, so it is only copied from.
    const std::shared_ptr<const Recipe> used = ReadRecipe(line.words[1].Text(), _under);
    if (used->nodes.empty()) throw std::runtime_error("template '" + line.words[1].Text() + "' is empty");
    const int start = int(_made->nodes.size());
    for (const NodeRecipe& from : used->nodes) {
        // The copy still shares its list of components with the used recipe. Its indices are moved
        // by start: with start 4, a child of the used top object gets parent 4 and home 4. The
        // fields in the shared list can't be moved yet, so shift notes what is still to be added.
        NodeRecipe& node = _made->nodes.emplace_back(from);
        node.parent = from.parent < 0 ? (_open.empty() ? -1 : _open.back().node) : from.parent + start;
        node.end += start;
        node.home += start;
        node.shift += start;
    }
    NodeRecipe& top = _made->nodes[start];
    // Names inside the used template go on working: if its top object 'Button' is used as 'Start',
    // 'Button' moves to the inner names. Each further level of use adds one more.
    top.innerNames.push_back(top.name);
    top.name = line.words[2].Text();
    // The new name was given by this template, so the top object belongs here, unlike the objects
    // below it.
    top.home = 0;
    _open.push_back({start, line.depth, true});
    try {
        // PlacementFrom throws before Override starts, so a wrong word leaves the template's own
        // placement whole.
        top.placement.Override(PlacementFrom(line.words, 3));
    } catch (const std::runtime_error& e) {
        Wrong(line.number, e.what());
    }
}

// The object that a line below 'use' speaks of.
int TemplateReader::NodeInside(const FileLine& line) {
    const std::string& verb = line.words[0].Text();
    if (!_open.back().used) throw std::runtime_error("'" + verb + "' changes a template that is used: write it below 'use'");
    if (line.words.size() < 3 || !line.words[1].IsPlain()) throw std::runtime_error("write: " + verb + " OBJECT CLASS name=value");
    const int top = _open.back().node;
    // Objects written below 'use' are already in the list, but the end is normally set only on
    // closing. Without this, Find would miss them.
    _made->nodes[top].end = int(_made->nodes.size());
    const int node = _made->Find(line.words[1].Text(), top, top);
    if (node < 0) throw std::runtime_error("the template used here has no object '" + line.words[1].Text() + "'");
    return node;
}

// Those of a node, to be changed for this template alone.
std::vector<ComponentRecipe>& TemplateReader::OwnComponents(int at) {
    NodeRecipe& node = _made->nodes[at];
    if (!node.components) node.components = std::make_shared<std::vector<ComponentRecipe>>();
    // The list is still shared with another recipe or node, which a change would alter as well.
    // The copy must come before the shift below, which changes the fields in place.
    if (node.components.use_count() > 1) node.components = std::make_shared<std::vector<ComponentRecipe>>(*node.components);
    // Taking the shift and setting it to 0 lets it apply just once, however often this is called.
    // With a shift of 4, a field with from 2 and top 0 gets 6 and 4.
    if (const int shift = std::exchange(node.shift, 0))
        for (ComponentRecipe& component : *node.components)
            for (FieldRecipe& field : component.fields) field.from += shift, field.top += shift;
    return *node.components;
}

void TemplateReader::AddInside(const FileLine& line) {
    const int node = NodeInside(line);
    AddComponent(line, 2, node);
}

void TemplateReader::Set(const FileLine& line) {
    const int node = NodeInside(line);
    const std::string& name = line.words[1].Text();
    const std::vector<FileWord>& words = line.words;
    std::size_t i = 2;
    // A trial on a throwaway placement tells whether the line is about placement or a component.
    // The real reading starts at word 2 again and takes all the words.
    if (Placement first; first.Read(words, i)) {
        _made->nodes[node].placement.Override(PlacementFrom(words, 2));
        return;
    }
    const ComponentClass* wanted = words[2].IsPlain() ? FindComponentClass(words[2].Text()) : nullptr;
    if (!wanted) throw std::runtime_error("'" + (words[2].IsPlain() ? words[2].Text() : words[2].name) + "' is neither a class nor a placement");
    for (ComponentRecipe& component : OwnComponents(node)) {
        // Each class has one entry in the table, so comparing pointers is enough. Of several
        // components of the same class, the first is changed.
        if (component.made != wanted) continue;
        MoreFields(line, 3, component, node);
        _component = &component;
        _componentDepth = line.depth;
        _componentNode = node;
        return;
    }
    throw std::runtime_error("'" + name + "' has no " + wanted->name);
}

void TemplateReader::AddComponent(const FileLine& line, std::size_t word, int node) {
    const std::string name = line.words[word].IsPlain() ? line.words[word].Text() : line.words[word].name;
    const ComponentClass* made = FindComponentClass(name);
    if (!made) throw std::runtime_error("there is no class '" + name + "'");
    // Adding may move the list, so the reference is taken from emplace_back, and the earlier
    // _component was cleared in Line.
    ComponentRecipe& component = OwnComponents(node).emplace_back(ComponentRecipe{made, {}, _file, line.number});
    _component = &component;
    _componentDepth = line.depth;
    _componentNode = node;
    MoreFields(line, word + 1, component, node);
}

void TemplateReader::MoreFields(const FileLine& line, std::size_t first, ComponentRecipe& to, int node) {
    for (std::size_t i = first; i < line.words.size(); ++i) {
        const FileWord& word = line.words[i];
        if (word.IsPlain()) {
            Wrong(line.number, "'" + word.Text() + "' is no field: write name=value");
            continue;
        }
        // The last two are node indices: the object that carries the field and the top of the
        // template that wrote it. The top is 0 even when 'set' changes an object inside a used
        // template, because the value was written in this file.
        FieldRecipe field{word.name, word.values, _file, line.number, node, 0};
        const auto old = std::find_if(to.fields.begin(), to.fields.end(), [&](const FieldRecipe& f) { return f.name == field.name; });
        if (old == to.fields.end()) {
            to.fields.push_back(std::move(field));
        } else {
            // Only a repeat on the same line is a fault. From another line or file it is an
            // override, as with 'set', and in both cases the later value wins.
            if (old->file == _file && old->line == line.number) Wrong(line.number, "'" + field.name + "' is set twice");
            *old = std::move(field);
        }
    }
}

}  // namespace

// Follows a path such as 'a/b' one child at a time. An empty path gives the node itself, a missing
// step -1.
int Recipe::Below(int node, std::string_view path) const {
    while (!path.empty()) {
        const std::string_view name = path.substr(0, path.find('/'));
        int next = -1;
        // Going from one child to its end skips all that lies below it. With ends 3 for node 1 and
        // 4 for node 3, the children of node 0 are 1 and 3.
        for (int child = node + 1; child < nodes[node].end; child = nodes[child].end) {
            if (nodes[child].name != name) continue;
            next = child;
            break;
        }
        if (next < 0) return -1;
        node = next;
        path = name.size() == path.size() ? std::string_view() : path.substr(name.size() + 1);
    }
    return node;
}

// The first name of the path may lie at any depth, but the rest must follow it step by step. Gives
// -1 when nothing fits.
int Recipe::Find(const std::string& path, int from, int top) const {
    const std::string name = path.substr(0, path.find('/'));
    const std::string rest = name.size() == path.size() ? "" : path.substr(name.size() + 1);
    // A used template knows its top object by the name that it gave it itself, whatever it is called outside.
    const auto named = [&](int node) {
        const auto& inner = nodes[node].innerNames;
        if (node != top || inner.empty()) return nodes[node].name == name;
        return std::find(inner.begin(), inner.end(), name) != inner.end();
    };
    // What the template itself names comes before what lies inside the templates that it uses.
    for (const bool own : {true, false}) {
        // Searches the objects below 'from' first, then those below its parent and so on up to
        // top, so that the nearest match wins.
        for (int around = from; around >= 0; around = nodes[around].parent) {
            for (int node = around; node < nodes[around].end; ++node) {
                if (own != (node == top || nodes[node].home == top) || !named(node)) continue;
                // A match whose remaining path leads nowhere isn't the end; the search goes on
                // with the next object of that name.
                const int found = Below(node, rest);
                if (found >= 0) return found;
            }
            if (around == top) break;
        }
    }
    // Last of all, the top object also answers to the name it has outside.
    return top >= 0 && nodes[top].name == name ? Below(top, rest) : -1;
}

std::shared_ptr<const Recipe> RecipeOf(const std::string& path) {
    const auto kept = Kept().find(path);
    // A null entry is left from a failed reading, so the template is tried again.
    if (kept != Kept().end() && kept->second) return kept->second;
    std::vector<std::string> under;
    std::shared_ptr<const Recipe> recipe = ReadRecipe(path, under);
    // Logged after a reading only; a call that finds the recipe kept returns before this.
    LogFaults(recipe->faults);
    return recipe;
}

// Recipes that are still held elsewhere live on through their shared pointers.
void ForgetRecipes() { Kept().clear(); }

}  // namespace Vandrel
