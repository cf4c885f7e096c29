#include "engine/check.h"

#include "engine/resources.h"
#include "engine/template.h"
#include "json/value.h"
#include "scene/inside.h"
#include "templates/files.h"
#include "templates/recipe.h"

namespace Vandrel {

namespace {

struct Checks {
    std::vector<AssetChecks::ComponentCheck> components;
    std::vector<std::pair<std::string, AssetChecks::FileCheck>> files;
    std::vector<AssetChecks::WholeCheck> whole;
    static Checks& All() {
        static Checks& all = *new Checks;
        return all;
    }
};

std::set<std::string>& Needed() {
    static std::set<std::string>& needed = *new std::set<std::string>;
    return needed;
}

using Types = std::set<std::type_index>;

// Known before code does it.
Types& MadeInCode() {
    static Types& made = *new Types;
    return made;
}

// By template, as they are read.
std::map<std::string, Types>& MadeByTemplates() {
    static std::map<std::string, Types>& made = *new std::map<std::string, Types>;
    return made;
}

// All templates and data assets that one gets to from those that code names, from all data assets, and from the folders.
std::set<std::string> Reached(const std::vector<std::string>& folders) {
    std::vector<std::string> left(Needed().begin(), Needed().end());
    for (const std::string& file : AssetFiles::OfKind(".asset")) left.push_back(file.substr(0, file.rfind('.')));
    for (const std::string& folder : folders)
        for (const std::string& file : AssetFiles::Below(folder)) left.push_back(file.substr(0, file.rfind('.')));
    std::set<std::string> reached;
    while (!left.empty()) {
        const std::string path = std::move(left.back());
        left.pop_back();
        for (const char* kind : {".tmpl", ".asset"}) {
            if (!AssetFiles::Has(path + kind) || !reached.insert(path + kind).second) continue;
            std::string word;
            for (const char c : *AssetFiles::Read(path + kind) + '\n') {
                if (std::isalnum(static_cast<unsigned char>(c)) || std::string_view("/_-.").find(c) != std::string_view::npos) {
                    word += c;
                } else if (!word.empty()) {
                    left.push_back("Views/" + word);  // screens go by their names
                    left.push_back(std::exchange(word, {}));
                }
            }
        }
    }
    return reached;
}

void CheckBuilt(SceneObject& object, const std::string& file, FaultList& faults) {
    const auto& in = SceneInternals::In(object);
    const auto& components = in.recipe->nodes[std::size_t(in.recipeNode)].components;
    for (std::size_t i = 0; i < in.components.size(); ++i) {
        // What a used template brings with it is checked there; here, what this one wrote or changed.
        const ComponentRecipe& from = (*components)[i];
        MadeByTemplates()[file].insert(from.made->type);
        int line = *from.file == file ? from.line : 0;
        for (const FieldRecipe& field : from.fields)
            if (*field.file == file && !line) line = field.line;
        if (!line) continue;
        for (const auto& check : Checks::All().components)
            check(*in.components[i], [&](const std::string& what) { faults.push_back({file, line, from.made->name + ": " + what}); });
    }
    for (SceneObject* child : in.children) CheckBuilt(*child, file, faults);
}

}  // namespace

bool NoteMadeByCode(const std::type_info& type) { return MadeInCode().insert(type).second; }

std::vector<UnusedClass> UnusedClasses(const std::vector<std::string>& folders) {
    Types made = MadeInCode();
    for (const std::string& file : Reached(folders)) made.merge(Types(MadeByTemplates()[file]));
    std::vector<UnusedClass> unused;
    for (const ComponentClass* one : AllComponentClasses())
        if (!made.contains(one->type)) unused.push_back({one->name, one->where.file_name(), int(one->where.line())});
    return unused;
}

const std::string& NeededTemplates::Add(const std::string& path) { return *Needed().insert(path).first; }

void AssetChecks::OfComponents(ComponentCheck check) { Checks::All().components.push_back(std::move(check)); }
void AssetChecks::OfFiles(const std::string& extension, FileCheck check) { Checks::All().files.emplace_back(extension, std::move(check)); }
void AssetChecks::OfAll(WholeCheck check) { Checks::All().whole.push_back(std::move(check)); }

std::vector<std::string> CheckAssets() {
    FaultList faults;
    for (const std::string& file : AssetFiles::OfKind(".tmpl")) {
        std::shared_ptr<const Recipe> recipe;
        try {
            recipe = RecipeOf(file.substr(0, file.size() - 5));
        } catch (const std::exception& e) {
            faults.push_back({file, 1, e.what()});
            continue;
        }
        faults.insert(faults.end(), recipe->faults.begin(), recipe->faults.end());
        if (recipe->nodes.empty()) continue;
        SceneObject* built = BuildObjects(recipe, 0, nullptr, faults);
        CheckBuilt(*built, file, faults);
        SceneInternals::DeleteObject(built);
    }
    for (const std::string& path : Needed())
        if (!Resources::HasTemplate(path)) faults.push_back({path + ".tmpl", 1, "is missing, and code makes it"});
    for (const std::string& file : AssetFiles::OfKind(".asset")) ReadAssetFile(file.substr(0, file.size() - 6), faults);
    for (const auto& [extension, check] : Checks::All().files)
        for (const std::string& file : AssetFiles::OfKind(extension))
            check(file, *AssetFiles::Read(file), [&](int line, const std::string& what) { faults.push_back({file, line, what}); });
    for (const auto& check : Checks::All().whole) {
        try {
            check([&](const std::string& file, int line, const std::string& what) { faults.push_back({file, line, what}); });
        } catch (const JsonError& e) {
            faults.push_back({e.File, e.Line, e.Why});
        }
    }

    // A fault in a template shows again wherever it is used.
    std::set<std::string> told;
    std::vector<std::string> texts;
    for (const FileFault& fault : faults)
        if (told.insert(fault.ToText()).second) texts.push_back(fault.ToText());
    return texts;
}

}  // namespace Vandrel
