#pragma once

#include "streams/maybe.h"

namespace Vandrel {

// What lies under the assets folder. Paths are relative to it, with extension. Listed once; files that come later are
// seen after the folder was set again.
class AssetFiles {
public:
    static void SetFolder(const std::string& folder);
    static const std::string& Folder();
    static bool Has(const std::string& path);
    static bool HasAnyKind(const std::string& withoutExtension);
    static Maybe<std::string> Read(const std::string& path);
    static std::vector<std::string> Below(const std::string& folder);      // sorted
    static std::vector<std::string> OfKind(const std::string& extension);  // ".tmpl"; sorted
};

}  // namespace Vandrel
