/*
 * Kills the real game at random moments and checks after each kill that its saved progress is
 * neither lost nor counted twice. Several players run in threads, each with a data folder of its
 * own that lasts over all visits. At each visit the game starts from what the last kill left and
 * prints its books to a log. Those are compared with the coins worked out from the game's own
 * assets and with the levels won before.
 */
#include <gtest/gtest.h>

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <random>
#include <sstream>
#include <thread>

#include "json/value.h"
#include "streams/time.h"

extern char** environ;

namespace Vandrel {
namespace {

namespace fs = std::filesystem;
using Seconds = std::chrono::duration<double>;

#ifdef __SANITIZE_ADDRESS__
// An instrumented build runs slower, so it gets fewer visits.
constexpr int Players = 4, KillsForEach = 5;
#else
constexpr int Players = 4, KillsForEach = 25;
#endif

// A file that can't be opened gives an empty string, which callers rely on: a log may not exist
// yet, and not every level has a map of hexagons.
std::string ReadWhole(const fs::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}
JsonValue Asset(const char* path) { return JsonValue::ParseWithComments(ReadWhole(fs::path(HOUSE_ASSETS) / path)); }

// Some maps of hexagons ask for coins that lie on their tiles: "tasks star 3, reward 3", "coins 15".
std::int64_t CoinsOnTheWay(int level) {
    // With "reward 3" and "coins 15" the result is 3 * 15 = 45. If the file or either word is
    // absent, one factor stays 0 and so does the result.
    const std::string text = ReadWhole(fs::path(HOUSE_ASSETS "/Levels/hex") / (std::to_string(level) + ".txt"));
    int tiles = 0, coins = 0;
    if (const auto tasks = text.find("reward "); tasks != text.npos) std::sscanf(text.c_str() + tasks, "reward %d", &tiles);
    if (const auto each = text.find("\ncoins "); each != text.npos) std::sscanf(text.c_str() + each, "\ncoins %d", &coins);
    return std::int64_t(tiles) * coins;
}

// What somebody owns who has won that many levels, opened every chest, bought nothing and has no missions.
std::int64_t CoinsAfter(int levelsWon) {
    // Parsed once and then shared by all player threads; C++ makes the initialization of local
    // statics thread-safe, and afterwards they are only read.
    static const JsonValue levels = Asset("Levels/levels.json"), rewards = Asset("Server/rewards.json"), economy = Asset("Server/economy.json");
    std::int64_t coins = economy.At("initial").Integer("coins");
    for (const JsonValue& map : levels.At("maps").Items())
        for (const JsonValue& level : map.At("levels").Items()) {
            std::string chest = level.String("chest", "");
            if (chest == "BONUS_LEVEL") chest = "BONUS_LEVEL_CHEST";
            // Relies on levels in ascending order. With 2 levels won, the initial coins and those
            // of levels 1 and 2 are added, and level 3 ends the sum.
            if (level.Integer("level") > levelsWon) return coins;
            if (!chest.empty()) coins += rewards.At(chest).Integer("coins", 0);
            coins += CoinsOnTheWay(int(level.Integer("level")));
        }
    return coins;
}

// Somebody who plays on and on, whose device gives out again and again.
class UnluckyPlayer {
public:
    // The number seeds the random moments, so that each player draws a sequence of its own that is
    // the same in every run.
    explicit UnluckyPlayer(unsigned number) : _random(number) {
        _folder = (fs::temp_directory_path() / "kills-XXXXXX").string();
        // mkdtemp replaces the X's in place, so the folder's final name stands in _folder from
        // here on.
        if (!mkdtemp(_folder.data())) throw std::runtime_error("no folder for a player's data");
        std::ofstream(_folder + "/on_and_on.tour") << "start\nsetting missions_feature false\nhome\nbooks\nplay \"No such words\"\n";
    }
    ~UnluckyPlayer() { fs::remove_all(_folder); }

