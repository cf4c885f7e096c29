#pragma once

#include "audio/audio.h"
#include "engine/animator.h"
#include "engine/graphics.h"
#include "screen/hud.h"
#include "trivia/question.h"

// Small parts that templates may use beside the question screen.
namespace Vandrel::Trivia {

// A label with whole seconds that ticks while time is short.
class TimerView final : public Component {
public:
    void Init(std::shared_ptr<Audio::IAudioContext> audioContext) { _audioContext = std::move(audioContext); }
    void UpdateTime(float seconds);
    void StartLowOnTime() { SetLowOnTime(true); }
    void StopLowOnTime() { SetLowOnTime(false); }

private:
    void SetLowOnTime(bool low);
    Ref<Text> _label = Field("label", &_label);
    Ref<Animator> _animator = Field("animator", &_animator);
    std::shared_ptr<Audio::IAudioContext> _audioContext;
    bool _lowOnTime = false;
};

// The header of a challenge: it has no title, only the category's colours, which its animator puts on.
class QuestionHeaderViewChallenge final : public Component {
public:
    void Show(const QuestionQuery& query);
    void SetLowTimerAnimation(bool isActive) { _timerAnimator->SetBool("lowOnTime", isActive); }
    void SetCoinsLabel(std::int64_t coins);
    void SetTimer(int seconds) { _timeValueLabel->SetValue(std::to_string(seconds)); }

private:
    Ref<Animator> _timerAnimator = Field("timerAnimator", &_timerAnimator), _headerAnimator = Field("headerAnimator", &_headerAnimator);
    Ref<Text> _timeValueLabel = Field("timeValueLabel", &_timeValueLabel), _coinsLabel = Field("coinsLabel", &_coinsLabel);
};

// Of the usual header and that of challenges one is shown; both know the time and the coins.
class QuestionHeaders final : public Component {
public:
    void ShowHeader(const QuestionQuery& query, bool isChallenge);
    void SetLowTimerAnimation(bool isActive);  // of the one that is shown
    void SetCoinsLabel(std::int64_t coins);
    void SetTimer(int seconds, int of);

private:
    Ref<QuestionHeaderView> _header = Field("header", &_header);
    Ref<QuestionHeaderViewChallenge> _headerChallenge = Field("headerChallenge", &_headerChallenge);
    bool _isChallenge = false;
};

// The figure of a category, with another look once it is unlocked.
class CharacterHudView final : public Component {
public:
    void UnlockCategory(QuestionCategory character);

private:
    std::string _character = Field("character", &_character);
    Ref<SceneObject> _unlockedContainer = Field("unlockedContainer", &_unlockedContainer);
};

class CharactersHudView final : public Component {
public:
    void UnlockCharacter(QuestionCategory category);
    void Show();
    void Hide();
    void SetCountText(int current, int total);

private:
    std::vector<Ref<CharacterHudView>> _characters = Field("characters", &_characters);
    Ref<Text> _charactersCount = Field("charactersCount", &_charactersCount);
};

}  // namespace Vandrel::Trivia
