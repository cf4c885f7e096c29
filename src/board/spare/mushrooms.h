#pragma once

#include "engine/animator.h"
#include "engine/asset.h"
#include "engine/graphics.h"
#include "engine/object.h"

// Small things for boards that collect mushrooms or show flags.
namespace Vandrel::Board {

class MushroomView final : public Component {
public:
    void SetAlpha(float alpha) { _canvasGroup->SetAlpha(alpha); }

private:
    Ref<CanvasGroup> _canvasGroup = Field("canvasGroup", &_canvasGroup);
};

class CollectMushroomView final : public Component {
public:
    Observable<Unit> ShowCollectMushroomFeedback() { return _animator->WaitPlayed("CollectMushroom"); }
    void Destroy() { Object()->Destroy(); }

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"CollectMushroom"}};
};

class MushroomTravelConfig final : public Asset {
public:
    std::vector<float> TranslationCurve = Field("translationCurve", &TranslationCurve, std::vector<float>{0, 0, 1, 1, 1, 1, 1, 1});
    std::vector<float> FadeCurve = Field("fadeCurve", &FadeCurve, std::vector<float>{0, 0, 1, 1, 1, 1, 1, 1});
    float Duration = Field("duration", &Duration, 0.5f);
    float SpawnMushroomDelay = Field("spawnMushroomDelay", &SpawnMushroomDelay, 0.1f);
};

class FlagView final : public Component {
public:
    void ShowUserFlag() { _userFlag->Object()->SetActive(true); }

private:
    Ref<Image> _userFlag = Field("userFlag", &_userFlag);
};

// What such a board makes them from.
class GameplayPrefabProvider final : public Asset {
public:
    const TemplateRef& GetFlagPrefab() const { return _flag; }
    const TemplateRef& GetCollectMushroomPrefab() const { return _collectMushroom; }
    const TemplateRef& GetMushroomViewPrefab() const { return _mushroomView; }

private:
    TemplateRef _flag = Field("flag", &_flag);
    TemplateRef _collectMushroom = Field("collectMushroom", &_collectMushroom);
    TemplateRef _mushroomView = Field("mushroomView", &_mushroomView);
};

}  // namespace Vandrel::Board
