#pragma once

#include "backend/player_prefs.h"
#include "backend/web_client.h"
#include "board/levels.h"
#include "board/stars.h"
#include "foundation/json_record.h"
#include "hex/gateways.h"
#include "logic/game/metrics.h"
#include "streams/broker.h"

namespace Vandrel::Hex {

struct PaywallDto {
    int atLevel = 0, requiredStars = 0, fromLevel = 0;
    void Fields(JsonFields& f) { f("atLevel", atLevel)("requiredStars", requiredStars)("fromLevel", fromLevel); }
};

// As the server has them, asked once; where it can't say, those of the last time.
class PaywallRepository {
public:
    PaywallRepository(std::shared_ptr<IWebClient> webClient, std::shared_ptr<ILocalPlayerPrefs> prefs)
        : _webClient(std::move(webClient)), _prefs(std::move(prefs)) {}
    Observable<std::vector<PaywallDto>> Get();

private:
    using List = std::vector<PaywallDto>;
    Observable<List> Fetch();

    static constexpr const char* Key = "star_gates";
    std::shared_ptr<IWebClient> _webClient;
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
    Maybe<List> _paywalls;
    Maybe<ReplaySubject<List>> _fetching;  // one request serves all who ask meanwhile
    Lifetime _life;
};

class PaywallService final : public IPaywallService {
public:
    PaywallService(std::shared_ptr<PaywallRepository> paywalls, std::shared_ptr<HexGameConfig> config, std::shared_ptr<Board::IPlayerGateway> player,
                   std::shared_ptr<Board::IMapService> maps, std::shared_ptr<Board::ILevelStarsService> stars,
                   std::shared_ptr<IHexGameplayNavigator> navigator, MessageBroker eventBus, std::shared_ptr<HexMetrics> metrics);
    void UpdatePaywallLastState(int atLevel);  // its opening has been seen

    Observable<Paywall> GetPaywallAt(int level) override;
    Observable<Paywall> GetPaywallForLevel(int level) override;
    Observable<bool> CanMoveToTile(int level) override;
    Observable<bool> VerifyPaywallOnPlayerNextMovement() override;
    Observable<Unit> ShowPaywallFeedbackWith(bool isCompleted, int atLevel) override;

private:
    Observable<std::vector<Paywall>> Where(std::function<bool(const PaywallDto&)> fits);
    bool CanBeOpened(const PaywallDto& gate, const std::vector<Board::StarsByLevel>& stars);
    Paywall Make(const PaywallDto& from, const std::vector<Board::StarsByLevel>& stars);

    std::shared_ptr<PaywallRepository> _paywalls;
    std::shared_ptr<HexGameConfig> _config;
    std::shared_ptr<Board::IPlayerGateway> _player;
    std::shared_ptr<Board::IMapService> _maps;
    std::shared_ptr<Board::ILevelStarsService> _stars;
    std::shared_ptr<IHexGameplayNavigator> _navigator;
    std::shared_ptr<HexMetrics> _metrics;
    std::map<int, bool> _wasOpen;  // by level, as this player saw it last
    Lifetime _life;
};

}  // namespace Vandrel::Hex
