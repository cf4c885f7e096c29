#include "engine/log.h"
#include "engine/resources.h"
#include "templates/files.h"
#include "templates/recipe.h"

namespace Vandrel {

namespace {

class OnlyAssets : public FieldSource {
public:
    Ref<SceneObject> ObjectNamed(std::string_view path) const override {
        throw std::runtime_error("a data asset can't name an object of the scene ('" + std::string(path) + "')");
    }
    std::shared_ptr<Asset> AssetNamed(std::string_view path) const override { return LoadAssetFile(std::string(path)); }
};

std::map<std::string, std::shared_ptr<Asset>>& Loaded() {
    static auto& loaded = *new std::map<std::string, std::shared_ptr<Asset>>;
    return loaded;
}

std::function<bool(const std::string&)> hasSprite, hasClip;

}  // namespace

std::shared_ptr<Asset> ReadAssetFile(const std::string& path, FaultList& faults) {
    const std::string file = path + ".asset";
    const Maybe<std::string> text = AssetFiles::Read(file);
    if (!text) throw std::runtime_error("there is no asset '" + path + "'");
    const std::vector<FileLine> lines = ReadLines(*text, [&](int line, const std::string& what) { faults.push_back({file, line, what}); });
    if (lines.empty() || !lines[0].words[0].IsPlain()) {
        faults.push_back({file, 1, "the first line names the class"});
        return nullptr;
    }
    const std::string& name = lines[0].words[0].Text();
    const AssetClass* made = FindAssetClass(name);
    if (!made) {
        faults.push_back({file, lines[0].number, "there is no class '" + name + "' for data assets"});
        return nullptr;
    }
    const auto shared = std::make_shared<const std::string>(file);
    std::vector<FieldRecipe> fields;
    for (const FileLine& line : lines)
        for (std::size_t i = &line == &lines[0] ? 1 : 0; i < line.words.size(); ++i) {
            const FileWord& word = line.words[i];
            if (word.IsPlain()) faults.push_back({file, line.number, "'" + word.Text() + "' is no field: write name=value"});
            else fields.push_back({word.name, word.values, shared, line.number, 0, 0});
        }
    std::shared_ptr<Asset> asset = made->make();
    BindFields(*asset, name, fields, OnlyAssets(), {file, lines[0].number, ""}, faults);
    try {
        asset->OnLoaded();
    } catch (const std::exception& e) {
        faults.push_back({file, lines[0].number, name + ": " + e.what()});
    }
    return asset;
}

std::shared_ptr<Asset> LoadAssetFile(const std::string& path) {
    const auto known = Loaded().find(path);
    if (known != Loaded().end()) {
        if (!known->second) throw std::runtime_error("asset '" + path + "' can't be read, or names itself");
        return known->second;
    }
    Loaded()[path] = nullptr;
    FaultList faults;
    std::shared_ptr<Asset> asset;
    try {
        asset = ReadAssetFile(path, faults);
    } catch (...) {
        Loaded().erase(path);
        throw;
    }
    LogFaults(faults);
    if (!asset) throw std::runtime_error("asset '" + path + "' can't be read");
    return Loaded()[path] = asset;
}

void ForgetAssets() { Loaded().clear(); }

void SetSpriteLookup(std::function<bool(const std::string&)> has) { hasSprite = std::move(has); }
void SetClipLookup(std::function<bool(const std::string&)> has) { hasClip = std::move(has); }

bool Resources::HasTemplate(const std::string& path) { return AssetFiles::Has(path + ".tmpl"); }
Maybe<std::string> Resources::Text(const std::string& path) { return AssetFiles::Read(path); }
std::vector<std::string> Resources::Below(const std::string& folder) { return AssetFiles::Below(folder); }
bool Resources::HasSprite(const std::string& name) { return hasSprite ? hasSprite(name) : AssetFiles::HasAnyKind("Sprites/" + name); }
bool Resources::HasClip(const std::string& path) { return hasClip ? hasClip(path) : AssetFiles::HasAnyKind(path); }
std::shared_ptr<Asset> Resources::LoadAsset(const std::string& path) { return LoadAssetFile(path); }

}  // namespace Vandrel
