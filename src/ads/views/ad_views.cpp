#include "views/ad_views.h"

#include "engine/application.h"
#include "engine/scene.h"
#include "shell/canvases.h"
#include "streams/scheduler.h"
#include "trivia/category_look.h"

namespace Vandrel::Ads {
namespace {

constexpr int FactsEach = 3;
constexpr int Facts = 6 * FactsEach;

Ref<SceneObject> Screen() { return Shell::CanvasProvider::CreateCanvasSystem("ads", "Ads", 400); }

// Never the same one twice in a row.
int NextFact() {
    static int last = -1;
    const int next = last < 0 ? Random::Below(Facts) : (last + 1 + Random::Below(Facts - 1)) % Facts;
    return last = next;
}

}  // namespace

// --- Banner ---

Ref<UnityEmbeddedScreenView> UnityEmbeddedScreenView::Instantiate(AdSpacePosition position) {
    const auto view = InstantiateAs<UnityEmbeddedScreenView>("Prefabs/Banner", Screen());
    view->SetPosition(position);
    return view;
}

// Across the screen at one edge; what stays clear of edges makes room.
void UnityEmbeddedScreenView::SetPosition(AdSpacePosition position) {
    constexpr float Height = 120;
    const float y = position == AdSpacePosition::TOP ? 1.f : 0.f;
    Object()->SetAnchors({0, y}, {1, y});
    Object()->SetPivot({0.5f, y});
    Object()->SetOffsets({0, -Height * y}, {0, Height * (1 - y)});
    const float part = Height / Object()->Parent()->Size().y;
    SafeAreaUtils::SafeArea::LeaveFree({{0, part * (1 - y)}, {1, 1 - part * y}});
}

// --- Video ---

UnityFullScreenView::UnityFullScreenView() {
    Operation("OnPlayed", [this](const std::string&) {
        _meanwhile->SetActive(false);
        _closeButton->Object()->SetActive(true);
    });
}

Ref<UnityFullScreenView> UnityFullScreenView::Instantiate(const AdSpaceConfig& space) {
    const char* scene = space.type == AdSpaceType::INTERSTITIAL ? "Prefabs/Interstitial" : "Prefabs/RewardedVideo";
    const auto view = InstantiateAs<UnityFullScreenView>(scene, Screen());
    if (space.pays) view->Promise(space);
    view->Tell(NextFact());
    return view;
}

void UnityFullScreenView::OnCreated() {
    _closeButton->Clicked().Subscribe(this, [this] { Leave(Way::Close); });
    _skipButton->Clicked().Subscribe(this, [this] { Leave(Way::Skip); });
}

void UnityFullScreenView::Promise(const AdSpaceConfig& space) {
    _prize->SetPicture(space.pays);
    _pays->RefreshByPositionWithKey("TID_ad_pays_" + space.name, {});
}

void UnityFullScreenView::Tell(int fact) {
    const auto category = static_cast<Trivia::QuestionCategory>(fact / FactsEach + 1);
    const Trivia::CategoryLook& look = Trivia::LookOf(category);
    Trivia::PaintCategory(Object(), category);
    const std::string animal = std::string("art/") + look.Animal;
    _button->Object()->Get<Image>()->SetPicture({animal + "-happy"});
    for (int i = 0; i < int(_props.size()); ++i) _props[i]->SetActive(i == fact / FactsEach);
    for (const Ref<Image>& paw : _paws) paw->SetPicture({animal + "-paw"});
    _fact->RefreshByPositionWithKey(std::string("TID_ad_fact_") + look.Colour + "_" + std::to_string(fact % FactsEach + 1), {});
}

void UnityFullScreenView::Leave(Way way) {
    if (std::exchange(_hasLeft, true)) return;
    Hide();
    _left.OnNext(way);
}

void UnityFullScreenView::Hide() {
    _animator->SetTrigger("fadeOut");
    _animator->WaitPlayed("Out").Subscribe(this, [this] { Object()->Destroy(); });
}

// Whoever waits for the outcome gets it also when the game takes the scene away, once that is done.
void UnityFullScreenView::OnDestroyed() {
    if (!std::exchange(_hasLeft, true)) MainLoop::Post([left = _left] { left.OnNext(Way::Skip); });
}

}  // namespace Vandrel::Ads
