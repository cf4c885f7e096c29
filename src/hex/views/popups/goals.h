#pragma once

#include "board/stars.h"
#include "hex/gateways.h"
#include "logic/state/backend_sublevels.h"
#include "logic/state/level_in_play.h"
#include "ui/goal_popups.h"

namespace Vandrel::Hex {

// What a level on a map asks for, before it is played.
class ShowGoalPopup final : public Ui::GoalPopupsNavigationGateway {
public:
    ShowGoalPopup(std::shared_ptr<IHexGameplayNavigator> navigator, std::shared_ptr<Board::ILevelStarsService> stars,
                  std::shared_ptr<HexSubLevelConfigurationService> levels, std::shared_ptr<LoadSubLevel> load, std::shared_ptr<LevelInPlay> level)
        : _navigator(std::move(navigator)), _stars(std::move(stars)), _levels(std::move(levels)), _load(std::move(load)), _level(std::move(level)) {}
    Observable<bool> NavigateToGoalStarsPopup(int levelId, bool canClosePopup) override;
    void ShowTasks(int levelId, const Ref<SceneObject>& place) override;

private:
    std::shared_ptr<IHexGameplayNavigator> _navigator;
    std::shared_ptr<Board::ILevelStarsService> _stars;
    std::shared_ptr<HexSubLevelConfigurationService> _levels;
    std::shared_ptr<LoadSubLevel> _load;
    std::shared_ptr<LevelInPlay> _level;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
