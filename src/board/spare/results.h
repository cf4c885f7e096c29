#pragma once

#include "engine/graphics.h"
#include "engine/object.h"
#include "trivia/question.h"

// What boards with goals of their own tell at their end.
namespace Vandrel::Board {

// Animals that were gathered on the way.
class ResultMainView final : public Component {
public:
    void OnCreated() override;
    void ShowUserResults(const std::vector<Trivia::QuestionCategory>& unlockedCharacters);
    void SetUserUnlockedCharactersLabel(int amount) { _unlockedCharacters->SetValue(std::to_string(amount)); }

private:
    std::vector<Ref<SceneObject>> _characterIcons = Field("characterIcons", &_characterIcons);  // one a category, from the first one on
    Ref<Text> _unlockedCharacters = Field("unlockedCharacters", &_unlockedCharacters);
};

// How far each of two players came.
class ResultMazeView final : public Component {
public:
    void ShowUserResults(int progress) { _userProgress->SetValue(std::to_string(progress)); }
    void ShowOpponentResults(int progress) { _opponentProgress->SetValue(std::to_string(progress)); }

private:
    Ref<Text> _userProgress = Field("userProgress", &_userProgress);
    Ref<Text> _opponentProgress = Field("opponentProgress", &_opponentProgress);
};

class ResultForestMushroomCounter final : public Component {
public:
    void SetMushroomCount(int count, int maximum);
    void AnimateFillBar();  // from empty to where the count is

private:
    Ref<Text> _label = Field("label", &_label);
    Ref<Image> _fillBar = Field("fillBar", &_fillBar);
    int _count = 0, _maximum = 1;
};

}  // namespace Vandrel::Board
