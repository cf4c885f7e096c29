#pragma once

#include "engine/button.h"
#include "engine/object.h"
#include "hex/game_events.h"
#include "hex/gateways.h"
#include "logic/state/level_in_play.h"
#include "streams/subject.h"

namespace Vandrel::Hex {

// What a wrong answer would cost, from the least to the most.
enum class PotentialBlockedTileOutcome { RegularTileBlocked, StarTileBlocked, LastStarTileBlocked, GameLost };

// For developers: short cuts through a level. Devtools/Cheats shows it where they work.
class UnityHexGameplayCheats final : public Component {
public:
    Observable<Unit> OnShowTopics() const { return _showTopicsButton->Clicked(); }
    Observable<Unit> OnLose() const { return _loseButton->Clicked(); }
    Observable<int> OnWin() const { return _win; }  // with so many stars
    Observable<PotentialBlockedTileOutcome> OnBlockedTile() const { return _blockedTile; }
    void ToggleCheats() { _gameplayCheats->SetActive(!_gameplayCheats->ActiveSelf()); }

private:
    void OnCreated() override;
    Ref<Button> _showTopicsButton = Field("showTopicsButton", &_showTopicsButton);
    Ref<Button> _loseButton = Field("loseButton", &_loseButton);
    std::vector<Ref<Button>> _winButtons = Field("winButtons", &_winButtons);
    std::vector<Ref<Button>> _blockButtons = Field("blockButtons", &_blockButtons);  // in the order of the outcomes
    Ref<Button> _moreButton = Field("moreButton", &_moreButton);
    Ref<SceneObject> _gameplayCheats = Field("gameplayCheats", &_gameplayCheats);  // the offers for blocked tiles
    Subject<int> _win;
    Subject<PotentialBlockedTileOutcome> _blockedTile;
};

class HexGameplayCheatsPresenter {
public:
    HexGameplayCheatsPresenter(const Ref<UnityHexGameplayCheats>& view, MessageBroker eventBus, std::shared_ptr<ICoreGameplayTopicsGateway> topics,
                               std::shared_ptr<IHexGameplayNavigator> navigator, std::shared_ptr<HexGameConfig> config,
                               std::shared_ptr<LevelInPlay> level);

private:
    Lifetime _life;
};

}  // namespace Vandrel::Hex
