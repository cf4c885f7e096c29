/*
 * Exercises what touches the real system: files, signals, processes, sockets and random numbers.
 * Stored gives each of its tests a fresh folder; they write through Preferences and Secrets, open
 * the folder again and compare, and two of them fork a child and read what it left behind. Web
 * runs an HTTP server on a thread of its own, while the answers are gathered in a list as the main
 * loop turns. The last test draws from Random twice with one seed.
 */
#include <gtest/gtest.h>
#include <httplib.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/application.h"
#include "engine/http.h"
#include "engine/preferences.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "streams/scheduler.h"
#include "system/system.h"

namespace Vandrel {
namespace {

class Stored : public testing::Test {
protected:
    void SetUp() override {
        std::string name = (std::filesystem::temp_directory_path() / "stored-XXXXXX").string();
        // mkdtemp replaces the X's inside the buffer of name, which is why name can't be const,
        // and returns a pointer into it that is copied here.
        folder = mkdtemp(name.data());
    }
    void TearDown() override {
        Preferences::Open("");
        std::filesystem::remove_all(folder);
    }
    std::string folder;
};

TEST_F(Stored, ValuesAndTokensComeBack) {
    Preferences::Open(folder + "/new/place");
    // Used as key and as value. A backslash followed by t must stay distinct from a real tab, and
    // neither tab nor newline may split the line it is stored in.
    const std::string odd = "a/b=c\\t\t\n\r\\ é";
    Preferences::SetString(odd, odd);
    Preferences::SetInt("lives", -5);
    Preferences::SetFloat("volume", 0.1f);
    Preferences::SetString("old", "x");
    Preferences::Delete("old");
    Preferences::Delete("never there");
    Secrets::Set("token", "sesame");
    System::KeepPreferences();
    // Three bad lines: an integer that is a word, a line without fields, and a number cut short.
    // The last has no newline at its end, and so 12 must not be taken for the value.
    std::ofstream(folder + "/new/place/preferences", std::ios::app) << "i\tbroken\tseven\nhalf a li\ni\tcoins\t12";  // of 1200

    Preferences::Open(folder + "/new/place");
    EXPECT_EQ(Preferences::GetString(odd), odd);
    EXPECT_EQ(Preferences::GetInt("lives"), -5);
    // Compared exactly: the stored text must give back the very same float.
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.1f);
    EXPECT_EQ(Preferences::GetInt("volume", 3), 3) << "a value of another type reads as the default";
    EXPECT_FALSE(Preferences::Has("old"));
    EXPECT_FALSE(Preferences::Has("broken"));
    EXPECT_FALSE(Preferences::Has("coins"));
    // Secrets have a file of their own and can't be read through Preferences.
    EXPECT_FALSE(Preferences::Has("token"));
    EXPECT_EQ(Secrets::Get("token"), "sesame");
    // Only the owner may enter the folder or read the files. The mask below drops the bits for the
    // kind of file.
    for (const auto& [path, mode] : {std::pair("/new/place", 0700u), {"/new/place/preferences", 0600u}, {"/new/place/secrets", 0600u}}) {
        struct stat file {};
        ASSERT_EQ(::stat((folder + path).c_str(), &file), 0);
        EXPECT_EQ(file.st_mode & 0777, mode) << path;
    }
}

TEST_F(Stored, TokensOutliveDamageToAnyByteOfTheirFile) {
    Preferences::Open(folder);
    Secrets::Set("guest", "a secret address");
    Secrets::Set("token", "sesame");
    System::KeepPreferences();
    const auto size = std::filesystem::file_size(folder + "/secrets");
    for (std::size_t at = 0; at < size; ++at) {
        // Opened for reading too, because writing alone would empty the file. The temporary closes
        // at the end of the statement, before Open reads the damaged byte.
        std::fstream(folder + "/secrets", std::ios::in | std::ios::out).seekp(std::streamoff(at)).put('#');
        Preferences::Open(folder);
        ASSERT_EQ(Secrets::Get("guest") + ", " + Secrets::Get("token"), "a secret address, sesame") << "byte " << at;
        System::KeepPreferences();
    }
    std::filesystem::remove(folder + "/secrets");
    Preferences::Open(folder);
    // With the whole file gone the value still comes back, so it must be held in a second place as
    // well.
    EXPECT_EQ(Secrets::Get("guest"), "a secret address");
}

// A file that can't be read is no reason to lose what it holds, nor what comes after it.
TEST_F(Stored, KeepsWhatCantBeRead) {
    std::ofstream(folder + "/secrets") << "s\ttoken\tsesame\n\x01\x02\x03";
    // A folder that isn't empty stands where the file belongs, so it can be neither read as a file
    // nor simply replaced by one.
    std::filesystem::create_directories(folder + "/preferences/not a file");
    Preferences::Open(folder);
    EXPECT_EQ(Secrets::Get("token"), "sesame");
    Secrets::Set("token", "another");
    Preferences::SetInt("lives", 3);
    System::KeepPreferences();
    std::string kept;
    // The old file lives on under this name, its readable line included, although the token was
    // set anew.
    std::getline(std::ifstream(folder + "/secrets.unreadable"), kept);
    EXPECT_EQ(kept, "s\ttoken\tsesame");
    Preferences::Open(folder);
    EXPECT_EQ(Preferences::GetInt("lives"), 3);
    EXPECT_EQ(Secrets::Get("token"), "another");
}

// The text is always as long as the number says, and what a finished frame has set is never lost.
TEST_F(Stored, SurvivesAKillAtAnyMoment) {
    for (int round = 0; round < 12; ++round) {
        int pipes[2];
        ASSERT_EQ(::pipe(pipes), 0);
        pid_t child = ::fork();
        if (child == 0) {
            Preferences::Open(folder);
            // Runs until it is killed and never leaves the loop, so the child can't go on into the
            // rest of the test. Each round counts on from the number the last one left.
            for (int n = Preferences::GetInt("n") + 1;; ++n) {
                Preferences::SetInt("n", n);
                // The length follows from n, so a text and a number from different saves give
                // themselves away: 3 gives 111, 541 gives 20017 % 20000 = 17.
                Preferences::SetString("text", std::string(std::size_t(n) * 37 % 20000, 'x'));
                System::KeepPreferences();
                // Told only after the save has returned, so each number the parent reads must be
                // on disk.
                if (::write(pipes[1], &n, sizeof n) != sizeof n) ::_exit(1);
            }
        }
        ::close(pipes[1]);
        int told = 0, last = 0;
        // Waits for round + 1 saves, so the kill falls after at least one and at a different point
        // each round. The loop after the kill drains the pipe for the last number told.
        for (int i = 0; i <= round; ++i) ASSERT_EQ(::read(pipes[0], &last, sizeof last), int(sizeof last));
        ::usleep(useconds_t(round) * 173 % 900);
        ::kill(child, SIGKILL);
        ::waitpid(child, nullptr, 0);
        while (::read(pipes[0], &told, sizeof told) == sizeof told) last = told;
        ::close(pipes[0]);
        Preferences::Open(folder);
        // May be greater than last: the child can die between saving a number and telling it.
        ASSERT_GE(Preferences::GetInt("n"), last);
        ASSERT_EQ(Preferences::GetString("text").size(), std::size_t(Preferences::GetInt("n")) * 37 % 20000);
    }
}

// A signal ends the program as a closed window does: first whoever listens, while the scene stands, then the rest.
TEST_F(Stored, ASignalEndsTheProgramInOrder) {
    pid_t child = ::fork();
    if (child == 0) {
        ::alarm(20);
        {
            // Lives in a block of its own, because _exit runs no destructors and the program has
            // to end before it.
            Program program({.data = folder});
            Ref<SceneObject> object = SceneObject::Create("Still here");
            // Reads the name from the object itself, which works only while the scene still
            // stands.
            Application::Quitting().Subscribe(ForTheProcess, [object] { Preferences::SetString("seen", object->Name()); });
            NextFrame().Subscribe(ForTheProcess, [] { ::raise(SIGTERM); });
            while (!program.QuitAsked()) program.Step(TimeSpan::FromMilliseconds(16), false);
        }
        ::_exit(7);
    }
    int how = 0;
    ::waitpid(child, &how, 0);
    // 7 is reached only by coming through the end. A child ended by the signal, or by the alarm
    // after 20 seconds, has not exited by itself.
    EXPECT_TRUE(WIFEXITED(how) && WEXITSTATUS(how) == 7);
    Preferences::Open(folder);
    EXPECT_EQ(Preferences::GetString("seen"), "Still here");
}

// A server on this machine whose /slow holds its answer until Release is called, by /fast or by
// the test. That fixes the order of answers without relying on timing.
class Web : public testing::Test {
protected:
    void SetUp() override {
        server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
            response.set_header("X-Kind", request.get_header_value("X-Kind"));
            response.set_content(request.method + " " + request.body, "text/plain");
        });
        server.Get("/slow", [this](const httplib::Request&, httplib::Response& response) {
            std::unique_lock hold(lock);
            // The condition is checked before waiting, so a Release that came first isn't missed.
            released.wait_for(hold, std::chrono::seconds(20), [this] { return release; });
            response.set_content("slow", "text/plain");
        });
        server.Get("/fast", [this](const httplib::Request&, httplib::Response& response) {
            response.set_content("fast", "text/plain");
            Release();
        });
        server.set_keep_alive_max_count(1);  // else it lingers at its end
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) ::usleep(100);  // before that, a stop would be lost
    }
    void TearDown() override {
        // Comes first, since a handler still waiting in /slow would hold up the end of the server
        // for as long as 20 seconds.
        Release();
        server.stop();
        thread.join();
    }
    void Release() {
        std::lock_guard hold(lock);
        release = true;
        released.notify_all();
    }
    HttpCall Call(const std::string& path) { return {.url = "http://127.0.0.1:" + std::to_string(port) + path}; }
    void Ask(HttpCall call) {
        Http::Send(std::move(call))
            .Subscribe(
                life, [this](const HttpAnswer& answer) { heard.push_back(std::to_string(answer.status) + " " + answer.body); },
                [this](const std::exception& e) { heard.push_back(dynamic_cast<const TransferError*>(&e) ? "failed" : e.what()); });
    }

    httplib::Server server;
    int port = 0;
    std::thread thread;
    std::mutex lock;
    std::condition_variable released;
    bool release = false;
    MainLoop loop;
    std::vector<std::string> heard;
    // Declared last and so destroyed first, while the list that the callbacks write to still
    // stands.
    Lifetime life;
};

