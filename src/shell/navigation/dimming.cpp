#include "navigation/dimming.h"

#include "engine/graphics.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "streams/lifetime.h"

namespace Vandrel::Shell {
namespace {

constexpr float shown = 0.8f, seconds = 0.1f;
constexpr Colour night{26, 12, 42, 255};

// A plain quad over the parent: a picture would have to be as large as the screen.
class Shade : public MeshGraphic {
public:
    void OnUpdate() override;
    void Build(Mesh& mesh) override {
        const Vec2 size = Object()->Size(), pivot = Object()->Pivot() * size;
        const Colour colour = night.WithAlpha(float(Tint().a) / 255);
        const auto corner = [&](float x, float y) { return MeshCorner{Vec2{x * size.x, y * size.y} - pivot, colour, {x, y}}; };
        mesh.AddQuad({corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)});
    }
};

struct State {
    std::vector<Ref<SceneObject>> popups;  // that asked for it, the newest last
    Ref<SceneObject> background;
    Disposer fade;

    void Forget(const Ref<SceneObject>& popup) {
        std::erase_if(popups, [&](const Ref<SceneObject>& one) { return !one || one == popup; });
    }
    // Right behind the newest popup.
    void Settle() {
        const Ref<SceneObject>& top = popups.back();
        if (background->Parent() != top->Parent()) {
            background->SetParent(top->Parent(), Keep::LocalPlace);
            background->StretchOverParent();
        }
        const int mine = background->SiblingIndex(), of = top->SiblingIndex();
        background->SetSiblingIndex(mine < of ? of - 1 : of);
    }
    void FadeTo(float from, float to, std::function<void()> then) {
        fade.Clear();
        const Ref<Shade> shade = background->Get<Shade>();
        RxTween::Make(from, to, seconds, Easings::Linear)
            .Subscribe(
                fade,
                [shade](float alpha) {
                    if (shade) shade->SetAlpha(alpha);
                },
                {}, std::move(then));
    }
};
State& The() {
    static State state;
    return state;
}

void Drop(const Ref<SceneObject>& popup) {
    State& state = The();
    const std::size_t before = state.popups.size();
    state.Forget(popup);
    if (!state.background || state.popups.size() == before) return;
    if (!state.popups.empty()) return state.Settle();
    state.FadeTo(shown, 0, [background = state.background] {
        if (background) background->Destroy();
    });
}
// A popup that was destroyed in place of closed asks for nothing any more.
void Shade::OnUpdate() {
    const std::vector<Ref<SceneObject>>& popups = The().popups;
    if (std::any_of(popups.begin(), popups.end(), [](const Ref<SceneObject>& popup) { return !popup; })) Drop({});
}

}  // namespace

Observable<Unit> Dimming::Behind(Ref<SceneObject> popup) {
    return Observable<Unit>::Start([popup] {
        State& state = The();
        state.Forget(popup);
        if (state.popups.empty() && state.background) state.background->Destroy();  // still on its way out
        state.popups.push_back(popup);
        if (!state.background) {
            state.background = SceneObject::Create("_OverlayBackgroundTransition", popup->Parent());
            state.background->StretchOverParent();
            state.background->Add<Shade>()->SetAlpha(0);
            state.FadeTo(0, shown, [] {});
        }
        state.Settle();
    });
}

Observable<Unit> Dimming::Release(Ref<SceneObject> popup) {
    return Observable<Unit>::Start([popup] { Drop(popup); });
}

}  // namespace Vandrel::Shell
