#include "logic/game/reactions.h"

namespace Vandrel::Hex {

GameReactions::GameReactions(Parts parts) : _parts(std::move(parts)) {
    AskQuestions();
    MoveAndComplete();
    GiveHints();
    EndGame();
}

void GameReactions::AskQuestions() {
    On<GridCreatedEvent>([this] { _parts.Questions->InitializeQuestions(); });
    On<StarTileSelectedEvent>([this](const StarTileSelectedEvent& star) { ChooseCategoryOfStar(star.Category); });
    On<CategorySelectedEvent>(
        [this](const CategorySelectedEvent& chosen) { Ask(_parts.Questions->ShowQuestion(chosen.Category, chosen.IsForStar)); });
    On<TopicSelectedEvent>([this](const TopicSelectedEvent& chosen) { Ask(_parts.Questions->ShowTopicQuestion(chosen.Topic, chosen.IsForStar)); });
}

void GameReactions::Ask(const Observable<QuestionAnsweredEvent>& question) {
    Run(question.Take(1).Do([this](const QuestionAnsweredEvent& answer) {
        if (!answer.Answer && _parts.Config->IsHexChainedRetriesEnabled()) return _parts.EventBus->Publish(QuestionFailedEvent());
        _parts.EventBus->Publish(answer);
    }));
}

void GameReactions::ChooseCategoryOfStar(Category ofTile) {
    const auto ask = [this](Category category) { _parts.EventBus->Publish(CategorySelectedEvent{category, true}); };
    if (!_parts.Config->IsSelectCategoryOnStarTileEnabled()) return ask(ofTile);
    Maybe<Category>& chosen = _parts.Level->StarCategory;
    if (chosen && _parts.Config->IsCacheSelectedCategoryByStarEnabled()) return ask(*chosen);
    Run(_parts.Navigator->NavigateToSelectCategoryPopup().Take(1).Do([ask, &chosen](Category category) {
        chosen = category;
        ask(category);
    }));
}

void GameReactions::MoveAndComplete() {
    On<QuestionAnsweredEvent>([this](const QuestionAnsweredEvent& answer) {
        if (answer.Answer) _parts.Movement->UpdateCharacterCoordinates();
        else if (_parts.Config->IsNewPlayerMovementEnabled()) _parts.Movement->UpdateCharacterCoordinatesAdjacentlyToObjective();
    });
    On<TileSelectedEvent>([this] {
        const Coordinates at = _parts.Level->Character.LoadSelected();
        if (_parts.Level->Grid.LoadTile(at).Is(TileKind::End)) _parts.Metrics->TrackLevelEndReached();
        _parts.Movement->UpdateCharacterCoordinates();
    });
    On<QuestionAnsweredEvent>([this](const QuestionAnsweredEvent& answer) {
        if (answer.Answer) _parts.Tiles->CompleteTiles({_parts.Level->Character.LoadSelected()});
    });
    On<KeyTileSelectedEvent>([this] { _parts.Tiles->CompleteTiles({_parts.Level->Character.LoadSelected()}); });
    On<RewardTileSelectedEvent>([this](const RewardTileSelectedEvent& reward) { Run(_parts.Rewards->Do(reward)); });
    On<ExplodeTilesEvent>([this](const ExplodeTilesEvent& blast) { Run(_parts.ExplodeTiles->Do(blast)); });
    On<StarWonEvent>([this] {
        _parts.Level->Stars.Increase();
        _parts.Metrics->TrackStarWon();
        if (_parts.Level->Stars.Get() == 1) _parts.Tiles->CompleteEndTile();
    });
    On<BlockTilesEvent>([this](const BlockTilesEvent& lava) { _parts.Tiles->BlockTiles(lava.CoordinatesToBlock, true); });
    On<LockedPadlockClickedEvent>([this] { _parts.Navigator->NavigateToPadlockLockedTooltip().OrLog().Subscribe(_life); });
    On<NoEnoughStarEvent>([this] {
        _parts.Metrics->TrackLevelEndReached();
        Run(_parts.Navigator->NavigateToNotEnoughStarsPopup());
    });
}

void GameReactions::GiveHints() {
    On<SubLevelStartEvent>([this] { _parts.Hint->Do(); });
    On<QuestionAnsweredEvent>([this](const QuestionAnsweredEvent& answer) {
        if (answer.Answer) _parts.Hint->Do();
    });
    On<TileBlockedEvent>([this] { _parts.Hint->Do(); });
    On<StarUnblockedEvent>([this] { _parts.Hint->Do(); });
    On<RewardCollectedEvent>([this] { _parts.Hint->Do(); });
}

void GameReactions::EndGame() {
    On<SubLevelStartEvent>([this] {
        _parts.Level->LoseCause.Reset();
        // The program may have ended between the last step and its popup.
        _parts.End->CheckWinGame();
        _parts.End->CheckLoseGame(LoseCauseRepository::UserBlockedPath);
    });
    On<TileBlockedEvent>([this](const TileBlockedEvent& blocked) {
        _parts.End->CheckLoseGame(blocked.ByLava ? LoseCauseRepository::LavaBlockedPath : LoseCauseRepository::UserBlockedPath);
    });
    On<ResetRepositoriesEvent>([this] { _finished = false; });
    On<GameFinishedEvent>([this](const GameFinishedEvent& end) {
        if (std::exchange(_finished, true)) return;
        _parts.Touches->Disable();  // until the map has gone
        const auto popup =
            end.Result ? Timer(TimeSpan::FromSeconds(1)).SelectMany([this, end] { return _parts.Navigator->NavigateToWinPopUp(end.StarsCount); })
                       : _parts.Navigator->NavigateToLosePopUp();
        // Also when the popup fails: the result counts.
        Run(popup.OrLog().TakeLast().DefaultIfEmpty().Do([this, end] {
            _parts.EventBus->Publish(CloseGameEvent{end.Result, end.Result ? end.StarsCount : 0, end.FinishTargetStatus});
        }));
    });
    On<GameResignedEvent>([this] {
        if (!_parts.Touches->AdmitTouches()) return;  // it is over already, or the popup is open
        Run(_parts.Navigator->NavigateToResignPopUp().Take(1).Do([this](bool leaves) {
            if (!leaves || _finished) return;
            _finished = true;
            _parts.Touches->Disable();
            _parts.Level->LoseCause.Set(LoseCauseRepository::UserResigned);
            _parts.Metrics->TrackLevelResign();
            _parts.EventBus->Publish(CloseGameEvent());
        }));
    });
}

}  // namespace Vandrel::Hex
