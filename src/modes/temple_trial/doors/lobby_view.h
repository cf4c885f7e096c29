#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "temple_trial/offers/second_chance.h"
#include "temple_trial/popups.h"

namespace Vandrel::Modes::TempleTrial {

class LobbyPresenter;

// One of the five doors.
class LevelView final : public Component {
public:
    void Init(const Level& level);
    // Settles as it is now; at once if it was so before.
    Observable<Unit> SetState(LevelState state);
    Observable<Unit> Shut();  // for the day that is over
    Observable<Unit> OnClick() const { return _button->Clicked(); }

private:
    const char* Paint(LevelState state);  // answers with the clip that goes with it
    Ref<Button> _button = Field("button", &_button);
    Ref<Image> _door = Field("door", &_door);
    Ref<Image> _plaque = Field("plaque", &_plaque);
    Ref<Text> _number = Field("number", &_number);
    Ref<Image> _sign = Field("sign", &_sign);  // what lies before it: a lock, a tick, an hourglass
    Ref<Image> _tag = Field("tag", &_tag);
    Ref<Text> _coins = Field("coins", &_coins);
    std::vector<Ref<SceneObject>> _lights = Field("lights", &_lights);  // of an open one
    Ref<ClipPlayer> _clips = Field("clips", &_clips);
    LevelState _shown = LevelState::Default;
};

// The temple from outside: the day's doors, and the guardian above them.
class LobbyView final : public Component {
public:
    LobbyView();
    ~LobbyView() override;
    void Show(const VisitPtr& visit, const Ref<ITempleNavigator>& navigator);

private:
    friend class LobbyPresenter;
    void UpdateViewLevels(const std::vector<Level>& levels);
    Observable<Unit> ResetLevels();
    void ShowPlay(const char* tid, const std::string& tag, bool enabled);
    void StartIdle();

    std::vector<Ref<LevelView>> _levelViews = Field("doors", &_levelViews);
    Ref<Button> _playButton = Field("play", &_playButton);
    Ref<Text> _playLabel = Field("playLabel", &_playLabel);
    Ref<Text> _playTag = Field("playTag", &_playTag);
    Ref<Button> _quitButton = Field("quit", &_quitButton);
    Ref<Button> _tutorialButton = Field("tutorial", &_tutorialButton);
    std::vector<Ref<Text>> _timersToResetDailyChallenge = Field("resetTimers", &_timersToResetDailyChallenge);
    Ref<Image> _guardian = Field("guardian", &_guardian);
    Ref<ClipPlayer> _guardianClips = Field("guardianClips", &_guardianClips);
    Ref<SecondChanceView> _payLevelPopup = Field("payLevel", &_payLevelPopup);
    Ref<Text> _payLevelText = Field("payLevelText", &_payLevelText);
    Ref<ConfirmationPopup> _timeResetPopup = Field("newTrial", &_timeResetPopup);
    Ref<ConfirmationPopup> _completePopup = Field("done", &_completePopup);

    std::unique_ptr<LobbyPresenter> _presenter;
    Disposer _settling, _idle;
};

}  // namespace Vandrel::Modes::TempleTrial
