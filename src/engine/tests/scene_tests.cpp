/*
 * Sets down what the scene promises to components: the order of created, presenter, enabled,
 * started, update, late, disabled and destroyed, also when a callback changes the scene in the
 * middle of it. Witness notes each call as \"object.event\", and Witness::inside lets a test act
 * at a chosen event. Heard hands over the events since it was last asked and forgets them, so a
 * bare call to it clears the list before the part that counts. Other tests cover freeing memory,
 * live components and drawing order.
 */
#include "tests/witness.h"

#include "streams/subject.h"

namespace Vandrel {
namespace {

class Scene : public SceneTest {};

TEST_F(Scene, CreatesThenPresentsThenEnables) {
    Write({{"A.tmpl", "object a\n  Witness\n  object b\n    Witness\n  object c inactive\n    Witness\n    object d\n      Witness\n"}});
    Classes::Presenter<Witness>([](Ref<Witness> view) {
        view->Hear("presenter");
        return std::make_shared<int>();
    });
    Ref<SceneObject> a = Instantiate("A");
    // Each phase passes over the whole tree before the next begins, so an object may rely on its
    // children having been created when it is enabled. The inactive c and what is below it hear
    // nothing yet.
    EXPECT_EQ(Heard(), (Events{"a.created", "b.created", "a.presenter", "b.presenter", "a.enabled", "b.enabled"}));
    a->Find("c")->SetActive(true);
    EXPECT_EQ(Heard(), (Events{"c.created", "d.created", "c.presenter", "d.presenter", "c.enabled", "d.enabled"}));
    a->SetActive(false);
    // Switching off twice must not be heard twice.
    a->SetActive(false);
    EXPECT_EQ(Heard(), (Events{"a.disabled", "b.disabled", "c.disabled", "d.disabled"}));
    // Its parent is off already, so this makes no event, but it is remembered: c and d stay out
    // when a comes back.
    a->Find("c")->SetActive(false);
    a->SetActive(true);
    EXPECT_EQ(Heard(), (Events{"a.enabled", "b.enabled"}));
    // Puts a presenter in place that makes nothing, so that later tests don't hear this one.
    Classes::Presenter<Witness>([](Ref<Witness>) { return nullptr; });
}

TEST_F(Scene, LeavesOffWhatItsPresenterFails) {
    Write({{"A.tmpl", "object a\n  Witness\n  object b\n    Witness\n"}});
    Classes::Presenter<Witness>([](Ref<Witness> view) -> std::shared_ptr<void> {
        if (view->Object()->Name() == "a") throw std::runtime_error("there is no server to ask");
        return nullptr;
    });
    Ref<SceneObject> a = Instantiate("A");
    // The failure costs a its enabling but neither its creation nor the other object, and it
    // doesn't leave Instantiate.
    EXPECT_EQ(Heard(), (Events{"a.created", "b.created", "b.enabled"}));
    Classes::Presenter<Witness>([](Ref<Witness>) { return nullptr; });
}

TEST_F(Scene, MayHideItselfWhenItsParentGoes) {
    Ref<SceneObject> a = Make("a"), b = Make("b", a);
    // b is already being switched off through its parent. Its own switch must add no second
    // \"disabled\", but has to keep it off when the parent returns.
    Witness::inside = {{"b.disabled", [](SceneObject& o) { o.SetActive(false); }}};
    Heard();
    a->SetActive(false);
    a->SetActive(true);
    EXPECT_EQ(Heard(), (Events{"a.disabled", "b.disabled", "a.enabled"}));
    EXPECT_FALSE(b->ActiveSelf());
}

// A template a with b below it, and c below it that is inactive; something happens inside a callback.
TEST_F(Scene, MayChangeInsideCallbacks) {
    const auto destroy = [](SceneObject& o) { o.Destroy(); };
    const auto off = [](SceneObject& o) { o.SetActive(false); };
    // Act runs at the event named by when, on the object that hears it; then is the full list of
    // events expected from one Instantiate.
    struct Case {
        const char* when;
        std::function<void(SceneObject&)> act;
        Events then;
    };
    // Two rules explain the lists: disabled comes just to what was enabled, and destroyed just to
    // what was created. When a destroys itself as it is enabled, b was created but not yet
    // enabled, so it hears \"b.destroyed\" without \"b.disabled\", and c, never created, hears
    // nothing. An exception in a callback changes nothing for the rest.
    const std::vector<Case> cases{
        {"a.created", destroy, {"a.created", "a.destroyed"}},
        {"b.created", destroy, {"a.created", "b.created", "b.destroyed", "a.enabled"}},
        {"a.enabled", destroy, {"a.created", "b.created", "a.enabled", "a.disabled", "a.destroyed", "b.destroyed"}},
        {"b.enabled",
         [](SceneObject& b) { b.Parent()->Destroy(); },
         {"a.created", "b.created", "a.enabled", "b.enabled", "a.disabled", "b.disabled", "a.destroyed", "b.destroyed"}},
        {"a.created", off, {"a.created"}},
        {"a.enabled", off, {"a.created", "b.created", "a.enabled", "a.disabled"}},
        {"a.enabled", [](SceneObject& a) { a.Child(0)->SetActive(false); }, {"a.created", "b.created", "a.enabled"}},
        {"b.enabled", off, {"a.created", "b.created", "a.enabled", "b.enabled", "b.disabled"}},
        {"a.created", [](SceneObject& a) { a.Child(0)->SetActive(false); }, {"a.created", "a.enabled"}},
        {"a.created",
         [](SceneObject& a) { a.Child(1)->SetActive(true); },
         {"a.created", "c.created", "c.enabled", "b.created", "a.enabled", "b.enabled"}},
        {"a.created", [](SceneObject& a) { a.Get<Witness>()->SetEnabled(false); }, {"a.created", "b.created", "b.enabled"}},
        {"a.created", [](SceneObject&) { throw std::runtime_error("on purpose"); }, {"a.created", "b.created", "a.enabled", "b.enabled"}},
        {"a.enabled", [](SceneObject& a) { a.Child(0)->SetParent({}); }, {"a.created", "b.created", "a.enabled", "b.enabled"}},
        {"b.created", [](SceneObject& b) { b.SetParent(b.Parent()->Child(1)); }, {"a.created", "b.created", "a.enabled"}},
    };
    Write({{"A.tmpl", "object a\n  Witness\n  object b\n    Witness\n  object c inactive\n    Witness\n"}});
    for (const Case& one : cases) {
        // Several cases share the same event, so the index tells which one failed.
        SCOPED_TRACE(one.when + std::string(" ") + std::to_string(&one - cases.data()));
        Witness::inside = {{one.when, one.act}};
        Instantiate("A");
        EXPECT_EQ(Heard(), one.then);
        // Cleared before the scene is taken down, or the act could run once more; what the objects
        // say as they go is thrown away after it.
        Witness::inside.clear();
        SceneInternals::DestroyEverything();
        Heard();
    }
}

TEST_F(Scene, MayChangeWhileGoing) {
    Ref<SceneObject> a = Make("a"), b = Make("b", a), other = Make("other");
    Heard();
    // Its own destruction again, a child's, and a rescue on the last occasion.
    Witness::inside = {{"a.disabled", [](SceneObject& o) { o.Destroy(); }}, {"a.destroyed", [&](SceneObject&) { b->SetParent(other); }}};
    a->Destroy();
    EXPECT_EQ(Heard(), (Events{"a.disabled", "b.disabled", "a.destroyed", "b.enabled"}));
    EXPECT_FALSE(a);
    ASSERT_TRUE(b);
    EXPECT_TRUE(b->ActiveInScene());

    // An answer given at the very end reaches those who hang on the view itself.
    int answers = 0;
    Subject<int> closed;
    closed.AsObservable().Subscribe(b->Get<Witness>(), [&](int n) { answers += n; });
    Witness::inside = {{"b.destroyed", [&](SceneObject&) { closed.OnNext(1); }}};
    b->Destroy();
    closed.OnNext(10);
    // The 1 is sent while b is hearing its end and still arrives; the 10 comes after it and must
    // not, or this would be 11.
    EXPECT_EQ(answers, 1);
}

// What runs at the end of one subscription may begin another, and with an owner that goes too.
TEST_F(Scene, NothingIsHeardAfterTheEnd) {
    Ref<SceneObject> top = SceneObject::Create("top"), a = Make("a", top), b = Make("b", top);
    Subject<int> news;
    int heard = 0;
    const auto listenAgain = [&] {
        // Both owners are asked each time, whichever goes first, so some of these subscriptions
        // start on an owner that is going or gone. They must end as well and leave no observer
        // behind.
        for (const Ref<SceneObject>& owner : {a, b}) {
            news.Subscribe(owner->Get<Witness>(), [&] { ++heard; });
            news.Subscribe(owner, [&] { ++heard; });
        }
        // Asks for more children below top while it is being taken down.
        for (int i = 0; i < 20; ++i) SceneObject::Create("late", top);
    };
    Observable<int>::Never().Finally(listenAgain).Subscribe(b->Get<Witness>());
    Observable<int>::Never().Finally(listenAgain).Subscribe(b);
    top->Destroy();
    news.OnNext(1);
    EXPECT_EQ(heard, 0);
    EXPECT_FALSE(news.HasObservers());
}

TEST_F(Scene, RunsFrames) {
    Ref<SceneObject> a = Make("a"), b = Make("b"), c = Make("c");
    Heard();
    Witness::inside = {{"a.update", [&](SceneObject&) {
                            if (b) b->Destroy();
                            c->SetActive(false);
                            // With b gone there are two roots, a and the inactive c, so d is made
                            // in the first frame. In the second there are three and no other is
                            // made.
                            if (SceneRoots().size() == 2) Make("d");
                        }}};
    SceneInternals::RunFrame();
    // b and c were started but lose their update, because a acts first. d came too late for this
    // update, yet is started and gets its late call in the same frame.
    EXPECT_EQ(Heard(), (Events{"a.started", "b.started", "c.started", "a.update", "b.disabled", "b.destroyed", "c.disabled", "d.created", "d.enabled",
                               "d.started", "a.late", "d.late"}));
    SceneInternals::RunFrame();
    EXPECT_EQ(Heard(), (Events{"a.update", "d.update", "a.late", "d.late"}));
}

TEST_F(Scene, DestroyedIsGoneAtOnce) {
    Ref<SceneObject> list = SceneObject::Create("list");
    for (int i = 0; i < 3; ++i) Make("old", list);
    Ref<Witness> old = list->InChildren<Witness>();
    const Ref<SceneObject> gone = old->Object();
    struct Presenter {
        Ref<SceneObject> object;
        int* wentWith;
        ~Presenter() { *wentWith = Witness::alive; }
    };
    int wentWith = 0;
    old->Keep(std::make_shared<Presenter>(Presenter{old->Object(), &wentWith}));
    // The temporary Presenter copied on the line above has already written here as it went, so
    // this starts over.
    wentWith = 0;

    list->DestroyChildren();
    Make("new", list);
    EXPECT_EQ(list->ChildCount(), 1);
    EXPECT_EQ(list->Child(0)->Name(), "new");
    EXPECT_EQ(list->AllInChildren<Witness>().size(), 1u);
    EXPECT_EQ(FindAllInScene<Witness>(true).size(), 1u);
    EXPECT_FALSE(old);
    EXPECT_THROW(old->Object(), GoneError);
    // A search that finds nothing must end in an error, not in an object \"lost\" at the top of
    // the scene.
    EXPECT_THROW(SceneObject::Create("lost", list->Child(0)->Find("none")->Parent()), GoneError);
    Write({{"A.tmpl", "object a\n  Witness\n"}});
    EXPECT_THROW(Instantiate("A", gone), GoneError);
    // The memory of those on the way out of their own functions stays until the frame is over.
    EXPECT_EQ(Witness::alive, 4);
    SceneInternals::RunFrame();
    EXPECT_EQ(Witness::alive, 1);
    // Still 4 when the presenter went, so no view had been freed before it.
    EXPECT_EQ(wentWith, 4) << "the presenter goes before its view";
}

TEST_F(Scene, ListsLiveComponents) {
    Ref<SceneObject> a = Make("a"), b = Make("b");
    const auto live = [] {
        std::string names;
        SceneInternals::EachLive<Witness>([&](Witness& w) { names += w.Object()->Name(); });
        return names;
    };
    EXPECT_EQ(live(), "ab");
    a->SetActive(false);
    Make("c", a);
    EXPECT_EQ(live(), "b");
    a->SetActive(true);
    // The list follows the order of enabling: a comes back behind b, and c, made while its parent
    // was off, joins after it.
    EXPECT_EQ(live(), "bac");
    std::string visited;
    SceneInternals::EachLive<Witness>([&](Witness& w) {
        visited += w.Object()->Name();
        // a and c are destroyed while the list is being walked and must not be visited any more.
        if (a) a->Destroy();
    });
    EXPECT_EQ(visited, "b");
}

TEST_F(Scene, DrawsCanvasesInTheirOrder) {
    // parked gets no draw order and is not drawn, though it is an active root like the others.
    Ref<SceneObject> popups = SceneObject::Create("popups"), screens = SceneObject::Create("screens"), parked = SceneObject::Create("parked");
    SceneObject::Create("card", popups);
    Ref<SceneObject> home = SceneObject::Create("home", screens), badge = SceneObject::Create("badge", home);
    SceneObject::Create("button", home);
    SceneObject::Create("hidden", home)->SetActive(false);
    SceneInternals::SetDrawOrder(*popups, 100);
    SceneInternals::SetDrawOrder(*screens, 0);
    const auto order = [] {
        std::string names;
        for (SceneObject* o : SceneInternals::InDrawingOrder()) names += o->Name() + " ";
        return names;
    };
    EXPECT_EQ(order(), "screens home badge button popups card ");
    // The same order as the canvas around it changes nothing. With 5 the badge leaves its place
    // and comes after all of screens, but still before popups at 100.
    SceneInternals::SetDrawOrder(*badge, 0);  // in its place
    EXPECT_EQ(order(), "screens home badge button popups card ");
    SceneInternals::SetDrawOrder(*badge, 5);
    EXPECT_EQ(order(), "screens home button badge popups card ");
}

}  // namespace
}  // namespace Vandrel
