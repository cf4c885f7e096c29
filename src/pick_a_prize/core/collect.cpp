#include "core/collect.h"

#include "core/events.h"
#include "core/gateway.h"

namespace Vandrel::PickAPrize {

void PickAPrizeCollectRewardsCollaborator::CollectRewards() {
    const int retries = _retries->Get();  // forgotten with the game
    _gateway->RetrieveGame().Subscribe(_life, [this, retries](const Maybe<Game>& game) {
        if (!game) return Publish(GameFailed{std::make_exception_ptr(std::runtime_error("there is no game to collect"))});
        _gateway->CollectRewards().Subscribe(_life, [game = *game, retries](const std::vector<Resource>& rewards) {
            Publish(RewardsPopUpViewToggleRequested{true});  // first: the popup that opens hears the rest
            Publish(CollectedRewards{rewards, int(game.StageTypes.size()), retries, game.CurrentStage.Id, game.CurrentStage.StageType});
        });
    });
}

}  // namespace Vandrel::PickAPrize
