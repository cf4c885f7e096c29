/*
 * Publishes through Subject, ReplaySubject, Property and MessageBroker while the handlers publish
 * again, unsubscribe, or destroy owners and even the source. Handlers write to a string or count
 * their calls, so that the order of delivery can be compared as text. A Lifetime ends the
 * subscriptions it owns when it goes, while a Subscription can be disposed by itself. Heard
 * records a stream as text: the items in order, then "." for completion or "!" and the message for
 * an error.
 */
#include <gtest/gtest.h>

#include "listener.h"
#include "streams/broker.h"
#include "streams/subject.h"

namespace Vandrel {
namespace {

// Whatever handlers do to the stream that is just speaking to them.
TEST(Subjects, SurviveTheirHandlers) {
    Fixture fixture;
    std::string heard;
    Subject<int> subject;
    auto first = std::make_unique<Lifetime>();
    auto doomed = std::make_unique<Lifetime>();
    Lifetime life;
    // Declared ahead of the handlers because the first one captures it by reference; it is filled
    // once the third Subscribe has returned.
    Subscription third;

    subject.Subscribe(*first, [&](int n) {
        heard += "a" + std::to_string(n) + " ";
        if (n == 1) subject.OnNext(2);  // delivered at once, to all, before 1 goes on
        if (n == 3) third.Dispose();
        if (n == 4) doomed.reset();
        // The newcomer does not hear the 5 that is just being delivered; its first item is 6.
        if (n == 5) subject.Subscribe(life, [&](int n) { heard += "new" + std::to_string(n) + " "; });
        if (n == 7) first.reset();  // its own owner
    });
    subject.Subscribe(*doomed, [&](int n) { heard += "b" + std::to_string(n) + " "; });
    third = subject.Subscribe(life, [&](int n) { heard += "c" + std::to_string(n) + " "; });

    const struct {
        int item;
        const char* expected;
    } steps[] = {
        {1, "a1 a2 b2 c2 b1 c1 "}, {3, "a3 b3 "}, {4, "a4 "}, {5, "a5 "}, {6, "a6 new6 "}, {7, "a7 new7 "}, {8, "new8 "},
    };
    // The steps build on each other: c is gone from 3 on, b from 4 on and a after 7, so their
    // order matters.
    for (const auto& step : steps) {
        heard.clear();
        subject.OnNext(step.item);
        EXPECT_EQ(heard, step.expected);
    }
}

// The owner goes inside an operator's function: nothing further down may run, since it captured the owner's memory.
TEST(Subjects, NothingRunsBelowAFunctionThatEndedTheSubscription) {
    Fixture fixture;
    Subject<int> subject;
    auto life = std::make_unique<Lifetime>();
    int after = 0;
    // The comma ends the owner and still lets the item pass, so that nothing but the ended
    // subscription can keep it from Select.
    subject.Where([&](int) { return life.reset(), true; })
        .Select([&](int n) { return ++after, n; })
        .SelectMany([&](int n) { return ++after, Observable<int>::Return(n); })
        .Subscribe(*life, [&] { ++after; });
    subject.OnNext(1);
    EXPECT_EQ(after, 0);
}

TEST(Subjects, MayGoWhileTheySpeak) {
    Fixture fixture;
    auto subject = std::make_unique<Subject<int>>();
    Lifetime life;
    std::string heard;
    // The second subscriber must still get the item, although the subject is destroyed before its
    // turn.
    subject->Subscribe(life, [&] { subject.reset(), heard += "a"; });
    subject->Subscribe(life, [&] { heard += "b"; });
    subject->OnNext(1);
    EXPECT_EQ(heard, "ab");
}

TEST(Subjects, EndOnceAlsoInsideAHandler) {
    Fixture fixture;
    Subject<int> subject;
    Lifetime life;
    // Take has used up its one item when this runs, so the nested 9 goes to heard alone. The 9 and
    // the end get there before the 1 that started it all, which then comes too late.
    subject.Take(1).Subscribe(life, [&] {
        subject.OnNext(9);
        subject.OnCompleted();
    });
    const Heard<int> heard(subject);
    subject.OnNext(1);
    subject.OnNext(2);
    EXPECT_EQ(heard.Now(), "9 .");
    EXPECT_EQ(Heard<int>(subject).Now(), ".");
}

TEST(Subjects, AnExceptionCostsOneItem) {
    Fixture fixture;
    Subject<int> clicks;
    Lifetime life;
    std::string heard;
    // Items 1 to 4 each fail in another place: in Select, in the function of SelectMany, in the
    // stream it returns and in the handler. Each costs itself and one log line, and the
    // subscription lives on to hear 5.
    clicks.Select([](int n) { return n == 1 ? throw std::runtime_error("in select") : n; })
        .SelectMany([](int n) {
            if (n == 2) throw std::runtime_error("in select many");
            return n == 3 ? Observable<int>::Throw(std::runtime_error("refused")).OrLog() : Observable<int>::Return(n);
        })
        .Subscribe(life, [&](int n) { n == 4 ? throw std::runtime_error("in handler") : heard += std::to_string(n); });
    for (int i = 1; i <= 5; ++i) clicks.OnNext(i);
    EXPECT_EQ(heard, "5");
    ASSERT_EQ(fixture.lines.size(), 4u);
    for (std::size_t i = 0; i < 4; ++i) {
        const char* expected[] = {"in select", "in select many", "refused", "in handler"};
        EXPECT_NE(fixture.lines[i].find(expected[i]), std::string::npos) << fixture.lines[i];
        EXPECT_EQ(fixture.lines[i].find("subjects_test.cpp:"), 0u) << fixture.lines[i];
    }

    Observable<int>::Throw(std::runtime_error("nobody's")).Subscribe(life);
    EXPECT_NE(fixture.lines.back().find("nobody handled: nobody's"), std::string::npos) << fixture.lines.back();
}

TEST(Subjects, ReplayWhatWas) {
    Fixture fixture;
    ReplaySubject<int> all;
    ReplaySubject<int> last(1);
    for (int i = 1; i <= 3; ++i) all.OnNext(i), last.OnNext(i);
    const Heard<int> a(all), b(last);
    EXPECT_EQ(a.Now() + " / " + b.Now(), "1 2 3 / 3");
    last.OnNext(4);
    last.OnError(std::runtime_error("end"));
    // The error does not empty the buffer: a late subscriber gets the kept 4 first.
    EXPECT_EQ(Heard<int>(last).Now(), "4 !end");

    // What is published while a newcomer hears the past comes after it, once.
    Lifetime life;
    std::string heard;
    all.Subscribe(life, [&](int n) {
        heard += std::to_string(n);
        // The 4 has to wait until 2 and 3 are replayed; delivered at once it would make 1423.
        if (n == 1) all.OnNext(4);
    });
    EXPECT_EQ(heard, "1234");
}

TEST(Properties, HandOutTheValueAsItIsAtDelivery) {
    Fixture fixture;
    Property<std::string> name("a long enough first value to live on the heap");
    Lifetime life;
    std::string first;
    name.Changes().Subscribe(life, [&](const std::string& now) {
        // The nested Set delivers "c" before this call appends its "b", hence "cb". When the outer
        // Set gets to the other two subscribers, the value is "c" already and they have heard it,
        // so they get neither a "b" nor a second "c".
        if (now == "b") name.Set("c");
        first += now;  // still what it was called with
    });
    const Heard<std::string> second(name);
    const Heard<std::string> changes(name.Changes());
    name.Set("b");
    name.Set("c");  // no change
    EXPECT_EQ(first, "cb");
    EXPECT_EQ(second.Now(), "a long enough first value to live on the heap c");
    EXPECT_EQ(changes.Now(), "c");
    EXPECT_EQ(name.Value(), "c");
}

// The last subscription of a service may be all that holds it, and the service may listen to the same subject.
TEST(Subjects, MayGoTogetherWithOwnersOfTheirSubscribers) {
    Fixture fixture;
    struct Service {
        std::string told;
        Lifetime life;
    };
    for (int listeners = 1; listeners <= 3; ++listeners) {
        auto subject = std::make_unique<Subject<int>>();
        auto service = std::make_shared<Service>();
        const std::weak_ptr<Service> gone = service;
        subject->Subscribe(ForTheProcess, [service] { service->told += "x"; });
        // A bare pointer, so that after the reset below the first handler alone keeps the service
        // alive.
        for (int i = 0; i < listeners; ++i) subject->Subscribe(service->life, [service = service.get()] { service->told += "y"; });
        service.reset();
        subject->OnNext(1);
        EXPECT_EQ(gone.lock()->told.size(), 1u + std::size_t(listeners));
        // This drops the first handler, with it the service, and so the Lifetime of the other
        // subscriptions, all while the subject is being taken down.
        subject.reset();
        EXPECT_TRUE(gone.expired());
    }
}

struct Base {
    int n = 0;
};
struct Derived : Base {};

TEST(Broker, KnowsExactTypesOnly) {
    Fixture fixture;
    const MessageBroker broker;
    Lifetime life;
    std::string heard;
    broker.Receive<Base>().Subscribe(life, [&](const Base& e) { heard += "base" + std::to_string(e.n) + " "; });
    broker.Receive<Derived>().Subscribe(life, [&](const Derived& e) {
        // The nested Base arrives first, with 1 + 1 = 2. The Derived itself does not reach the
        // Base handler, or there would be a "base1" too.
        broker.Publish(Base{e.n + 1});
        heard += "derived" + std::to_string(e.n) + " ";
    });
    broker.Publish(Derived{{1}});
    broker.Publish(7);
    EXPECT_EQ(heard, "base2 derived1 ");
}

}  // namespace
}  // namespace Vandrel
