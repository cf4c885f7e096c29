/*
 * Throws random changes at a scene from inside its own callbacks and checks that components still
 * hear what they should. Wild::act closes the circle: a callback checks its state and calls act,
 * which may call Act, whose change sets off further callbacks. Depth and number of these calls are
 * limited. Each seed gives one run of changes and frames, after which the whole scene is destroyed
 * and no Wild may be left.
 */
#include <random>

#include "streams/scheduler.h"
#include "streams/subject.h"
#include "tests/witness.h"

namespace Vandrel {
namespace {

// Components that do anything to the scene while they are told anything. Each must hear what it was promised: created,
// then enabled and disabled in turn as its object really is, destroyed last and then nothing more. The sanitizers see
// the rest.
class Wild : public Component {
public:
    // Run at the end of each callback. The test sets it with a reference to itself and must take
    // it back before it ends.
    static inline std::function<void()> act;
    static inline int alive = 0;

    Wild() { ++alive; }
    ~Wild() override {
        // A component that was never told of its creation must not be told of its destruction, and
        // the other way round.
        EXPECT_EQ(_created, _destroyed);
        --alive;
    }
    bool IsOn() const { return _on; }

    void OnCreated() override {
        EXPECT_FALSE(_created);
        _created = true;
        Heard(false);
    }
    void OnEnabled() override {
        EXPECT_FALSE(_on || _destroyed);
        // Set before Heard, since act may switch this very component off again before the call
        // returns.
        _on = true;
        Heard(true);
    }
    void OnDisabled() override {
        EXPECT_TRUE(_on);
        _on = false;
        Heard(false);
    }
    void OnStarted() override { Heard(true); }
    void OnUpdate() override { Heard(true); }
    void OnLateUpdate() override { Heard(true); }
    void OnRectChanged() override { Heard(true); }
    void OnDestroyed() override {
        EXPECT_FALSE(std::exchange(_destroyed, true));
        Heard(false);
    }

private:
    void Heard(bool on) {
        EXPECT_TRUE(_created && _on == on);
        EXPECT_TRUE(Object());
        // Comes last because it may change all that the checks above read, or throw.
        act();
    }
    bool _created = false, _on = false, _destroyed = false;
};

class SceneTurmoil : public SceneTest {
protected:
    void Act() {
        // Callbacks nest Act in Act, so changes stop at the fourth level. The count limits a whole
        // seed, in which the scene could otherwise keep growing.
        if (_depth > 3 || ++_calls > 3000) return;
        ++_depth;
        const Ref<SceneObject> one = Any();
        switch (Below(15)) {
            case 0:
            case 1:
            case 2: SceneObject::Create("new", one)->Add<Wild>(); break;
            case 3: Instantiate("A", one); break;
            case 4:
            case 5:
            case 6:
                if (one) one->SetActive(!one->ActiveSelf());
                break;
            case 7:
                // The extra coin makes destruction rarer than creation, so there is usually
                // something left to work on.
                if (one && Below(2)) one->Destroy();
                break;
            case 8:
                if (!one) break;
                try {
                    one->SetParent(Any());
                } catch (const std::invalid_argument&) {  // below itself
                }
                break;
            case 9:
                if (const Ref<Wild> wild = WildOf(one)) wild->SetEnabled(!wild->Enabled());
                break;
            case 10:
                if (const Ref<Wild> wild = WildOf(one)) one->Remove(wild);
                break;
            case 11:
                if (one) one->Add<Wild>();
                break;
            case 12:
                if (one) one->SetSize({float(Below(50)), 10}), one->RebuildLayout();
                break;
            case 13:
                if (const Ref<Wild> wild = WildOf(one)) {
                    // Acts on each piece of news and once more when the subscription ends, which
                    // may be in the middle of the owner's destruction. News must not reach a
                    // component that is gone.
                    _news.Finally([this] { Act(); }).Subscribe(wild, [this, wild] {
                        EXPECT_TRUE(wild);
                        Act();
                    });
                }
                break;
            // A listener may come back here through Act and send news while news is being
            // delivered.
            case 14: _news.OnNext(1); break;
        }
        --_depth;
    }
    // From 0 to n-1, so n may not be 0. The plain remainder of the generator gives the same
    // numbers for a seed with each standard library, which the library's distributions don't
    // promise.
    std::size_t Below(unsigned n) { return _random() % n; }
    // Any object, also one that is about to go, or none.
    Ref<SceneObject> Any() {
        // Half the time a remembered object is used again if it still exists, wherever it has been
        // moved since; otherwise the slot gets a new one.
        Ref<SceneObject>& met = _met[Below(10)];
        if (met && Below(2) == 0) return met;
        return met = AnyInScene();
    }
    Ref<SceneObject> AnyInScene() {
        Ref<SceneObject> at;
        for (;;) {
            const std::vector<Ref<SceneObject>> next = at ? at->Children() : SceneRoots();
            // One more than there are objects: the extra number means to stop here. With two
            // roots, one time in three nothing is picked; without children the walk has to end.
            const std::size_t which = Below(unsigned(next.size()) + 1);
            if (which == next.size()) return at;
            at = next[which];
        }
    }
    static Ref<Wild> WildOf(const Ref<SceneObject>& object) { return object ? object->Get<Wild>() : Ref<Wild>(); }

    std::mt19937 _random;
    int _calls = 0, _depth = 0;
    Subject<int> _news;
    std::array<Ref<SceneObject>, 10> _met;
};

TEST_F(SceneTurmoil, KeepsItsPromises) {
    Classes::Component<Wild>("Wild");
    Write({{"A.tmpl", "object a\n  Wild\n  object b\n    Wild\n    object c inactive\n      Wild\n  object d\n    Wild\n    Wild\n"}});
    Wild::act = [this] {
        if (Below(4) == 0) Act();
        // Exceptions come out of any kind of callback, also during destruction, and must not upset
        // the order of the others.
        if (Below(30) == 0) throw std::runtime_error("turmoil");
    };
    // Stops after the first seed that fails; the trace names it, so the run can be repeated alone.
    for (unsigned seed = 1; seed <= 500 && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        _random.seed(seed);
        _calls = 0;
        for (int i = 0; i < 60; ++i) {
            Act();
            if (i % 6 == 0) SceneInternals::RunFrame();
            // Between changes, what a component was last told has to agree with what the scene
            // says of it, inactive ones included.
            for (const Ref<Wild>& wild : FindAllInScene<Wild>(true)) ASSERT_EQ(wild->IsOn(), wild->ActiveAndEnabled());
        }
        // Far over the limit, so Act does nothing from here on and no callback fills the scene
        // again while it is emptied.
        _calls = 1'000'000;
        SceneInternals::DestroyEverything();
        // The Refs remembered in _met are still there, so they must not keep the memory of what is
        // gone.
        EXPECT_EQ(Wild::alive, 0);
    }
    Wild::act = nullptr;
}

}  // namespace
}  // namespace Vandrel
