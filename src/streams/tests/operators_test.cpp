/*
 * Checks the operators by turning what a stream does into text and comparing it with the expected
 * text. Small helpers build sources that send at once, fail, or send by the clock, and a table
 * pairs each operator with its result. The later tests cover what such a text can't show: the
 * order of the side handlers, and how many runs of a source several subscribers share.
 */
#include <gtest/gtest.h>

#include "listener.h"
#include "streams/subject.h"

namespace Vandrel {
namespace {

using Ints = Observable<int>;
const TimeSpan Ms100 = TimeSpan::FromMilliseconds(100);

Ints Of(std::vector<int> items) { return Ints::From(std::move(items)); }
// Sends the items and then fails with "no". The catch case relies on the length of that text, 2.
Ints Broken(std::vector<int> items) { return Of(std::move(items)).Concat(Ints::Throw(std::runtime_error("no"))); }
// Item i comes after i * 100 ms.
Ints Timed(std::vector<int> at) {
    // Each item has its own timer, so they come in order of time whatever their order in the list,
    // and the stream ends with the latest one.
    std::vector<Ints> all;
    for (const int i : at) all.push_back(Timer(Ms100 * i).Select([i] { return i; }));
    return Merge(all);
}

// run is called in the loop after the table, so building a case subscribes to nothing yet.
struct Case {
    const char* name;
    std::function<std::string()> run;
    const char* expected;
};

template <class T>
std::function<std::string()> Hear(Observable<T> stream) {
    // A loop of its own lets the times of each case count from 0. It is declared before heard, so
    // the subscription is gone before the loop is.
    return [stream] {
        MainLoop loop;
        const Heard<T> heard(stream);
        // Well past the latest item in the table, at 900 ms. A stream that hasn't ended by then
        // shows no "." in its text.
        loop.Advance(TimeSpan::FromSeconds(3));
        return heard.Now();
    };
}

TEST(Operators, DoWhatTheirNamesSay) {
    Fixture fixture;
    const auto odd = [](int n) { return n % 2 == 1; };
    // In the endless repeat this adds 100,000 items, that is 50,000 times 1 + 2, which gives
    // 150000.
    const auto sum = [](int a, int b) { return a + b; };
    int tries = 0;
    // Counts across subscriptions: runs 1 and 2 send 0 and fail, run 3 sends 3. It can stand in
    // one case only, as a second Retry() would start at 4 and end with 6.
    const auto third = Ints::Defer([&] { return ++tries % 3 == 0 ? Of({tries}) : Broken({0}); });

    // Some of the times, worked out. Throttle waits for 200 ms of quiet: 2 replaces 1 and comes at
    // 400, 5 comes at 700, and 9 comes at 900 with the end instead of waiting. Sample looks every
    // 300 ms, finds 2, and hands on 4 when the stream ends at 400. ThrottleFirst lets 1 through at
    // 100, drops 2, and is open again at 300. Timeout counts from the last item, so after 2 at 200
    // it fails at 400, before 5 can come.
    const Case cases[] = {
        {"select", Hear(Of({1, 2}).Select([](int n) { return n * 0.5; })), "0.5 1 ."},
        {"select fails", Hear(Of({1, 2, 3}).Select([](int n) { return n < 2 ? n : throw std::runtime_error("x"); })), "1 !x"},
        {"where", Hear(Of({1, 2, 3}).Where(odd)), "1 3 ."},
        {"select many", Hear(Of({1, 2}).SelectMany([](int n) {
             return Of({n, n * 10});
         })),
         "1 10 2 20 ."},
        {"select many, overlapping", Hear(Of({3, 1}).SelectMany([](int n) {
             // 3 gives items at 300 and 400, 1 gives items at 100 and 200: the inner streams run
             // side by side and their items mix by time.
             return Timed({n, n + 1});
         })),
         "@100:1 @200:2 @300:3 @400:4 ."},
        {"select many, inner error", Hear(Of({1, 2}).SelectMany([](int n) { return Broken({n}); })), "1 !no"},
        {"scan with seed", Hear(Of({1, 2, 3}).Scan(10, sum)), "11 13 16 ."},
        {"scan without", Hear(Of({1, 2, 3}).Scan(sum)), "1 3 6 ."},
        {"pairwise", Hear(Of({1, 2, 3}).Pairwise()), "1-2 2-3 ."},
        {"distinct until changed", Hear(Of({1, 1, 2, 1}).DistinctUntilChanged()), "1 2 1 ."},
        {"distinct", Hear(Of({1, 1, 2, 1}).Distinct()), "1 2 ."},
        {"as unit", Hear(Of({1, 2}).AsUnit()), "u u ."},
        {"first", Hear(Of({4, 5}).First()), "4 ."},
        {"first of none", Hear(Ints::Empty().First()), "!the stream ended without an item"},
        {"take", Hear(Of({1, 2, 3}).Take(2)), "1 2 ."},
        {"take of less", Hear(Of({1}).Take(2)), "1 ."},
        {"last", Hear(Of({1, 2, 3}).Last()), "3 ."},
        {"last of none", Hear(Ints::Empty().Last()), "!the stream ended without an item"},
        {"skip", Hear(Of({1, 2, 3}).Skip(2)), "3 ."},
        {"take while", Hear(Of({1, 3, 4, 5}).TakeWhile(odd)), "1 3 ."},
        {"skip while", Hear(Of({1, 3, 4, 5}).SkipWhile(odd)), "4 5 ."},
        {"take until", Hear(Timed({1, 2, 4}).TakeUntil(Timer(Ms100 * 3))), "@100:1 @200:2 @300:."},
        {"start with", Hear(Of({1}).StartWith(0)), "0 1 ."},
        {"default if empty", Hear(Ints::Empty().DefaultIfEmpty(7)), "7 ."},
        {"default, not needed", Hear(Of({1}).DefaultIfEmpty(7)), "1 ."},
        {"zip", Hear(Of({1, 2, 3}).Zip(Timed({1, 2}))), "@100:1-1 @200:2-2 ."},
        {"combine latest", Hear(Timed({1, 4}).CombineLatest(Timed({2, 3}), sum)), "@200:3 @300:4 @400:7 ."},
        {"merge", Hear(Merge(Timed({2}), Timed({1, 3}), Of({0}))), "0 @100:1 @200:2 @300:3 ."},
        {"concat starts the next one later", Hear(Timed({2}).Concat(Timed({1}))), "@200:2 @300:1 ."},
        {"concat, error", Hear(Broken({1}).Concat(Of({2}))), "1 !no"},
        {"when all", Hear(WhenAll(Timed({1, 3}), Of({5}))), "@300:list,3,5 ."},
        {"when all of nothing", Hear(WhenAll(std::vector<Ints>())), "list ."},
        {"when all, one without item", Hear(WhenAll(Of({5}), Ints::Empty())), "."},
        {"when all have ended", Hear(WhenAllEnded(Timed({2}), Observable<Unit>::Empty())), "@200:u ."},
        {"race", Hear(Timed({2, 3}).Race(Timed({1, 4}))), "@100:1 @400:4 ."},
        {"repeat", Hear(Of({1, 2}).Repeat(2)), "1 2 1 2 ."},
        {"repeat for ever", Hear(Of({1, 2}).Repeat().Take(100'000).Scan(sum).Last()), "150000 ."},
        {"repeat an empty one for ever", Hear(Ints::Empty().Repeat().TakeUntil(Timer(Ms100))), "@100:."},
        {"retry until it works", Hear(third.Retry()), "0 0 3 ."},
        {"retry gives up", Hear(Broken({1}).Retry(2)), "1 1 !no"},
        {"catch", Hear(Broken({1}).Catch([](const std::exception& e) { return Of({int(std::string(e.what()).size())}); })), "1 2 ."},
        {"catch of another type", Hear(Broken({1}).Catch<std::logic_error>([] { return Of({2}); })), "1 !no"},
        {"catch that fails", Hear(Broken({1}).Catch([]() -> Ints { throw std::runtime_error("worse"); })), "1 !worse"},
        {"catch doesn't catch its own", Hear(Broken({1}).Catch(Broken({2}))), "1 2 !no"},
        {"continue with", Hear(Timed({1, 2}).ContinueWith([] { return Timed({1}); })), "@300:1 ."},
        {"throttle first", Hear(Timed({1, 2, 3, 4, 5}).ThrottleFirst(Ms100 * 2)), "@100:1 @300:3 @500:5 ."},
        {"throttle", Hear(Timed({1, 2, 5, 9}).Throttle(Ms100 * 2)), "@400:2 @700:5 @900:9 ."},
        {"sample", Hear(Timed({1, 2, 4}).Sample(Ms100 * 3)), "@300:2 @400:4 ."},
        {"delay", Hear(Timed({1, 2}).Delay(Ms100)), "@200:1 @300:2 ."},
        {"timeout", Hear(Timed({1, 2, 5}).Timeout(Ms100 * 2)), "@100:1 @200:2 @400:!nothing came in time"},
        {"timeout in time", Hear(Timed({1, 2}).Timeout(Ms100 * 2)), "@100:1 @200:2 ."},
        {"interval", Hear(Interval(Ms100 * 2).Take(3)), "@200:0 @400:1 @600:2 ."},
        {"start", Hear(Ints::Start([] { return 3; })), "3 ."},
        {"create, answered later", Hear(Ints::Create([](Emitter<int> out) { Timer(Ms100).Subscribe(out, [out] { out.Answer(5); }); })), "@100:5 ."},
        {"on a worker", Hear(OnWorker([] { return 6; })), "6 ."},
        {"on a worker, failing", Hear(OnWorker([]() -> int { throw std::runtime_error("w"); })), "!w"},
    };
    for (const auto& one : cases) EXPECT_EQ(one.run(), one.expected) << one.name;
    // Each error above reached a handler of Heard, so none may have been logged.
    EXPECT_EQ(Fixture::lines, std::vector<std::string>()) << "nothing here goes unhandled";
}

TEST(Operators, TellWhenTheyBeginAndEnd) {
    Fixture fixture;
    std::string told;
    const auto watched = [&](const Ints& stream) {
        // Stands nearest the source, yet is told after "completed" and "terminated" when the
        // stream ends by itself.
        return stream.Finally([&] { told += "finally "; })
            .Do([&](int n) { told += std::to_string(n) + " "; })
            .DoOnSubscribe([&] { told += "subscribed "; })
            .DoOnError([&](const std::exception& e) { told += std::string(e.what()) + " "; })
            .DoOnCompleted([&] { told += "completed "; })
            .DoOnTerminate([&] { told += "terminated "; });
    };
    Lifetime life;
    // OrLog turns the failure into a plain end, so its text is that of the first case.
    const struct {
        Ints stream;
        const char* expected;
    } cases[] = {
        {Of({1}), "subscribed 1 completed terminated finally "},
        {Broken({1}), "subscribed 1 no terminated finally "},
        {Broken({1}).OrLog(), "subscribed 1 completed terminated finally "},
        {Ints::Never().StartWith(2), "subscribed 2 disposed finally "},
        {Ints::Create([](Emitter<int>) { /* forgets it: nothing can ever come */ }), "subscribed finally disposed "},
    };
    for (const auto& one : cases) {
        told.clear();
        // The empty error handler takes the error of the broken stream.
        const auto running = watched(one.stream).Subscribe(life, {}, [] {});
        // Added before Dispose(), so its place tells who ended the chain. With Never() "finally"
        // follows it, as Dispose() did the work; with the forgotten emitter "finally" is already
        // there, because the chain went as soon as nothing held it.
        if (told.find("terminated") == std::string::npos) told += "disposed ";
        running.Dispose();
        EXPECT_EQ(told, one.expected);
    }
}

TEST(Operators, PublishRunsOnceForAll) {
    Fixture fixture;
    int runs = 0;
    // Counts the run, then gives the stream.
    const auto source = Ints::Defer([&] { return ++runs, Timed({1, 2}); });

    const auto shared = source.Share();
    {
        const Heard<int> a(shared);
        fixture.loop.Advance(Ms100);
        const Heard<int> b(shared);
        fixture.loop.Advance(Ms100);
        // b joins at 100 ms, after 1 was sent, and hears the rest of the same run.
        EXPECT_EQ(a.Now() + " / " + b.Now(), "@100:1 @200:2 . / @200:2 .");
        EXPECT_EQ(runs, 1);
    }

    const auto answer = source.Replay(1).RefCount();
    { const Heard<int> gone(answer); }  // the last one leaves: the run stops
    fixture.loop.Advance(Ms100 * 3);
    const Heard<int> a(answer);
    fixture.loop.Advance(Ms100 * 3);
    const Heard<int> late(answer);
    // The run is over by now; late gets the one item kept and the end, without a time mark since
    // both come while it subscribes.
    EXPECT_EQ(late.Now(), "2 .");
    // One run for Share(), one for the subscriber that left, one for a; late caused none.
    EXPECT_EQ(runs, 3);

    Lifetime life;
    const auto byHand = Of({1, 2}).Publish();
    // Both have to subscribe before Connect(), since this source sends everything during that
    // call.
    const Heard<int> c(byHand), d(byHand);
    EXPECT_EQ(c.Now(), "");
    byHand.Connect(life);
    EXPECT_EQ(c.Now() + " / " + d.Now(), "1 2 . / 1 2 .");
}

}  // namespace
}  // namespace Vandrel
