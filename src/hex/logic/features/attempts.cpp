#include "logic/features/attempts.h"

#include "hex/game_events.h"

namespace Vandrel::Hex {

HexAttemptsDaemon::HexAttemptsDaemon(MessageBroker eventBus, std::shared_ptr<TilesInteractabilityService> touches, std::shared_ptr<LevelInPlay> level,
                                     std::shared_ptr<HexAttempts> attempts, std::shared_ptr<IHexGameplayNavigator> navigator) {
    const auto decide = [=](DontBlockTileChoice choice) {
        if (choice == DontBlockTileChoice::Accepted) return eventBus.Publish(AttemptRechargedEvent());
        eventBus.Publish(GameFinishedEvent{false, level->Stars.Get(), {}});
    };
    eventBus.Receive<QuestionFailedEvent>().Subscribe(_life, [=, this] {
        attempts->Consume();
        if (attempts->GetAttemptsLeft() > 0) return;
        eventBus.Publish(NoMoreAttemptsEvent());
        // The last clover falls in sight of the player. An offer that can't be shown counts as refused.
        const auto offer = [=] { return navigator->NavigateToDontBlockTile("no_more_attempts", true).Take(1).OrLog(); };
        const auto levelIsOver = eventBus.Receive<ResetRepositoriesEvent>();
        touches
            ->During(Timer(TimeSpan::FromSeconds(1)).SelectMany(offer).DefaultIfEmpty(DontBlockTileChoice::Refused).TakeUntil(levelIsOver).Do(decide))
            .Subscribe(_life);
    });
}

}  // namespace Vandrel::Hex
