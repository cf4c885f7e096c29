/*
 * Moves content within a viewport by drag, wheel, glide and code. While the finger holds it,
 * Dragged places the content and OnLateUpdate measures its speed; after the release OnLateUpdate
 * lets it glide on and brings it back from beyond an end. State::Span measures both rectangles in
 * the viewport's space, and the limits and the normalised position derive from it. Each way of
 * moving ends in TellMoved, which keeps unchanged positions from the listeners.
 */
#include "engine/scroll_view.h"

#include "engine/application.h"
#include "engine/object.h"
#include "scene/internals.h"
#include "streams/subject.h"

namespace Vandrel {

using Internals = SceneInternals;

namespace {

// A glide of 500 units a second is down to 67.5 after one second.
constexpr float GlideKeptPerSecond = 0.135f;
constexpr float SlowestGlide = 10;     // stage units a second
constexpr float SpringFrequency = 14;  // of the way back from beyond an end
constexpr float WheelStep = 160;       // stage units
constexpr float LongestStep = 0.1f;    // seconds: after a rest of the program a glide goes on where it was

// How far the content may be pulled beyond its end: ever less, and never a whole view.
float Rubber(float beyond, float view) {
    if (beyond == 0 || view <= 0) return 0;
    // In a view of 1000, a pull of 1000 beyond the end shows as (1 - 1 / 1.55) * 1000, about 355.
    // The sign is kept.
    return (1 - 1 / (std::abs(beyond) * 0.55f / view + 1)) * view * (beyond < 0 ? -1 : 1);
}

}  // namespace

struct ScrollView::State {
    Subject<Vec2> moved;
    Ref<SceneObject> content, viewport;
    bool horizontal = false, vertical = true, elastic = true, draggable = true;

    bool held = false;  // the finger drags it
    Vec2 pulled;        // where the finger would have the content, ends not considered
    Vec2 speed;         // stage units a second
    Vec2 left;          // the content's position when this view last placed it
    Vec2 frameStart;    // and at the last frame, to find the speed
    Vec2 told{-1, -1};

