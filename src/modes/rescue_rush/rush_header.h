#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "engine/variants.h"
#include "trivia/question.h"

namespace Vandrel::Modes::RescueRush {

// Above the question: who is to be rescued drifts towards the fall as the time goes, and is pulled back. On a boss level
// the board's boss pulls, too.
class RushHeaderCharacterView final : public Component {
public:
    void SetCharacter(Trivia::QuestionCategory category);
    void SetBossMap(int currentMap);
    void SetActiveObjectsForMap(int currentMap);
    void ShowCharacterForBoss(int currentMap, Trivia::QuestionCategory category);
    void StartAnimation();
    void UpdateProgress(float progress);   // of the time: 0 at the start, 1 at its end
    void TriggerBossLaughAnimation();      // at a wrong answer
    void TriggerBossAngryAnimation();      // at a right one
    void TriggerBossMoreAngryAnimation();  // at one past half the goal
    Observable<Unit> SetWonTrigger();      // both done when the scene has ended so
    Observable<Unit> SetLostTrigger(std::function<void()> playBombSFX);

private:
    void OnUpdate() override;
    void Place();
    void React(const char* trigger, const char* bossMood);

    Ref<Animator> _situationAnimator = Field("situationAnimator", &_situationAnimator);
    Ref<SceneObject> _drift = Field("drift", &_drift);
    Ref<SceneObject> _rope = Field("rope", &_rope);  // hangs at the cat's paws
    Ref<Image> _animal = Field("animal", &_animal);
    std::vector<Ref<Image>> _paws = Field("paws", &_paws);
    Ref<SceneObject> _boss = Field("boss", &_boss);
    std::vector<Ref<SceneObject>> _maps = Field("maps", &_maps);         // the scenery of each board
    std::vector<Ref<Image>> _bossMaps = Field("bossMaps", &_bossMaps);   // and its boss
    float _bank = Field("bank", &_bank), _fall = Field("fall", &_fall);  // where the tub starts, and where it ends

    std::string _figure = "fox", _mood;
    float _to = 0;  // where it drifts
    Disposer _calmingDown;
};

// The right answers that are needed, as a row of marks.
class RushStreaksContainerView final : public Component {
public:
    void UnlockLevelsTill(int unlockLevel, int maxLevel);
    void ShowGoalLevelTill(int level);  // none is reached yet; one comes after the other
    void Hide();

private:
    std::vector<Ref<Variants>> _streakLevels = Field("marks", &_streakLevels);
    Ref<ClipPlayer> _clips = Field("clips", &_clips);
    Disposer _coming;
};

}  // namespace Vandrel::Modes::RescueRush
