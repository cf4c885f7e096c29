#include "views/lava/lava_view.h"

#include "engine/application.h"

namespace Vandrel::Hex {
namespace {

constexpr float SurfaceBelowTop = 118;  // in the drawing
constexpr float Step = 4;               // it rises in steps: with each, half the screen is painted anew
constexpr float SinksPerSecond = 420;
constexpr float NearTheCat = 150;
constexpr float Rocks = 10, RocksFor = 2.4f;  // up and down; seconds

}  // namespace

void UnityHexLevelTimerView::Show(bool shown) {
    _lava->Object()->SetActive(shown);
    _chase->SetActive(shown);
    if (!shown) _heat->SetActive(false);
}

void UnityHexLevelTimerView::ShowSurface(float height, Vec2 cat) {
    if (_surface < 0 || height > _surface || !Object()->ActiveInScene()) _surface = height;
    _target = height;
    _cat = cat;
    Place();
}

void UnityHexLevelTimerView::OnUpdate() {
    _rocked = std::fmod(_rocked + Application::DeltaTime() / RocksFor, 1.0f);
    if (_surface > _target) _surface = std::max(_target, _surface - SinksPerSecond * Application::DeltaTime());
    Place();
}

void UnityHexLevelTimerView::Place() {
    const float wave = Rocks * std::sin(_rocked * 2 * std::numbers::pi_v<float>);
    _lava->Object()->SetAnchoredPosition({0, std::floor((_surface + wave) / Step) * Step + SurfaceBelowTop});
    const auto part = [this](float height) { return std::clamp((height - _from) / std::max(_gate - _from, 1.0f), 0.0f, 1.0f); };
    _fill->SetFill(part(_surface));
    _head->SetAnchoredPosition({part(_cat.y) * _chase->Size().x, _head->AnchoredPosition().y});
    const bool isHot = _surface > _from && _cat.y - _surface < NearTheCat;
    _heat->SetAnchoredPosition({_cat.x, _surface});
    if (_heat->ActiveSelf() == isHot) return;
    _heat->SetActive(isHot);
    _pawn->SetPicture(isHot ? _hotPawn : _calmPawn);
}

}  // namespace Vandrel::Hex