    // One axis of content and viewport, in the viewport's space.
    struct Span {
        float viewMin = 0, viewMax = 0, min = 0, max = 0;
        // Negative when the content is smaller than the view.
        float Hidden() const { return (max - min) - (viewMax - viewMin); }
        // What would have to be added to bring it back between its ends.
        float Missing(bool startsHigh) const {
            // With a view from 0 to 1000, content from 50 to 2050 gives -50, and content from
            // -1100 to 900 gives 100.
            if (Hidden() > 0.01f) return min > viewMin ? viewMin - min : max < viewMax ? viewMax - max : 0;
            // Content that fits may lie anywhere inside the view. Only when it sticks out is it
            // set to its starting edge, the top for the vertical axis and the left for the other.
            if (min >= viewMin - 0.01f && max <= viewMax + 0.01f) return 0;
            return startsHigh ? viewMax - max : viewMin - min;
        }
    };
    Span Along(bool x) const {
        const Area view = Internals::Rectangle(*viewport), own = Internals::Rectangle(*content);
        const Matrix to = Internals::ToStage(*viewport).Inverse() * Internals::ToStage(*content);
        const Vec2 a = to.Apply(own.min), b = to.Apply(own.Max()), end = view.Max();
        // A mirrored scale swaps the corners, so the smaller and the larger are sorted out here.
        return x ? Span{view.min.x, end.x, std::min(a.x, b.x), std::max(a.x, b.x)} : Span{view.min.y, end.y, std::min(a.y, b.y), std::max(a.y, b.y)};
    }
    Vec2 Missing() const { return {Along(true).Missing(false), Along(false).Missing(true)}; }
    void Place(Vec2 at) {
        content->SetAnchoredPosition(at);
        // OnLateUpdate compares with this to notice when something else has moved the content, so
        // the view's own moves have to go through here.
        left = at;
    }
};

ScrollView::ScrollView() : _state(new State) {
    State& s = *_state;
    s.content = Field("content", &s.content, Ref<SceneObject>());
    s.viewport = Field("viewport", &s.viewport, Ref<SceneObject>());
    s.horizontal = Field("horizontal", &s.horizontal, false);
    s.vertical = Field("vertical", &s.vertical, true);
    s.elastic = Field("elastic", &s.elastic, true);
    s.draggable = Field("draggable", &s.draggable, true);
}
ScrollView::~ScrollView() = default;

void ScrollView::OnCreated() {
    if (Ready()) _state->left = _state->frameStart = _state->content->AnchoredPosition();
}

// A view may place it before it is shown for the first time.
bool ScrollView::Ready() const {
    // Fills in the references although it is const. Along reads both content and viewport, so it
    // may be used only after this has returned true.
    State& s = *_state;
    if (!s.content.PulseMark() && Object()->ChildCount() > 0) s.content = Object()->Child(0);
    if (!s.viewport && s.content) s.viewport = s.content->Parent();
    return s.content && s.viewport;
}

Observable<Vec2> ScrollView::Moved() const { return _state->moved; }
void ScrollView::SetDraggable(bool on) { _state->draggable = on; }
Ref<SceneObject> ScrollView::Content() const { return Ready() ? _state->content : Ref<SceneObject>(); }
Ref<SceneObject> ScrollView::Viewport() const { return Ready() ? _state->viewport : Ref<SceneObject>(); }

Vec2 ScrollView::Position() const {
    if (!Ready()) return {0, 1};
    auto along = [&](bool x) {
        const State::Span span = _state->Along(x);
        // Content that fits is reported as being at its start: left is 0, top is 1.
        if (span.Hidden() <= 0.01f) return x ? 0.0f : 1.0f;
        // For a view from 0 to 1000 and content from -500 to 1500 this is 500 / 1000 = 0.5. It
        // leaves the range 0 to 1 while the content is beyond an end.
        return (span.viewMin - span.min) / span.Hidden();
    };
    return {along(true), along(false)};
}

void ScrollView::SetPosition(Vec2 normalised) {
    State& s = *_state;
    if (!Ready()) return;
    s.speed = {};
    auto move = [&](bool x, float to) {
        const State::Span span = s.Along(x);
        // The reverse of Position: 1 puts the lower edge a whole hidden length below the view's,
        // so the upper edges meet. The value is not limited to 0 to 1.
        return span.Hidden() <= 0.01f ? 0 : span.viewMin - span.Hidden() * to - span.min;
    };
    const Vec2 by{s.horizontal ? move(true, normalised.x) : 0, s.vertical ? move(false, normalised.y) : 0};
    s.Place(s.content->AnchoredPosition() + by);
    // A drag in progress goes on from here, and the jump is not taken for speed.
    s.pulled = s.frameStart = s.left;
    TellMoved();
}

void ScrollView::TellMoved() {
    const Vec2 now = Position();
    if ((now - _state->told).Length() < 1e-5f) return;
    // Stored before the listeners are called, so one that moves the content again is compared with
    // the newest position.
    _state->told = now;
    _state->moved.OnNext(now);
}

void ScrollView::Hold() { _state->speed = {}; }
bool ScrollView::Held() const { return _state->held; }

bool ScrollView::WantsDrag(Vec2 direction) const {
    const State& s = *_state;
    if (!s.draggable || !Ready()) return false;
    // The larger direction decides alone, so a vertical list leaves sideways drags to the controls
    // further out.
    const bool sideways = std::abs(direction.x) > std::abs(direction.y);
    // Content that fits has nowhere to go; a list around this one may.
    return (sideways ? s.horizontal : s.vertical) && s.Along(sideways).Hidden() > 0.01f;
}

void ScrollView::DragStarted(const Pointer&) {
    _state->held = true;
    _state->speed = {};
    _state->pulled = _state->frameStart = _state->content->AnchoredPosition();
}

void ScrollView::Dragged(const Pointer& at) {
    State& s = *_state;
    if (!Ready() || !s.held) return;
    // The difference of two converted points, as delta is a distance and the viewport's own
    // position must not count.
    const Vec2 by = s.viewport->WorldToLocal(at.delta) - s.viewport->WorldToLocal({});
    // Kept without the ends, since Rubber needs the full way of the finger and not the shortened
    // one.
    s.pulled = s.pulled + Vec2{s.horizontal ? by.x : 0, s.vertical ? by.y : 0};
    // Placed there first because Missing measures the content where it is.
    s.Place(s.pulled);
    if (const Vec2 missing = s.Missing(); missing != Vec2()) {
        const Area view = Internals::Rectangle(*s.viewport);
        Vec2 at = s.pulled + missing;
        // With pulled 1000 beyond the end in a view of 1000, missing is -1000 and the content
        // stays about 355 beyond it. Without elastic it stops at the end.
        if (s.elastic) at = at - Vec2{Rubber(missing.x, view.size.x), Rubber(missing.y, view.size.y)};
        s.Place(at);
    }
    TellMoved();
}

// The speed stays as it is, and the glide starts from it.
void ScrollView::DragEnded(const Pointer&) { _state->held = false; }

bool ScrollView::WantsWheel(Vec2 steps) const {
    const State& s = *_state;
    if (!s.draggable || !Ready()) return false;
    return (s.vertical && steps.y != 0 && s.Along(false).Hidden() > 0.01f) || (s.horizontal && s.Along(true).Hidden() > 0.01f);
}

void ScrollView::Wheeled(Vec2 steps) {
    State& s = *_state;
    s.speed = {};
    // A view that only moves sideways takes the vertical wheel too: one step down counts as one to
    // the right.
    const float sideways = s.vertical ? steps.x : steps.x - steps.y;
    s.Place(s.content->AnchoredPosition() + Vec2{s.horizontal ? -sideways : 0, s.vertical ? -steps.y : 0} * WheelStep);
    // The wheel stops at the end, also where the view is elastic.
    s.Place(s.left + s.Missing());
    TellMoved();
}

void ScrollView::OnDisabled() {
    _state->held = false;
    _state->speed = {};
}

void ScrollView::OnLateUpdate() {
    State& s = *_state;
    const float time = std::min(Application::DeltaTime(), LongestStep);
    // The speed below is a division by the time, so a frame of no length is left out.
    if (!Ready() || time <= 0) return;
    const Vec2 at = s.content->AnchoredPosition();
    if (s.held) {
        const Vec2 now = (at - s.frameStart) * (1 / time);
        // Smoothed over several frames: at 1/60 second a quarter of the new speed is taken, so a
        // single uneven frame does not decide the glide.
        s.speed = Vec2::Lerp(s.speed, now, std::min(1.0f, time * 15));
        s.frameStart = at;
        return TellMoved();
    }
    if (at != s.left) s.speed = {};  // placed from outside, which a glide must not fight
    s.left = at;
    const Vec2 missing = s.Missing();
    if (missing != Vec2() || s.speed != Vec2()) {
        auto step = [&](float missing, float& speed) {
            if (missing == 0) {
                const float by = speed * time;
                speed *= std::pow(GlideKeptPerSecond, time);
                if (std::abs(speed) < SlowestGlide) speed = 0;
                return by;
            }
            if (!s.elastic) {
                speed = 0;
                return missing;
            }
            // A damped spring, exact for any length of frame.
            const float x = -missing, pull = speed + SpringFrequency * x, kept = std::exp(-SpringFrequency * time);
            // From 100 beyond and at rest, 0.1 seconds give (100 + 140) * 0.247, about 59. What is
            // returned is the way to go, here about -41.
            float beyond = (x + pull * time) * kept;
            speed = (speed - SpringFrequency * pull * time) * kept;
            // The spring alone would only draw ever nearer, so the last half unit is skipped and
            // the content comes to rest.
            if (std::abs(beyond) < 0.5f && std::abs(speed) < SlowestGlide) beyond = speed = 0;
            return beyond - x;
        };
        const Vec2 by{step(missing.x, s.speed.x), step(missing.y, s.speed.y)};
        s.Place(at + by);
        // A glide may have passed the end within this step, which must not show without elastic.
        if (!s.elastic) s.Place(s.left + s.Missing());
    }
    s.frameStart = s.left;
    TellMoved();
}

}  // namespace Vandrel
