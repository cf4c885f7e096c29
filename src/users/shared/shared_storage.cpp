#include "shared/shared_storage.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace Vandrel::Users {

std::string FileSharedStorage::GetAccountsAsJson() {
    std::ifstream file(_path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

// Whole or not at all: another game may read it meanwhile.
void FileSharedStorage::SaveAccounts(const std::string& accountsJson) {
    std::filesystem::create_directories(std::filesystem::path(_path).parent_path());
    const std::string next = _path + "." + std::to_string(::getpid());
    ::unlink(next.c_str());
    const int file = ::open(next.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    const bool written = file >= 0 && ::write(file, accountsJson.data(), accountsJson.size()) == ssize_t(accountsJson.size());
    if (file >= 0) ::close(file);
    if (written && ::rename(next.c_str(), _path.c_str()) == 0) return;
    ::unlink(next.c_str());
    throw std::runtime_error("the shared accounts can't be written to " + _path);
}

std::shared_ptr<ISharedStorageService> SharedStorage(const std::string& folder, const std::string& platformUrl) {
    if (folder.empty()) return std::make_shared<NoSharedStorage>();
    bool production = false;
    try {
        production = PlatformUrlEnvironmentService(platformUrl).IsProduction();
    } catch (const InvalidUrlException&) {  // no platform that players use
    }
    return std::make_shared<FileSharedStorage>(folder + "/shared", production);
}

}  // namespace Vandrel::Users
