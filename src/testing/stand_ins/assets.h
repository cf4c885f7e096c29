#pragma once

#include <filesystem>
#include <fstream>
#include <string>
#include <utility>

namespace Vandrel {

// The game's assets with some files changed or added: for features whose own ones are still to come.
class ChangedAssets {
public:
    explicit ChangedAssets(std::initializer_list<std::pair<const char*, const char*>> files) {
        namespace fs = std::filesystem;
        _folder = (fs::temp_directory_path() / "assets-XXXXXX").string();
        if (!mkdtemp(_folder.data())) throw std::runtime_error("no folder for changed assets");
        fs::copy(HOUSE_ASSETS, _folder, fs::copy_options::recursive);
        for (const auto& [path, text] : files) std::ofstream(_folder + "/" + path) << text;
    }
    ChangedAssets(const ChangedAssets&) = delete;
    ~ChangedAssets() { std::filesystem::remove_all(_folder); }
    const std::string& Folder() const { return _folder; }

private:
    std::string _folder;
};

}  // namespace Vandrel