TEST_F(Web, AnswersInTheOrderAsked) {
    Ask(Call("/slow"));  // answers only after the next one
    Ask(Call("/fast"));
    HttpCall post = Call("/echo");
    post.method = "POST";
    post.body = "hello";
    post.headers = {{"X-Kind", "greeting"}};
    Ask(post);
    Ask(Call("/nowhere"));
    // Nothing is heard before the loop runs, however quickly the server answers.
    EXPECT_TRUE(heard.empty());
    EXPECT_EQ(MainLoop::Busy(), 4);
    loop.Settle();
    // The fast answer is there first but waits its turn behind the slow one. A 404 is an answer
    // with an empty body, not an error.
    EXPECT_EQ(heard, (std::vector<std::string>{"200 slow", "200 fast", "200 POST hello", "404 "}));
    EXPECT_EQ(Clock::Now(), TimeSpan()) << "the clock stood still";
}

TEST_F(Web, FailuresAreErrors) {
    HttpCall late = Call("/slow");
    late.timeout = TimeSpan::FromMilliseconds(50);
    Ask(late);
    Ask({.url = "http://127.0.0.1:1/"});
    Ask({.url = "file:///etc/passwd"});
    HttpCall split = Call("/fast");
    // A line break in a value would start a header of its own, so the request has to fail.
    split.headers = {{"X", "a\r\nHost: elsewhere"}};
    Ask(split);
    loop.Settle();
    EXPECT_EQ(heard, (std::vector<std::string>(4, "failed")));
    EXPECT_TRUE(Http::Reachable("http://localhost:80/x"));
}

