#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "ui/tutorial_view.h"

namespace Vandrel {
class IUserPlayerPrefs;
}

namespace Vandrel::Leagues {

// "x3" for trophies that were won.
class LeaderBoardsToastView final : public Component {
public:
    void ToastFor(int trophiesEarned);

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<Text> _text = Field("text", &_text);
};

// What trophies are good for, on pages to leaf through.
class LeaderBoardsTutorialView final : public Component {
public:
    Observable<Unit> ShowTutorial() const;  // one unit when the player has done with it and it has gone

private:
    Ref<Ui::TutorialViewBase> _concreteTutorialView = Field("tutorial", &_concreteTutorialView);
};

// A panel that goes when it is accepted.
class ErrorPopupView final : public Component {
public:
    void Open() { Object()->SetActive(true); }
    void Close() { Object()->SetActive(false); }
    void OnCreated() override;

private:
    Ref<Button> Accept = Field("accept", &Accept);
};

// How much is new on the leagues' tab, as a number.
class LeaderBoardsBadgeRepository {
public:
    LeaderBoardsBadgeRepository(std::shared_ptr<IUserPlayerPrefs> userPlayerPrefs, std::string userId);
    int Get() const;
    void SetForFirstTime();  // 1, unless there was one
    void Set(int quantity);
    void Clear() { Set(0); }

private:
    std::shared_ptr<IUserPlayerPrefs> _userPlayerPrefs;
    std::string _key;
};

}  // namespace Vandrel::Leagues
