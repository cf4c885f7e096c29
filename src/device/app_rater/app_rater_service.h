#pragma once

#include "device/app_rater.h"
#include "foundation/json_record.h"

namespace Vandrel {
class IGameSettingsService;
class ILocalPlayerPrefs;
class IUserPlayerPrefs;
}  // namespace Vandrel

namespace Vandrel::Device {

// When the question may come: some days after the game was installed, and after so many won levels or collected prizes of
// the leagues. Entries with other members are passed over.
struct RaterConditionDto {
    Maybe<int> SinceDay, FromTurn, MinRankingRewardsCollected;
    void Fields(JsonFields& f);
};

// Asks each player once for every day that the conditions name, and nobody on this device any more who has given an answer.
class AppRaterService final : public IAppRaterService {
public:
    struct Parts {
        std::shared_ptr<IGameSettingsService> settings;
        std::shared_ptr<IUserPlayerPrefs> player;
        std::shared_ptr<ILocalPlayerPrefs> device;
        std::function<Maybe<DateTime>()> installed;
        std::function<Observable<Unit>()> ask;  // done when all that follows has closed, too
    };
    explicit AppRaterService(Parts parts) : _parts(std::move(parts)) {}
    void IncrementSessionCount();  // the player has come as far as the home screen
    void RegisterWinLevelEvent() override;
    Observable<bool> ShowPreRater() override;

private:
    const std::vector<RaterConditionDto>& Conditions();
    bool MeetsCondition(const RaterConditionDto& condition) const;
    std::vector<int> AppliedDays() const;
    void MarkApplied(int day);
    void TakeOverOlderCache();

    Parts _parts;
    Maybe<std::vector<RaterConditionDto>> _conditions;
};

}  // namespace Vandrel::Device
