#pragma once

#include "engine/asset.h"
#include "engine/field.h"
#include "streams/maybe.h"

namespace Vandrel {

// Everything under assets/, by its path without extension.
class Resources {
public:
    static bool HasTemplate(const std::string& path);
    static Maybe<std::string> Text(const std::string& path);  // with extension: "Levels/levels.json"
    static std::vector<std::string> Below(const std::string& folder);
    static bool HasSprite(const std::string& name);
    static bool HasClip(const std::string& path);
    // The first mistake found in a file so far, with its place: what depends on that line may be missing. Empty: none.
    static const std::string& Damage();
    // A name of assets/palette.txt or a hex value; "night*0.28" is the same, less opaque. Throws on anything else.
    static Colour PaletteColour(const std::string& name);
    // A data asset; shared by all who load it. Throws if there is none or it is of another kind.
    template <class T>
    static std::shared_ptr<T> Load(const std::string& path) {
        std::shared_ptr<T> asset = std::dynamic_pointer_cast<T>(LoadAsset(path));
        if (!asset) throw std::runtime_error("asset '" + path + "' is not of the kind asked for");
        return asset;
    }

private:
    static std::shared_ptr<Asset> LoadAsset(const std::string& path);
};

}  // namespace Vandrel
