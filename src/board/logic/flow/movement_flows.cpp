#include "logic/flow/movement_flows.h"

#include "foundation/impatience.h"
#include "shell/messages.h"

namespace Vandrel::Board {

MoveOnMapFlow::MoveOnMapFlow(std::shared_ptr<ICurrentTileService> currentTile, std::shared_ptr<DashboardBanner> banner,
                             std::shared_ptr<Missions::IClassicMissionsFeedback> missionsFeedback,
                             std::shared_ptr<IFlowCoreGameplayGateway> coreGameplay)
    : _currentTile(std::move(currentTile)), _banner(std::move(banner)), _missionsFeedback(std::move(missionsFeedback)),
      _coreGameplay(std::move(coreGameplay)) {}

Observable<Unit> MoveOnMapFlow::Move() {
    const Ref<ITile> tile = _currentTile->Get();
    _missionsFeedback->SetActive(true);
    _banner->Show("home");
    return Done(tile->ShowLevelAsCompleteForFirstTime())
        .Do([this] {
            _coreGameplay->PublishMapRefreshed();
            Emit<GameLoopStarted>();
        })
        .BoundTo(_life);
}

void MoveOnMapFlow::MoveFromEmptyTile() {
    _coreGameplay->PublishMapRefreshed();
    const TileType type = _currentTile->Get()->GetTileType();
    if (type == TileType::Path || type == TileType::Start) Emit<GameLoopStarted>();
}

GameLoopFlow::GameLoopFlow(Ref<IGameplayView> view, std::shared_ptr<IPlayerGateway> player, std::shared_ptr<IAdvancePlayer> advancePlayer,
                           std::shared_ptr<ITileRepository> tiles, std::shared_ptr<ICurrentTileService> currentTile,
                           std::shared_ptr<IFlowPaywallGateway> paywall, std::shared_ptr<Hex::IHexGameConfigGateway> hexConfig,
                           MessageBroker eventBus, std::shared_ptr<AutoAdvanceService> autoAdvance, std::shared_ptr<IMapStartedRepository> mapStarted)
    : _view(std::move(view)), _player(std::move(player)), _advancePlayer(std::move(advancePlayer)), _tiles(std::move(tiles)),
      _currentTile(std::move(currentTile)), _paywall(std::move(paywall)), _hexConfig(std::move(hexConfig)), _eventBus(std::move(eventBus)),
      _autoAdvance(std::move(autoAdvance)), _mapStarted(std::move(mapStarted)) {}

Observable<Unit> GameLoopFlow::Run() {
    return Observable<Ref<ITile>>::Defer([this] {
               _eventBus.Publish(Shell::BoardLoadedEvent());
               _view->EnableCameraScroll(false);
               return GoOn();
           })
        .Do([this] { _view->CenterCamera(); })
        .Last()
        .SelectMany([this, from = _player->Get().Position](const Ref<ITile>& reached) {
            if (_player->Get().Position != from) return Observable<Ref<ITile>>::Return(reached);
            return PassedOrPressed(1.2).Select([reached] { return reached; });  // trophies and the league's card are seen out, as during a walk
        })
        .SelectMany([](const Ref<ITile>& reached) { return AnswerOr(reached->ShowLevelAsActive().TakeLast(), reached); })
        .SelectMany([this] { return GoesOn(); })
        .Do([this](bool goesOn) {
            if (goesOn) Emit<CompleteMovementAndContinue>();
            else Emit<CompleteMovementAndStay>();
        })
        .AsUnit()
        .BoundTo(_life);
}

// The journey's last level leads to the finish once; whoever wins it again stays there.
Observable<Ref<ITile>> GameLoopFlow::GoOn() {
    const Player player = _player->Get();
    const int steps = StepsToGo();
    const bool atFinish = _tiles->GetTile(player.Position + steps)->GetTileType() == TileType::Finish;
    if (atFinish && _mapStarted->Get(FinishOf(player.MapId()))) return Observable<Ref<ITile>>::Return(_currentTile->Get());
    return _advancePlayer->Execute(steps);
}

int GameLoopFlow::StepsToGo() {
    const auto tiles = _tiles->GetAll();
    const std::size_t position = static_cast<std::size_t>(_player->Get().Position);
    std::size_t next = position + 1;
    while (next < tiles.size() && tiles[next]->GetTileType() == TileType::Path) ++next;
    return static_cast<int>(next - position);
}

Observable<bool> GameLoopFlow::GoesOn() {
    if (_autoAdvance->IsAutoAdvanceActive())
        return _hexConfig->IsPaywallEnabled() ? AnswerOr(_paywall->CanMoveToTileLevel(_player->Get().Level), false) : Observable<bool>::Return(true);
    const TileType type = _currentTile->Get()->GetTileType();
    return Observable<bool>::Return(type == TileType::Finish || type == TileType::Start);
}

Observable<Unit> ReplayMovementFlow::Proceed(int level) {
    return Observable<bool>::Defer([this, level] { return _paywall->CanMoveToTileLevel(level).Take(1).DefaultIfEmpty(false); })
        .SelectMany([this, level](bool may) {
            if (may) return _movePlayer->Execute(level);
            return Done(_paywall->ShowPaywallFeedbackWith(false, level)).Select([] { return false; });  // what the gate there lacks
        })
        .Do([this, level](bool moved) {
            if (!moved) return Emit<ReplayTileMovementRefused>();
            _toggleProgressHud->Execute(level);
            Emit<ReplayTileMovementFinished>();
        })
        .AsUnit()
        .BoundTo(_life);
}

}  // namespace Vandrel::Board
