#include "views/lava/lava_view.h"

namespace Vandrel::Hex {
namespace {

constexpr float SurfaceBelowTop = 118;  // in the drawing
constexpr float Step = 4;               // it rises in steps: half the screen is painted anew with each
constexpr float NearTheCat = 130;

}  // namespace

void UnityHexLevelTimerView::ShowLavaBy(const Sprite& look) {
    _lava->SetPicture(look);
    _lava->Object()->SetActive(true);
    _chase->SetActive(true);
}

void UnityHexLevelTimerView::Hide() {
    for (const Ref<SceneObject>& part : {_lava->Object(), _heat, _chase}) part->SetActive(false);
}

void UnityHexLevelTimerView::ShowSurface(float surface, Vec2 cat, float gate) {
    _lava->Object()->SetAnchoredPosition({0, std::floor(surface / Step) * Step + SurfaceBelowTop});
    const auto part = [gate](float height) { return std::clamp(height / std::max(gate, 1.0f), 0.0f, 1.0f); };
    _fill->SetFill(part(surface));
    _head->SetAnchoredPosition({part(cat.y) * _chase->Size().x, _head->AnchoredPosition().y});
    const bool isNear = cat.y - surface < NearTheCat;
    if (_heat->ActiveSelf() != isNear) _heat->SetActive(isNear);
    _heat->SetAnchoredPosition({cat.x, surface});
}

}  // namespace Vandrel::Hex