TEST_F(Web, WhoLeavesHearsNothingAndHoldsNothing) {
    Disposer bag;
    Http::Send(Call("/slow")).Subscribe(bag, [this] { heard.push_back("never"); });
    bag.Dispose();
    auto before = std::chrono::steady_clock::now();
    loop.Settle();  // doesn't wait for an answer that nobody wants
    // The server would hold the answer for 20 seconds, so less than 5 shows that the loop didn't
    // wait for it.
    EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(5));
    Release();
    loop.Settle();
    EXPECT_TRUE(heard.empty());
}

TEST(RandomSource, RepeatsWithItsSeed) {
    const auto draw = [] {
        std::vector<std::string> all;
        for (int i = 0; i < 200; ++i) all.push_back(std::to_string(Random::Between(-3, 4)) + " " + std::to_string(Random::Real(2, 3)));
        all.push_back(Random::Guid());
        return all;
    };
    Random::Seed(7);
    const auto first = draw();
    Random::Seed(7);
    EXPECT_EQ(draw(), first);
    std::set<int> seen;
    for (int i = 0; i < 500; ++i) seen.insert(Random::Between(-3, 4));
    // The lower bound can be drawn and the upper can't: 4 is missing.
    EXPECT_EQ(seen, (std::set<int>{-3, -2, -1, 0, 1, 2, 3}));
    EXPECT_EQ(first.back().size(), 36u);
}

}  // namespace
}  // namespace Vandrel
