#include "rescue_rush/cut_scenes.h"

#include "backend/game_settings.h"
#include "board/levels.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/object.h"
#include "texts/translator.h"
#include "trivia/category_look.h"

namespace Vandrel::Modes::RescueRush {

using Trivia::QuestionCategory;

namespace {
const Observable<Unit> Done = Observable<Unit>::Return({});
constexpr float Hurried = 10;  // times as fast, once the player has pressed anywhere

// Gives the parts of one animal to another: art/fox-cheer becomes art/frog-cheer.
void Recast(const Ref<SceneObject>& scene, const std::string& from, const std::string& to) {
    const std::string part = "art/" + from;
    for (const Ref<Image>& image : scene->AllInChildren<Image>(true)) {
        const std::string name = image->Picture().name;
        if (name == part || name.starts_with(part + "-")) image->SetPicture({"art/" + to + name.substr(part.size())});
    }
}

// The n-th scene, or the first where a board has none of its own.
template <class T>
Ref<T> SceneAt(const std::vector<Ref<T>>& scenes, int index) {
    return scenes.at(index >= 0 && index < int(scenes.size()) ? std::size_t(index) : 0);
}
}  // namespace

CutSceneView::CutSceneView() {
    Operation("CompletableEvent", [this](const std::string&) { CompletableEvent(); });
}

// Done when the scene has played; it goes by itself then, whoever listens.
Observable<Unit> CutSceneView::Show(QuestionCategory category) {
    if (category < QuestionCategory::Geography || category > QuestionCategory::Entertainment) {
        Log(Severity::Error, "no scene for the category " + std::to_string(int(category)));
        CompletableEvent();
        return Done;
    }
    _completable = ReplaySubject<Unit>();
    Object()->SetAsLastSibling();
    Object()->SetActive(true);
    Dress(category);
    const ReplaySubject<Unit> played;
    _animator->SetSpeed(1);
    Input::Presses().ObserveOnMainThread().TakeUntil(played).Subscribe(*this, [this] { _animator->SetSpeed(Hurried); });
    _animator->WaitPlayed("CutScene")
        .DoOnCompleted([this, played] {
            Object()->SetActive(false);
            CompletableEvent();  // at the latest
            played.OnNext();
            played.OnCompleted();
        })
        .Subscribe(*this);
    return played;
}

void CutSceneView::Dress(QuestionCategory category) {
    const std::string figure = Trivia::LookOf(category).Animal;
    Recast(Object(), _figure, figure);
    _figure = figure;
    Trivia::PaintCategory(Object(), category);
}

Observable<Unit> CutSceneView::ChangeView() { return _completable; }

void CutSceneView::CompletableEvent() {
    const ReplaySubject<Unit> completable = _completable;
    completable.OnNext();
    completable.OnCompleted();
}

Observable<Unit> RushEndAnimationView::Show(QuestionCategory category) {
    CutSceneView::Show(category).Subscribe(*this);
    return _animator->WaitPlaying("CutScene");
}

void RushWinEndAnimationView::Dress(QuestionCategory category) {
    CutSceneView::Dress(category);
    _rescueMessage->SetValue(Translation::Translate(_baseMessageTID, {Translation::Translate(_charactersTIDs.at(std::size_t(category) - 1))}));
}

void RushIntroAnimationContainerViews::Provide(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<Board::IMapService> maps) {
    _settings = std::move(settings);
    _maps = std::move(maps);
}

Ref<RushIntroAnimationView> RushIntroAnimationContainerViews::For(int levelNumber, int boardNumber) const {
    const bool boss = _settings->GetBool("new_rush_intro_animations_enabled", false) && _maps->IsLevelBoss(levelNumber);
    return SceneAt(_rushIntroAnimationViews, boss ? boardNumber : 0);
}
Observable<Unit> RushIntroAnimationContainerViews::Show(QuestionCategory category, int levelNumber, int boardNumber) {
    Object()->SetAsLastSibling();
    return For(levelNumber, boardNumber)->Show(category);
}
Observable<Unit> RushIntroAnimationContainerViews::ChangeView(int levelNumber, int boardNumber) {
    return For(levelNumber, boardNumber)->ChangeView();
}

Ref<RushEndAnimationView> BossLosseCutScenesViews::For(int mapNumber) const { return SceneAt(_bossLosseAnimations, mapNumber - 1); }
Observable<Unit> BossLosseCutScenesViews::Show(QuestionCategory category, int mapNumber) {
    Object()->SetAsLastSibling();
    Object()->SetActive(true);
    return For(mapNumber)->Show(category);
}
Observable<Unit> BossLosseCutScenesViews::ChangeView(int mapNumber) { return For(mapNumber)->ChangeView(); }

}  // namespace Vandrel::Modes::RescueRush
