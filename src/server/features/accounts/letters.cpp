#include "features/accounts/letters.h"

#include "core/text.h"

#include <chrono>
#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <thread>

namespace Vandrel::Server {

namespace fs = std::filesystem;
using namespace std::chrono_literals;

Letters::Letters(const Registration& server) : _folder(server.Data() + "/letters"), _text(server.ReadAsset("Server/texts.json").At("letter")) {
    _text.String("en");
    for (const JsonMember& letter : _text.Members()) _text.String(letter.key);
    RemoveOld();
    _remover = std::make_shared<std::jthread>([this](const std::stop_token& stop) {
        std::mutex mutex;
        std::condition_variable_any bell;
        std::unique_lock lock(mutex);
        while (!bell.wait_for(lock, stop, 1min, [&] { return stop.stop_requested(); })) RemoveOld();
    });
}

void Letters::Write(const std::string& user, const std::string& email, const std::string& password, const std::string& language) const {
    fs::create_directories(_folder);
    fs::permissions(_folder, fs::perms::owner_all);
    const std::string file = _folder + "/" + user + ".txt";
    std::ofstream letter(file);
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write);
    letter << Replaced(Replaced(InLanguage(_text, language), "{password}", password), "{email}", email);
    if (!letter.flush()) throw std::runtime_error("the letter could not be written");
}

// Also those from a time that the clock has left since.
void Letters::RemoveOld() const try {
    if (!fs::exists(_folder)) return;
    for (const auto& letter : fs::directory_iterator(_folder))
        if (std::chrono::abs(fs::file_time_type::clock::now() - letter.last_write_time()) > 1h) fs::remove(letter.path());
} catch (const fs::filesystem_error& error) {
    std::fprintf(stderr, "server: %s\n", error.what());
}

}  // namespace Vandrel::Server
