#include "views/map/presenters.h"

namespace Vandrel::Hex {

HexGameplayPresenter::HexGameplayPresenter(Ref<IHexGameplayView> view, std::shared_ptr<LevelInPlay> level, std::shared_ptr<HexGameConfig> config,
                                           MessageBroker eventBus, std::shared_ptr<FinishCurrentLevel> finishLevel,
                                           std::shared_ptr<ShowRulesPopup> showRules, std::shared_ptr<HexAttempts> attempts)
    : _eventBus(eventBus), _attempts(std::move(attempts)) {
    eventBus.Receive<GridCreatedEvent>().Subscribe(_life, [=] {
        const HexSubLevelConfiguration& configuration = level->Configuration();
        view->DrawMap(configuration, level->MapNumber(), config->IsLevelMapZoomEnabled() ? configuration.MapZoom : 1);
    });
    view->OnAppear().Take(1).Subscribe(_life, [=, this] {
        _isInPlay = true;
        if (!config->IsOnboardingEnabled()) showRules->Execute(true).OrLog().Subscribe(_life);
        eventBus.Publish(SubLevelStartEvent{level->Number()});
    });
    // In the next frame, when all have heard of it.
    eventBus.Receive<CloseGameEvent>()
        .Take(1)
        .SelectMany([](const CloseGameEvent& result) { return NextFrame().Select([result] { return result; }); })
        .Subscribe(_life, [=, this](const CloseGameEvent& result) {
            _isInPlay = false;
            finishLevel->Execute(result);
            level->Reset();
            view->FinishGame({result.IsWon, result.StarsCollected});
        });
}

// The game may be loaded anew in the middle of a level, which is then taken up as after a restart of the program: nobody
// keeps anything of it in memory, and what was about to open doesn't.
HexGameplayPresenter::~HexGameplayPresenter() {
    if (!_isInPlay) return;
    NextFrame().Subscribe(ForTheProcess, [bus = _eventBus, attempts = _attempts] {  // when all of the map has gone
        attempts->ClearAttempts();
        bus.Publish(ResetRepositoriesEvent());
    });
}

HexagonGridPresenter::HexagonGridPresenter(Ref<IHexagonGridView> view, std::shared_ptr<HexGameConfig> config, MessageBroker eventBus,
                                           std::shared_ptr<GridTilesService> tiles, std::shared_ptr<CharacterMovement> movement,
                                           std::shared_ptr<SelectTile> selectTile, std::shared_ptr<CheckGameEnd> end)
    : _view(std::move(view)), _config(std::move(config)), _eventBus(std::move(eventBus)), _tiles(std::move(tiles)), _movement(std::move(movement)) {
    _eventBus.Receive<GridCreatedEvent>().Subscribe(_life, [this](const GridCreatedEvent& created) { Draw(created); });
    _eventBus.Receive<GridUpdatedEvent>().Subscribe(_life, [this](const GridUpdatedEvent& updated) { Update(updated); });
    _eventBus.Receive<AvailableCoordinatesEvent>().Subscribe(_life,
                                                             [this](const AvailableCoordinatesEvent& available) { Enable(available.Coordinates); });
    _eventBus.Receive<CharacterCoordinatesUpdatedEvent>().Subscribe(_life, [this, end](const CharacterCoordinatesUpdatedEvent& moved) {
        _tiles->UpdateGrid();
        _view->UpdateCharacterPosition(moved.Coordinates);
        end->CheckWinGame();
    });
    _view->OnClick().Subscribe(_life, [selectTile](Coordinates at) { selectTile->Do(at); });
}

void HexagonGridPresenter::Draw(const GridCreatedEvent& created) {
    _drawn = created.Grid.GetTilesCoordinates();
    for (const Coordinates at : _drawn) {
        const Tile& tile = created.Grid.GetTile(at);
        _view->DrawTile(at, tile);
        if (IsOpenFromAfar(tile)) _view->SetTileInteractable(at, true);
        _eventBus.Publish(InitialStateTileEvent{tile, at});
    }
    _view->InitializeCharacter(created.StartCoordinates);
    _tiles->UpdateGrid();
}

void HexagonGridPresenter::Update(const GridUpdatedEvent& updated) {
    for (const auto& [at, tile] : updated.UpdatedTiles)
        if (updated.ForceSetInteractable || IsOpenFromAfar(tile)) _view->SetTileInteractable(at, true);
    _movement->StartTurn();
}

// Whatever the cat has been beside, and planks that can be bought away: the lava shuts tiles in the fog, too.
bool HexagonGridPresenter::IsOpenFromAfar(const Tile& tile) const {
    const bool isForSale = tile.IsBlocked() && !tile.Is(TileKind::End) && _config->IsFixQuestionTilesEnabled();
    return _config->IsNewPlayerMovementEnabled() && (tile.WasDiscovered() || isForSale);
}

void HexagonGridPresenter::Enable(const std::vector<Coordinates>& available) {
    if (!_config->IsNewPlayerMovementEnabled())
        for (const Coordinates at : _drawn) _view->SetTileInteractable(at, false);
    for (const Coordinates at : available) _view->SetTileInteractable(at, true);
}

}  // namespace Vandrel::Hex
