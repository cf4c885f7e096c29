#include <gtest/gtest.h>

#include "audio/register.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "session/sync_service.h"
#include "shell/boot.h"
#include "stand_ins/headless.h"
#include "start/start_failed.h"
#include "streams/lifetime.h"
#include "streams/scheduler.h"
#include "streams/subject.h"
#include "texts/register.h"

namespace Vandrel::Shell {
namespace {

TEST(Start, RunsItsStepsInOrderAndWaitsForThePlayerWhereOneFails) {
    Program program(Headless());
    RegisterTexts();
    RegisterAudio();
    Classes::Component<StartFailed>("StartFailed");

    std::string told;
    bool broken = true;
    Boot::At(BootStep::Missions, [&] { told += "missions "; });
    Boot::At(BootStep::Shop, [&] { told += "shop "; });
    Boot::At(BootStep::Shop, [&] {
        if (broken) throw std::runtime_error("the disk is full");
        told += "again ";
    });
    Boot::Finished().Subscribe(ForTheProcess, [&] { told += "over "; });
    Boot::Start();
    Boot::Start();
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_EQ(told, "shop ");

    const Ref<StartFailed> note = FindInScene<StartFailed>();
    ASSERT_TRUE(note);
    broken = false;
    note->Object()->Find("Host/Again")->Get<Button>()->Click();
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_EQ(told, "shop again missions over ");
    EXPECT_FALSE(FindInScene<StartFailed>());

    Boot::Finished().Subscribe(ForTheProcess, [&] { told += "late"; });
    EXPECT_EQ(told, "shop again missions over late");
}

TEST(Synchronisation, GoesOnWithoutWhatThePlayerCanDoWithout) {
    MainLoop loop;
    std::vector<std::string> told;
    Subject<Unit> lives;
    bool connected = false;
    const auto failing = [] { return Observable<Unit>::Throw(std::runtime_error("no connection")); };
    SyncService sync({{{"ads", failing}, {"rating", [] { return Observable<Unit>::Never(); }}, {"leagues", [] { return Observable<Unit>::Empty(); }}},
                      {{"lives", [&] { return lives.Take(1); }, true}},
                      {{"wallet",
                        [&] {
                            return connected ? Observable<Unit>::From({{}, {}}) : failing();
                        },
                        true}}});
    ASSERT_EQ(sync.Count(), 5);
    const Observable<Unit> run = sync.Synchronize();
    const auto subscribe = [&] {
        run.Subscribe(
            ForTheProcess, [&] { told.push_back("stage"); }, [&](const std::exception& e) { told.push_back(e.what()); },
            [&] { told.push_back("end"); });
    };
    using Told = std::vector<std::string>;
    subscribe();
    loop.Advance(TimeSpan::FromSeconds(5));
    EXPECT_EQ(told, (Told{"stage", "stage"})) << "waits a while for what doesn't answer";
    loop.Advance(TimeSpan::FromSeconds(20));
    lives.OnNext();
    EXPECT_EQ(std::exchange(told, {}), (Told{"stage", "stage", "stage", "stage", "no connection"}));

    connected = true;
    subscribe();
    loop.Advance(TimeSpan::FromSeconds(20));
    lives.OnNext();
    EXPECT_EQ(told, (Told{"stage", "stage", "stage", "stage", "stage", "end"}));
}

}  // namespace
}  // namespace Vandrel::Shell
