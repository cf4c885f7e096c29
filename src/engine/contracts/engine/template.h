#pragma once

#include <algorithm>

#include "engine/scene.h"

namespace Vandrel {

class NeededTemplates {
public:
    static const std::string& Add(const std::string& path);  // for those whose path is put together
};

template <std::size_t N>
struct TemplatePath {
    constexpr TemplatePath(const char (&path)[N]) { std::copy_n(path, N, Text); }
    char Text[N]{};
};

// The path of a template that code makes: Instantiate(Template<"HUD/Coins">). script/check knows them all, so a lost file
// is noticed before a player misses something.
template <TemplatePath Path>
inline const std::string Template = NeededTemplates::Add(Path.Text);

}  // namespace Vandrel
