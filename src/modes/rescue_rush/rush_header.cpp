#include "rescue_rush/rush_header.h"

#include <cmath>

#include "engine/object.h"
#include "streams/scheduler.h"
#include "trivia/category_look.h"

namespace Vandrel::Modes::RescueRush {

namespace {
bool IsOfMap(std::size_t index, std::size_t count, int map) { return index == std::size_t(std::max(0, map - 1)) % count; }
}  // namespace

void RushHeaderCharacterView::SetCharacter(Trivia::QuestionCategory category) {
    _figure = Trivia::LookOf(category).Animal;
    for (const Ref<Image>& paw : _paws) paw->SetPicture({"art/" + _figure + "-paw"});
    _mood.clear();
    _animal->SetPicture({"art/" + _figure});
    _boss->SetActive(false);
}

void RushHeaderCharacterView::SetBossMap(int currentMap) {
    _boss->SetActive(true);
    for (std::size_t i = 0; i < _bossMaps.size(); ++i) _bossMaps[i]->Object()->SetActive(IsOfMap(i, _bossMaps.size(), currentMap));
    SetActiveObjectsForMap(currentMap);
}

void RushHeaderCharacterView::SetActiveObjectsForMap(int currentMap) {
    for (std::size_t i = 0; i < _maps.size(); ++i) _maps[i]->SetActive(IsOfMap(i, _maps.size(), currentMap));
}

void RushHeaderCharacterView::ShowCharacterForBoss(int currentMap, Trivia::QuestionCategory category) {
    SetCharacter(category);
    SetBossMap(currentMap);
}

void RushHeaderCharacterView::StartAnimation() {
    UpdateProgress(0);
    _drift->SetAnchoredPosition({_to, _drift->AnchoredPosition().y});
    _situationAnimator->SetTrigger("start");
    Place();
}

void RushHeaderCharacterView::UpdateProgress(float progress) {
    const float gone = std::clamp(progress, 0.0f, 1.0f);
    _to = _bank + (_fall - _bank) * gone;
    const char* const mood = gone < 0.34f ? "-happy" : gone < 0.67f ? "" : "-sad";
    if (std::exchange(_mood, mood) != mood) _animal->SetPicture({"art/" + _figure + mood});
}

// It never jumps: the water takes its time.
void RushHeaderCharacterView::OnUpdate() {
    const Vec2 at = _drift->AnchoredPosition();
    if (std::abs(_to - at.x) < 0.5f) return;
    _drift->SetAnchoredPosition({at.x + (_to - at.x) * 0.06f, at.y});
    Place();
}

// The rope reaches from the paws that pull to the tub's tap.
void RushHeaderCharacterView::Place() {
    const Vec2 tap = _drift->AnchoredPosition() + Vec2{_drift->Size().x - 36, -94}, paws = _rope->AnchoredPosition();
    const Vec2 way{paws.x - tap.x, paws.y - tap.y};
    _rope->SetSize({std::hypot(way.x, way.y), _rope->Size().y});
    _rope->SetRotation(std::atan2(way.y, way.x) * 57.29578f);
}

// The boss pulls a face for a while: art/boss-gold becomes art/boss-laugh-gold.
void RushHeaderCharacterView::React(const char* trigger, const char* bossMood) {
    const auto look = [this](const std::string& mood) {
        for (const Ref<Image>& boss : _bossMaps) {
            const std::string name = boss->Picture().name;
            boss->SetPicture({"art/boss" + mood + name.substr(name.rfind('-'))});
        }
    };
    _situationAnimator->SetTrigger(trigger);
    look(bossMood);
    Timer(TimeSpan::FromSeconds(1)).Subscribe(_calmingDown, [look] { look(""); });
}

void RushHeaderCharacterView::TriggerBossLaughAnimation() { React("Laugh", "-laugh"); }
void RushHeaderCharacterView::TriggerBossAngryAnimation() { React("Angry", "-angry"); }
void RushHeaderCharacterView::TriggerBossMoreAngryAnimation() { React("MoreAngry", "-angry"); }

Observable<Unit> RushHeaderCharacterView::SetWonTrigger() {
    return Observable<Unit>::Defer([this] {
               _situationAnimator->SetTrigger("won");
               return _situationAnimator->WaitPlayed("HeaderTimerWon");
           })
        .BoundTo(*this);
}

Observable<Unit> RushHeaderCharacterView::SetLostTrigger(std::function<void()> playBombSFX) {
    return Observable<Unit>::Defer([this, playBombSFX] {
               _situationAnimator->SetTrigger("lost");
               playBombSFX();
               return _situationAnimator->WaitPlayed("HeaderTimerLost");
           })
        .BoundTo(*this);
}

void RushStreaksContainerView::UnlockLevelsTill(int unlockLevel, int maxLevel) {
    _coming.Clear();
    Object()->SetActive(true);
    for (int i = 0; i < int(_streakLevels.size()); ++i) {
        const Ref<Variants>& mark = _streakLevels[std::size_t(i)];
        mark->Object()->SetActive(i < maxLevel);
        if (i < maxLevel) mark->Show(i < unlockLevel ? "On" : i == unlockLevel ? "Now" : "Ahead");
    }
    if (unlockLevel > 0) _clips->Play("Stamp" + std::to_string(std::min(unlockLevel, int(_streakLevels.size())))).Subscribe(*this);
}

void RushStreaksContainerView::ShowGoalLevelTill(int level) {
    UnlockLevelsTill(0, 0);
    const TimeSpan each = TimeSpan::FromSeconds(0.15);
    Timer(each, each).Take(std::min(level, int(_streakLevels.size()))).Subscribe(_coming, [this](std::int64_t i) {
        const Ref<Variants>& mark = _streakLevels[std::size_t(i)];
        mark->Show("Ahead");
        mark->Object()->SetActive(true);
    });
}

void RushStreaksContainerView::Hide() {
    _coming.Clear();
    Object()->SetActive(false);
}

}  // namespace Vandrel::Modes::RescueRush