    // Empty: the game came back, and its books were right.
    std::string PlayUntilKilled(int visit) {
        const std::string log = _folder + "/log";
        // The game appends to its log, so an old one would show the books of an earlier visit as
        // if this one had got home.
        fs::remove(log);
        // Hours later, for lives to come back.
        std::ofstream(_folder + "/calendar.tour") << (DateTime(2026, 5, 6, 10) + TimeSpan::FromHours(3 * visit)).Ticks() << '\n';
        const auto began = std::chrono::steady_clock::now();
        const auto since = [began] { return Seconds(std::chrono::steady_clock::now() - began).count(); };
        const pid_t game = Start(log);
        // Visits 4, 9, 14 and so on are killed while the game starts, counted from its launch. The
        // others are killed after the books appear, within four times as long as the way there
        // took.
        const bool duringStart = visit % 5 == 4;
        const double moment = std::uniform_real_distribution(0.0, duringStart ? _untilHome : 4 * _untilHome)(_random);
        double atHome = 0;
        int status = 0;
        // With WNOHANG the answer is 0 as long as the game runs; another answer means that it
        // ended before it was killed.
        while (waitpid(game, &status, WNOHANG) == 0) {
            if (atHome == 0 && ReadWhole(log).find("books:") != std::string::npos) atHome = since();
            if ((duringStart || atHome > 0) && since() - atHome >= moment) {
                kill(game, SIGKILL);
                // Collects the killed process, and fills in the status that the check for SIGKILL
                // reads.
                waitpid(game, &status, 0);
                break;
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        // The next visits measure their moments by this, so they fit the speed of the machine.
        if (atHome > 0) _untilHome = atHome;
        const std::string said = ReadWhole(log);
        IsAtTheEnd = said.find("seen every island") != std::string::npos;
        if (IsAtTheEnd) return "";
        if (!WIFSIGNALED(status) || WTERMSIG(status) != SIGKILL) return "it ended by itself:\n" + said;
        // Killed before it printed any books, so there is nothing to compare; the next visit shows
        // what was saved.
        if (atHome == 0) return "";
        // Fewer coins than the won levels gave mean a loss, more than the next level's tiles could
        // add mean a double gain. With 500 due and 45 on the next level, 500 to 545 pass.
        int levels = 0;
        long long coins = 0;
        std::sscanf(said.c_str() + said.find("books:"), "books: %d levels won, %lld coins", &levels, &coins);
        // Of the level that is under way some may have been taken.
        if (coins < CoinsAfter(levels) || coins > CoinsAfter(levels) + CoinsOnTheWay(levels + 1))
            return std::to_string(CoinsAfter(levels)) + " coins were due:\n" + said;
        if (levels < LevelsWon) return std::to_string(LevelsWon) + " levels had been won:\n" + said;
        LevelsWon = levels;
        return "";
    }
    // Starts below zero, so that the first books may say 0 levels; from then on the number must
    // not fall.
    int LevelsWon = -1;
    bool IsAtTheEnd = false;  // on a quick machine: there is nothing left to play

private:
    pid_t Start(const std::string& log) const {
        std::vector<std::string> words{VANDREL, "tour", "--here", "--assets", HOUSE_ASSETS, "--data", _folder, _folder + "/on_and_on.tour"};
        // The pointers lead into the words, which must stay unchanged until the game is spawned;
        // the list has to end with a null.
        std::vector<char*> pointers;
        for (std::string& word : words) pointers.push_back(word.data());
        pointers.push_back(nullptr);
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_addopen(&actions, 1, log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
        // Comes after the log is opened as 1, so that errors go into the same file.
        posix_spawn_file_actions_adddup2(&actions, 1, 2);
        pid_t game = 0;
        const int failed = posix_spawn(&game, VANDREL, &actions, nullptr, pointers.data(), environ);
        posix_spawn_file_actions_destroy(&actions);
        if (failed) throw std::runtime_error("the game can't be started");
        return game;
    }

    std::string _folder;
    std::mt19937 _random;
    double _untilHome = 1;
};

TEST(Kills, AtAnyMomentLoseNothingAndDoubleNothing) {
    std::vector<std::thread> players;
    // Sized before the threads start, and each thread writes only its own element, so no lock is
    // needed. They are read after all have been joined.
    std::vector<std::string> faults(Players);
    std::vector<int> won(Players);
    for (int number = 0; number < Players; ++number)
        players.emplace_back([&, number] {
            UnluckyPlayer player{unsigned(number)};
            for (int visit = 0; visit < KillsForEach && faults[std::size_t(number)].empty() && !player.IsAtTheEnd; ++visit) {
                faults[std::size_t(number)] = player.PlayUntilKilled(visit);
                if (!faults[std::size_t(number)].empty())
                    faults[std::size_t(number)] = "visit " + std::to_string(visit) + ": " + faults[std::size_t(number)];
            }
            won[std::size_t(number)] = player.LevelsWon;
        });
    for (std::thread& player : players) player.join();
    for (int number = 0; number < Players; ++number) {
        if (const std::string& fault = faults[std::size_t(number)]; !fault.empty()) ADD_FAILURE() << "player " << number << ", " << fault;
        // Also catches -1, which is left when no visit ever got as far as the books.
        EXPECT_GT(won[std::size_t(number)], 0) << "player " << number << " never got anywhere";
    }
}

}  // namespace
}  // namespace Vandrel
