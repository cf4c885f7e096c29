#include "logic/features/star_gates.h"

#include "backend/settings.h"

namespace Vandrel::Hex {
namespace {

struct PaywallsDto {
    std::vector<PaywallDto> paywalls;
    void Fields(JsonFields& f) { f("paywalls", paywalls); }
};

template <class T>
Observable<T> FirstOrNothing(const std::vector<T>& all) {
    return all.empty() ? Observable<T>::Empty() : Observable<T>::Return(all.front());
}

}  // namespace

Observable<std::vector<PaywallDto>> PaywallRepository::Get() {
    using List = std::vector<PaywallDto>;
    return Observable<List>::Defer([this] {
               if (_paywalls) return Observable<List>::Return(*_paywalls);
               const auto fetched = Observable<List>::Defer([this] {
                   return _webClient->Get(QlvSettings::GetStringOrDefault("BackendUrl") + "/paywallConfig")
                       ->Timeout(3)
                       ->Send()
                       .Retry(2)
                       .SelectMany(ParseWith([](const HttpWebResponse& response) { return FromJson<PaywallsDto>(response.Body).paywalls; }))
                       .Do([this](const List& paywalls) {
                           _paywalls = paywalls;
                           _prefs->Set(Key, ToJson(PaywallsDto{paywalls}).ToText());
                       });
               });
               const auto last = Observable<List>::Start(
                   [this] { return _prefs->HasKey(Key) ? FromJson<PaywallsDto>(_prefs->GetString(Key, "")).paywalls : List(); });
               return fetched.OrLog().SwitchIfEmpty(last.OrLog().DefaultIfEmpty());
           })
        .BoundTo(_life);
}

PaywallService::PaywallService(std::shared_ptr<PaywallRepository> paywalls, std::shared_ptr<HexGameConfig> config,
                               std::shared_ptr<Board::IPlayerGateway> player, std::shared_ptr<Board::ILevelStarsService> stars,
                               std::shared_ptr<IHexGameplayNavigator> navigator, std::shared_ptr<ICoreGameplayEventBus> eventBus)
    : _paywalls(std::move(paywalls)), _config(std::move(config)), _player(std::move(player)), _stars(std::move(stars)),
      _navigator(std::move(navigator)) {
    eventBus->Receive<PaywallClickedEvent>()
        .ThrottleFirst(TimeSpan::FromSeconds(2))
        .SelectMany([this](const PaywallClickedEvent& clicked) {
            return GetPaywallAt(clicked.LevelNumber)
                .Where([](const Paywall& paywall) { return paywall.CurrentStars < paywall.RequiredStars; })
                .SelectMany([this](const Paywall& paywall) { return TellWhatIsMissing(paywall.AtLevel, _player->Get().HighestLevelCompleted); })
                .OrLog();
        })
        .Subscribe(_life);
}

Observable<std::vector<Paywall>> PaywallService::Where(std::function<bool(const PaywallDto&)> fits) {
    return Observable<std::vector<Paywall>>::Defer([this, fits] {
               if (!_config->IsPaywallEnabled()) return Observable<std::vector<Paywall>>::Return({});
               return _paywalls->Get().SelectMany([this, fits](const std::vector<PaywallDto>& all) {
                   return _stars->GetAllStarsInMemory().Take(1).Select([this, fits, all](const std::vector<Board::StarsByLevel>& stars) {
                       std::vector<Paywall> found;
                       for (const PaywallDto& one : all)
                           if (one.requiredStars > 0 && fits(one)) found.push_back(Make(one, stars));
                       return found;
                   });
               });
           })
        .BoundTo(_life);
}

Paywall PaywallService::Make(const PaywallDto& from, const std::vector<Board::StarsByLevel>& stars) {
    Paywall paywall{0, from.requiredStars, from.atLevel, _player->Get().HighestLevelCompleted};
    for (const Board::StarsByLevel& won : stars)
        if (won.LevelNumber >= from.fromLevel && won.LevelNumber <= from.atLevel) paywall.CurrentStars += won.StarsCollected;
    const bool wasOpen = _wasOpen.emplace(from.atLevel, paywall.IsCompleted()).first->second;
    paywall.ShouldBeUnlocked = paywall.IsCompleted() && !wasOpen;
    return paywall;
}

Observable<Paywall> PaywallService::GetPaywallAt(int level) {
    return Where([level](const PaywallDto& one) { return one.atLevel == level; }).SelectMany(FirstOrNothing<Paywall>);
}

Observable<Paywall> PaywallService::GetPaywallForLevel(int level) {
    return Where([level](const PaywallDto& one) { return one.fromLevel <= level && level <= one.atLevel; })
        .SelectMany([](std::vector<Paywall> found) {
            std::erase_if(found, [](const Paywall& paywall) { return paywall.IsCompleted() && !paywall.ShouldBeUnlocked; });
            return FirstOrNothing(found);
        });
}

void PaywallService::UpdatePaywallLastState(int atLevel) {
    GetPaywallAt(atLevel).OrLog().Subscribe(_life, [this](const Paywall& paywall) { _wasOpen[paywall.AtLevel] = paywall.IsCompleted(); });
}

Observable<bool> PaywallService::CanMoveToTileLevel(int level) {
    return GetPaywallAt(level).Select([](const Paywall& paywall) { return paywall.IsCompleted(); }).DefaultIfEmpty(true);
}

Observable<bool> PaywallService::ShouldUnlockNextPaywall() {
    return Observable<bool>::Defer([this] {
        const int level = _player->Get().Level;
        return GetPaywallForLevel(level).SelectMany([this, level](const Paywall& paywall) {
            if (paywall.ShouldBeUnlocked || paywall.AtLevel != level + 1) return Observable<bool>::Return(paywall.ShouldBeUnlocked);
            return TellWhatIsMissing(paywall.AtLevel, level).Select([] { return false; });
        });
    });
}

Observable<int> PaywallService::GetNextPaywallLevel() {
    return Observable<int>::Defer(
        [this] { return GetPaywallForLevel(_player->Get().Level).Select([](const Paywall& paywall) { return paywall.AtLevel; }); });
}

Observable<bool> PaywallService::IsNextPaywallUnlocked() {
    return Observable<bool>::Defer([this] {
        return GetPaywallForLevel(_player->Get().HighestLevelCompleted)
            .Select([](const Paywall& paywall) { return paywall.IsCompleted(); })
            .DefaultIfEmpty(true);
    });
}

Observable<Unit> PaywallService::ShowPaywallFeedbackWith(bool isCompleted, int paywallLevel) {
    return isCompleted ? _navigator->NavigateToPaywallCompletedFeedback() : TellWhatIsMissing(paywallLevel, _player->Get().Level);
}

Observable<Unit> PaywallService::TellWhatIsMissing(int paywallLevel, int level) {
    return _navigator->NavigateToPaywallFailedFeedback(paywallLevel > level + 1 ? "tooltip_paywall_missing_levels" : "tooltip_paywall_missing_stars");
}

}  // namespace Vandrel::Hex
