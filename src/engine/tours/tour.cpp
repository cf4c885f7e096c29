#include "engine/tour.h"

#include <fcntl.h>
#include <linux/close_range.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "streams/scheduler.h"
#include "tours/player.h"

extern char** environ;

namespace Vandrel {

namespace fs = std::filesystem;

void Tour::AddCommand(const std::string& name, Command run) { TourCommands()[name] = std::move(run); }

std::string Tour::Play(const std::string& file, const std::string& text, const Setting& setting, const Stage& stage) {
    std::vector<TourStep> steps;
    try {
        steps = ReadTour(file, text, [](const std::string& name) { return TourCommands().count(name) > 0; });
    } catch (const std::exception& e) {
        return e.what();
    }
    std::string failure;
    const TourStep* now = nullptr;
    TourPlayer player(setting, stage);
    try {
        player.Play(steps, now);
    } catch (const std::exception& e) {
        failure = e.what();
    }
    if (failure.empty()) return {};
    std::string where = file;
    if (now) {
        where += ":" + std::to_string(now->line) + ":";
        for (const std::string& word : now->words) where += " " + word;
    }
    std::string picture;
    if (stage.shoot && !setting.shots.empty()) {
        picture = setting.shots + "/" + fs::path(file).stem().string() + "-failed.png";
        try {
            stage.shoot(picture);
            picture = "\npicture: " + picture;
        } catch (const std::exception& e) {
            picture = std::string("\nno picture: ") + e.what();
        }
    }
    return where + ": " + failure + "\nOn screen were " + Sight().Describe() + picture;
}

namespace {

struct Wishes {
    Tour::Setting setting;
    std::vector<std::string> files;
    bool play = false;  // in this process
    int jobs = 4;
};

Wishes ReadArguments(const std::vector<std::string>& arguments) {
    Wishes w;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        const auto value = [&]() -> const std::string& {
            if (i + 1 == arguments.size()) throw std::runtime_error(name + " wants a value");
            return arguments[++i];
        };
        if (name == "--shots") w.setting.shots = value();
        else if (name == "--data") w.setting.data = value();
        else if (name == "--seed") w.setting.seed = std::stoull(value());
        else if (name == "--jobs") w.jobs = std::max(1, std::stoi(value()));
        else if (name == "--play") w.play = true;
        else if (name == "--line") w.setting.firstLine = std::stoi(value());
        else if (name == "--utc") w.setting.utcTicks = std::stoll(value());
        else if (name.starts_with("--")) throw std::runtime_error("unknown option " + name);
        else w.files.push_back(name);
    }
    if (w.files.empty()) throw std::runtime_error("no tour given");
    return w;
}

std::vector<std::string> Command(const Tour::Setting& setting, const std::string& file) {
    std::vector<std::string> words{"/proc/self/exe", "tour", "--play", "--data", setting.data, "--seed", std::to_string(setting.seed)};
    if (!setting.shots.empty()) words.insert(words.end(), {"--shots", setting.shots});
    if (setting.firstLine > 1) words.insert(words.end(), {"--line", std::to_string(setting.firstLine)});
    if (setting.utcTicks) words.insert(words.end(), {"--utc", std::to_string(setting.utcTicks)});
    words.push_back(file);
    return words;
}

std::vector<char*> Pointers(std::vector<std::string>& words) {
    std::vector<char*> pointers;
    for (std::string& word : words) pointers.push_back(word.data());
    pointers.push_back(nullptr);
    return pointers;
}

std::string ReadWhole(const std::string& path) {
    std::ifstream in(path, std::ios::binary);
    if (!in) throw std::runtime_error("can't read " + path);
    return {std::istreambuf_iterator<char>(in), {}};
}

int PlayHere(const Wishes& w, const std::function<Tour::Stage(const Tour::Setting&)>& start) {
    const std::string& file = w.files.front();
    const std::string text = ReadWhole(file);
    Tour::Stage stage = start(w.setting);
    // As after a kill: nothing is said good-bye to, nothing is written any more, and the program begins anew.
    stage.restart = [&](int nextLine) {
        Tour::Setting next = w.setting;
        next.firstLine = nextLine;
        next.utcTicks = Clock::UtcNow().Ticks();
        std::vector<std::string> words = Command(next, file);
        close_range(3, ~0u, CLOSE_RANGE_CLOEXEC);
        execv("/proc/self/exe", Pointers(words).data());
        throw std::runtime_error("the program can't be started again");
    };
    const std::string failure = Tour::Play(file, text, w.setting, stage);
    if (!failure.empty()) std::fprintf(stderr, "\n%s\n", failure.c_str());
    std::fflush(nullptr);
    return failure.empty() ? 0 : 1;
}

struct Running {
    std::string file, folder;
    pid_t process = 0;
    double began = 0;
};

double Seconds() {
    timespec now{};
    clock_gettime(CLOCK_MONOTONIC, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

Running Begin(const std::string& file, const Wishes& w) {
    Running run{file, (fs::temp_directory_path() / "tour-XXXXXX").string(), 0, Seconds()};
    if (!mkdtemp(run.folder.data())) throw std::runtime_error("no folder for the tour's data: " + run.folder);
    Tour::Setting setting = w.setting;
    if (setting.data.empty()) setting.data = run.folder + "/data";
    fs::create_directories(setting.data);
    std::vector<std::string> words = Command(setting, file);
    words[0] = fs::read_symlink("/proc/self/exe").string();
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    const std::string log = run.folder + "/log";
    posix_spawn_file_actions_addopen(&actions, 1, log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
    posix_spawn_file_actions_adddup2(&actions, 1, 2);
    const int failed = posix_spawn(&run.process, words[0].c_str(), &actions, nullptr, Pointers(words).data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (failed) throw std::runtime_error(std::string("can't start a tour: ") + std::strerror(failed));
    return run;
}

bool Finish(const Running& run, int status) {
    const bool well = WIFEXITED(status) && WEXITSTATUS(status) == 0;
    std::printf("%s  %s  %.1f s\n", well ? "ok    " : "FAILED", run.file.c_str(), Seconds() - run.began);
    if (!well) {
        std::printf("%s", ReadWhole(run.folder + "/log").c_str());
        if (WIFSIGNALED(status)) std::printf("%s: ended by signal %d (%s)\n", run.file.c_str(), WTERMSIG(status), strsignal(WTERMSIG(status)));
    }
    std::fflush(stdout);
    std::error_code ignored;
    fs::remove_all(run.folder, ignored);
    return well;
}

}  // namespace

int Tour::Main(const std::vector<std::string>& arguments, const std::function<Stage(const Setting&)>& start) {
    try {
        Wishes w = ReadArguments(arguments);
        if (!w.setting.shots.empty()) fs::create_directories(w.setting.shots);
        if (w.play) return PlayHere(w, start);
        if (!w.setting.data.empty()) w.jobs = 1;  // they go on where the one before ended
        std::vector<Running> running;
        int failures = 0;
        for (std::size_t next = 0; next < w.files.size() || !running.empty();) {
            if (next < w.files.size() && int(running.size()) < w.jobs) {
                running.push_back(Begin(w.files[next++], w));
                continue;
            }
            int status = 0;
            const pid_t ended = waitpid(-1, &status, 0);
            const auto run = std::find_if(running.begin(), running.end(), [&](const Running& r) { return r.process == ended; });
            if (run == running.end()) continue;
            failures += !Finish(*run, status);
            running.erase(run);
        }
        std::printf("%zu tours, %d failed\n", w.files.size(), failures);
        return failures ? 1 : 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "tour: %s\nusage: tour [--shots DIR] [--data DIR] [--seed N] FILE...\n", e.what());
        return 1;
    }
}

}  // namespace Vandrel
