#pragma once

#include "audio/audio.h"
#include "engine/animator.h"
#include "engine/graphics.h"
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
