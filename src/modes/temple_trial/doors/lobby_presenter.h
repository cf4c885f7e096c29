#pragma once

#include "streams/lifetime.h"
#include "temple_trial/visit.h"

namespace Vandrel::Modes::TempleTrial {

class LobbyView;

// Which door is to be played, or waited for, or bought; and when a new day begins.
class LobbyPresenter {
public:
    LobbyPresenter(Ref<LobbyView> view, VisitPtr visit, Ref<ITempleNavigator> navigator)
        : _view(std::move(view)), _visit(std::move(visit)), _navigator(std::move(navigator)) {}
    void Load();
    void OnPlayClicked();
    void OnDoorClicked(int levelId);
    void ShowTutorial();
    void Quit();

private:
    bool IsDayOver() const;
    void StartDay();
    void UpdateLobby();
    void ShowTimeLeft();
    void EachSecond();
    void ReadCoins();
    void UpdatePlay();
    void BeginNewDay();
    void ShowPayLevelPopup(const Level& level);
    void PlayLevel(int levelId);
    void Leave();

    Ref<LobbyView> _view;
    VisitPtr _visit;
    Ref<ITempleNavigator> _navigator;
    std::int64_t _coins = 0;
    bool _leaving = false;  // the first choice counts
    Disposer _popup, _asking, _shutting;
};

}  // namespace Vandrel::Modes::TempleTrial
