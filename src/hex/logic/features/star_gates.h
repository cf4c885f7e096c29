#pragma once

#include "backend/player_prefs.h"
#include "backend/web_client.h"
#include "board/gateways.h"
#include "board/stars.h"
#include "foundation/json_record.h"
#include "hex/gateways.h"
#include "hex/paywall.h"
#include "logic/game_config.h"

// Gates on the board that ask for stars, won in the levels before them.
namespace Vandrel::Hex {

struct PaywallDto {
    int atLevel = 0, requiredStars = 0, fromLevel = 0;
    void Fields(JsonFields& f) { f("atLevel", atLevel)("requiredStars", requiredStars)("fromLevel", fromLevel); }
};

struct Paywall {
    int CurrentStars = 0, RequiredStars = 0, AtLevel = 0, LastLevelCompleted = 0;
    bool ShouldBeUnlocked = false;  // it has come to be open since it was looked at last: that is to be seen
    bool IsCompleted() const { return LastLevelCompleted >= AtLevel || (CurrentStars >= RequiredStars && LastLevelCompleted >= AtLevel - 1); }
};

// As the server has them; without a connection those of the last time, and it is asked again at the next need.
class PaywallRepository {
public:
    PaywallRepository(std::shared_ptr<IWebClient> webClient, std::shared_ptr<ILocalPlayerPrefs> prefs)
        : _webClient(std::move(webClient)), _prefs(std::move(prefs)) {}
    Observable<std::vector<PaywallDto>> Get();

private:
    static constexpr const char* Key = "star_gates";
    std::shared_ptr<IWebClient> _webClient;
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
    Maybe<std::vector<PaywallDto>> _paywalls;
    Lifetime _life;
};

class PaywallService final : public Board::IFlowPaywallGateway {
public:
    PaywallService(std::shared_ptr<PaywallRepository> paywalls, std::shared_ptr<HexGameConfig> config, std::shared_ptr<Board::IPlayerGateway> player,
                   std::shared_ptr<Board::ILevelStarsService> stars, std::shared_ptr<IHexGameplayNavigator> navigator,
                   std::shared_ptr<ICoreGameplayEventBus> eventBus);

    Observable<Paywall> GetPaywallAt(int level);        // nothing: there is none
    Observable<Paywall> GetPaywallForLevel(int level);  // that the level counts for, while it is shut or its opening wasn't seen
    void UpdatePaywallLastState(int atLevel);           // its opening has been seen

    Observable<bool> CanMoveToTileLevel(int level) override;
    Observable<bool> ShouldUnlockNextPaywall() override;
    Observable<int> GetNextPaywallLevel() override;
    Observable<Unit> ShowPaywallFeedbackWith(bool isCompleted, int paywallLevel) override;
    Observable<bool> IsNextPaywallUnlocked() override;

private:
    Observable<std::vector<Paywall>> Where(std::function<bool(const PaywallDto&)> fits);
    Paywall Make(const PaywallDto& from, const std::vector<Board::StarsByLevel>& stars);
    Observable<Unit> TellWhatIsMissing(int paywallLevel, int level);

    std::shared_ptr<PaywallRepository> _paywalls;
    std::shared_ptr<HexGameConfig> _config;
    std::shared_ptr<Board::IPlayerGateway> _player;
    std::shared_ptr<Board::ILevelStarsService> _stars;
    std::shared_ptr<IHexGameplayNavigator> _navigator;
    std::map<int, bool> _wasOpen;  // by level, as it was seen last
    Lifetime _life;
};

}  // namespace Vandrel::Hex
