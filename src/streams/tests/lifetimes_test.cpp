/*
 * Checks that subscriptions end with their source, their owner, a bag or Dispose(), and that their
 * captured functions are freed then. The tests see this from outside: by the use count of a shared
 * token, by the text that Finally handlers add to, or by whether a subject still has observers.
 */
#include <gtest/gtest.h>

#include "listener.h"
#include "streams/broker.h"
#include "streams/subject.h"

namespace Vandrel {
namespace {

// Whether what the handlers captured is freed; `token` is captured by each function of a chain.
TEST(Chains, AreFreedWithTheirSourceOrTheirOwner) {
    Fixture fixture;
    const auto token = std::make_shared<int>(0);
    // One reference is the local token itself, and busy captures it by reference, so 0 means that
    // no function of a chain is left.
    const auto held = [&] { return token.use_count() - 1; };
    const auto busy = [&token](const Observable<int>& source) {
        return source.Select([token](int n) { return n; })
            .SelectMany([token](int n) { return Observable<int>::Never().StartWith(n); })
            .Merge(Observable<int>::Never())
            .Retry()
            .Timeout(TimeSpan::FromSeconds(100))
            .Share();
    };
    {
        // The subject goes, and the process would never end the subscription.
        Subject<int> subject;
        subject.Select([token](int n) { return n; }).Subscribe(ForTheProcess, [token] {});
        subject.OnNext(1);
    }
    EXPECT_EQ(held(), 0);

    Subject<int> subject;
    {
        Lifetime life;
        busy(subject).Subscribe(life, [token] {});
        subject.OnNext(1);
        // Shows that the chain does hold the token while it runs; without this the zero below
        // would prove little.
        EXPECT_GT(held(), 0);
    }
    EXPECT_EQ(held(), 0) << "the owner went";

    Disposer bag;
    busy(Interval(TimeSpan::FromSeconds(1)).Select([](std::int64_t n) { return int(n); })).Subscribe(bag, [token] {});
    fixture.loop.Advance(TimeSpan::FromSeconds(2));
    bag.Dispose();
    EXPECT_EQ(held(), 0) << "the bag was emptied";

    busy(subject).Subscribe(ForTheProcess, [token] {}).Dispose();
    EXPECT_EQ(held(), 0) << "disposed of";

    // The item that fills Take(1) ends the chain, so the subject must give up the seat without any
    // Dispose().
    subject.Take(1).Subscribe(ForTheProcess, [token] {});
    subject.OnNext(1);
    EXPECT_EQ(held(), 0) << "completed";
    EXPECT_FALSE(subject.HasObservers());
}

// Owns subscriptions as a component does.
class Service {
public:
    explicit Service(Observable<int> source) : _source(std::move(source)) {}
    // Runs before the members are destroyed, so a handler called while _life ends would multiply
    // by 0 and show up in the text.
    ~Service() { _alive = 0; }
    // The result may be kept longer than the service. The Select reads this, so BoundTo(_life) has
    // to end it first.
    Observable<int> Answers() {
        return _source.Select([this](int n) { return n * _alive; }).BoundTo(_life);
    }
    void Listen(int& heard) {
        // Passing this as the owner works through OwnerOf below, which names _life.
        _source.Subscribe(this, [this, &heard](int n) { heard += n * _alive; });
    }
    friend auto OwnerOf(const Service& service) { return OwnerOf(service._life); }

private:
    Observable<int> _source;
    int _alive = 1;
    // Declared last and so destroyed first: the subscriptions end while _source and _alive still
    // exist.
    Lifetime _life;
};

TEST(Chains, BoundToAnObjectNeverReadItAfterwards) {
    Fixture fixture;
    Subject<int> subject;
    auto service = std::make_unique<Service>(subject);
    const auto answers = service->Answers();
    const Heard<int> heard(answers);
    int sum = 0;
    service->Listen(sum);
    subject.OnNext(1);
    service.reset();
    subject.OnNext(2);
    EXPECT_EQ(sum, 1);
    EXPECT_EQ(heard.Now(), "1 .");
    EXPECT_EQ(Heard<int>(answers).Now(), ".") << "subscribed too late";
    EXPECT_FALSE(subject.HasObservers());
}

TEST(Chains, AreOverWhenTheirOwnerIsEvenInsideTheirOwnEnd) {
    Fixture fixture;
    auto life = std::make_unique<Lifetime>();
    std::string told;
    const auto inner = Observable<int>::Never().Finally([&] {
        life.reset();
        told += "owner gone ";
    });
    // Dispose() ends the chain, and a handler within that end destroys the Lifetime it is bound
    // to. The text shows that each of the three handlers still runs exactly once.
    Observable<int>::Return(1).SelectMany(inner.Finally([&] { told += "second "; })).Finally([&] { told += "third "; }).Subscribe(*life).Dispose();
    EXPECT_EQ(told, "second third owner gone ");
}

TEST(Disposers, AreEmptiedInOrderAndUsableAgain) {
    Fixture fixture;
    std::string told;
    const auto never = [&](const char* name) { return Observable<int>::Never().Finally([&told, name] { told += name; }); };
    Disposer bag;
    never("a").Subscribe(bag);
    bag.Add(never("b").Subscribe(ForTheProcess)).Add([&] {
        told += "c";
        never("e").Subscribe(bag);  // for the next time
    });
    never("d").Subscribe(bag);
    // Ends a, b, c and d in the order they were added. The e that c adds meanwhile is left for the
    // second Dispose().
    bag.Dispose();
    EXPECT_EQ(told, "abcd");
    bag.Dispose();
    EXPECT_EQ(told, "abcde");
}

}  // namespace
}  // namespace Vandrel
