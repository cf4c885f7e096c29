/*
 * Answers questions about the files of the assets folder from a listing in memory, and reads their
 * contents from disk. The listing is filled at the first question, through Listing::The, and again
 * by SetFolder, which also drops what was remembered from the former folder.
 */
#include "templates/files.h"

#include <filesystem>
#include <fstream>

#include "motion/description.h"
#include "templates/recipe.h"

namespace Vandrel {

namespace {

struct Listing {
    std::string folder = "assets";
    bool read = false;
    std::set<std::string> files;
    std::set<std::string> stems;

    static Listing& The() {
        static Listing& listing = *new Listing;
        if (!listing.read) listing.Fill();
        return listing;
    }
    void Fill() {
        namespace fs = std::filesystem;
        // Set before the walk, so a folder that can't be listed counts as empty instead of being
        // tried at each question.
        read = true;
        files.clear();
        stems.clear();
        std::error_code none;
        for (fs::recursive_directory_iterator at(folder, none), end; !none && at != end; at.increment(none)) {
            if (at->is_directory()) continue;
            const fs::path path = at->path().lexically_relative(folder);
            files.insert(path.generic_string());
            // 'ui/button.png' is kept as 'ui/button', for a search without the extension.
            stems.insert((path.parent_path() / path.stem()).generic_string());
        }
    }
};

}  // namespace

void AssetFiles::SetFolder(const std::string& folder) {
    Listing& listing = Listing::The();
    listing.folder = folder;
    listing.Fill();
    ForgetFaults();
    ForgetRecipes();
    ForgetAssets();
    Description::ForgetLoaded();
}
const std::string& AssetFiles::Folder() { return Listing::The().folder; }
bool AssetFiles::Has(const std::string& path) { return Listing::The().files.contains(path); }
bool AssetFiles::HasAnyKind(const std::string& stem) { return Listing::The().stems.contains(stem); }

Maybe<std::string> AssetFiles::Read(const std::string& path) {
    if (!Has(path)) return Nothing;
    std::ifstream file(Folder() + "/" + path, std::ios::binary | std::ios::ate);
    if (!file) return Nothing;
    // The file was opened at its end, so tellg gives its size. A failed tellg gives -1, which
    // becomes an empty text.
    std::string text(std::size_t(std::max<std::streamoff>(file.tellg(), 0)), 0);
    file.seekg(0).read(text.data(), std::streamsize(text.size()));
    return text;
}

std::vector<std::string> AssetFiles::Below(const std::string& folder) {
    // With the slash, 'ui' doesn't match 'ui2/a.png'. Paths with the same start lie next to each
    // other in the sorted set, so the loop below can stop at the first that differs.
    const std::string start = folder.empty() || folder.back() == '/' ? folder : folder + "/";
    const auto& files = Listing::The().files;
    std::vector<std::string> found;
    for (auto at = files.lower_bound(start); at != files.end() && at->starts_with(start); ++at) found.push_back(*at);
    return found;
}

std::vector<std::string> AssetFiles::OfKind(const std::string& extension) {
    std::vector<std::string> found;
    for (const std::string& file : Listing::The().files)
        if (file.ends_with(extension)) found.push_back(file);
    return found;
}

}  // namespace Vandrel
