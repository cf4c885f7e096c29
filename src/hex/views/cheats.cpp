#include "views/cheats.h"

namespace Vandrel::Hex {

void UnityHexGameplayCheats::OnCreated() {
    _gameplayCheats->SetActive(false);
    _moreButton->Clicked().Subscribe(*this, [this] { ToggleCheats(); });
    for (std::size_t i = 0; i < _winButtons.size(); ++i) _winButtons[i]->Clicked().Subscribe(*this, [this, i] { _win.OnNext(int(i) + 1); });
    for (std::size_t i = 0; i < _blockButtons.size(); ++i)
        _blockButtons[i]->Clicked().Subscribe(*this, [this, i] { _blockedTile.OnNext(PotentialBlockedTileOutcome(i)); });
}

// The popups of a real end follow, and then the board has the result.
HexGameplayCheatsPresenter::HexGameplayCheatsPresenter(const Ref<UnityHexGameplayCheats>& view, MessageBroker eventBus,
                                                       std::shared_ptr<ICoreGameplayTopicsGateway> topics,
                                                       std::shared_ptr<IHexGameplayNavigator> navigator, std::shared_ptr<HexGameConfig> config,
                                                       std::shared_ptr<LevelInPlay> level) {
    view->OnWin().Subscribe(_life, [eventBus](int stars) { eventBus.Publish(GameFinishedEvent{true, stars, {}}); });
    view->OnLose().Subscribe(_life, [eventBus] { eventBus.Publish(GameFinishedEvent{}); });
    view->OnShowTopics()
        .SelectMany([topics] { return topics->Show(false).OrLog(); })
        .Subscribe(_life, [eventBus, level](const std::string& topic) {
            level->Character.SaveSelected(level->Character.Load());  // no tile was touched
            eventBus.Publish(TopicSelectedEvent{topic, false});
        });
    view->OnBlockedTile()
        .Where([config](PotentialBlockedTileOutcome outcome) {
            return outcome != PotentialBlockedTileOutcome::RegularTileBlocked || !config->IsFixQuestionTilesEnabled();
        })
        .SelectMany([navigator](PotentialBlockedTileOutcome outcome) {
            constexpr std::array skins{"default", "star", "last_star", "last_chance"};
            return navigator->NavigateToDontBlockTile(skins.at(std::size_t(outcome)), false).OrLog();
        })
        .Subscribe(_life);
}

}  // namespace Vandrel::Hex
