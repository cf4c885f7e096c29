#pragma once

#include "modes/another_chance.h"
#include "streams/subject.h"

namespace Vandrel {
class IGameSettingsService;
namespace Ads {
class IAdsProvider;
}
namespace Economy {
class IUserResources;
}
namespace Shell {
class IErrorPopupProvider;
}
namespace Trivia {
class IImageService;
}
}  // namespace Vandrel

namespace Vandrel::Modes::AnotherChance {

// Counts the offers within one play of a level: the next one costs twice as much, and a video is to be had once.
class InMemoryAnotherChance {
public:
    AnotherChanceState Get() const { return _state; }
    void Set(const AnotherChanceState& state) { _state = state; }
    void IncrementUsages() { ++_state.Usages; }
    void SetHasSeenVideoAndIncrementAttempt() { _state.HasSeenVideoReward = true, ++_state.Usages; }
    void IncrementShownTimes() { ++_state.ShownTimes; }

private:
    AnotherChanceState _state;
};

class ResetAnotherChance final : public IResetAnotherChance {
public:
    explicit ResetAnotherChance(std::shared_ptr<InMemoryAnotherChance> repository) : _repository(std::move(repository)) {}
    Observable<Unit> Execute() override;

private:
    std::shared_ptr<InMemoryAnotherChance> _repository;
};

class HasAvailableVideoRewardForAnotherChance {
public:
    HasAvailableVideoRewardForAnotherChance(std::shared_ptr<Ads::IAdsProvider> ads, std::shared_ptr<InMemoryAnotherChance> repository,
                                            std::shared_ptr<IGameSettingsService> settings)
        : _ads(std::move(ads)), _repository(std::move(repository)), _settings(std::move(settings)) {}
    bool Query() const;

private:
    std::shared_ptr<Ads::IAdsProvider> _ads;
    std::shared_ptr<InMemoryAnotherChance> _repository;
    std::shared_ptr<IGameSettingsService> _settings;
};

// What the offer tells the statistics.
struct OfferStep {
    enum { Shown, Accepted, AcceptedOnSecondPanel } Kind;
    int Price;
    std::string Type, QuestionId;
    int TimesShown;
};

struct OfferParts {
    std::shared_ptr<InMemoryAnotherChance> repository;
    std::shared_ptr<HasAvailableVideoRewardForAnotherChance> video;
    std::shared_ptr<Economy::IUserResources> resources;
    std::shared_ptr<Ads::IAdsProvider> ads;
    std::shared_ptr<Trivia::IImageService> images;
    std::shared_ptr<Shell::IErrorPopupProvider> errors;
    std::function<int()> basePrice;
    std::function<bool()> hasFreeRetry;  // early levels, where the configuration says so
    std::function<bool()> isUsingMiniShop;
    std::function<void()> openMiniShop;
    std::function<void(const OfferStep&)> tell;
    std::function<void(const std::exception_ptr&)> tellLostPicture;

    int Price() const;
};

// One offer, from its opening to its answer. The first choice locks the others until it is refused or done.
class AnotherChancePresenter {
public:
    AnotherChancePresenter(Ref<IAnotherChanceView> view, OfferParts parts, AnotherChanceQuestions questions, bool isRescue, int coins);
    ~AnotherChancePresenter();  // takes the view along if the level goes before the answer
    Observable<AnotherChanceResult> Answer() const { return _answer.AsObservable(); }

private:
    void ConfigureView(bool isRescue, int coins);
    Observable<Trivia::IQuestionPtr> TryAndLoadImage();
    void Pay(AnotherChanceInstanceEnum instance);
    void ShowVideoReward(AnotherChanceInstanceEnum instance);
    void FreeRetry();
    void Accept(AnotherChanceInstanceEnum instance, const char* type, int price);
    void Close(AnotherChanceResult result);
    void Unlock();
    std::string MetricType(int coins) const;

    Ref<IAnotherChanceView> _view;
    OfferParts _parts;
    AnotherChanceQuestions _questions;
    Trivia::IQuestionPtr _nextQuestion;
    int _price = 0;
    bool _hasFreeRetry = false, _hasAvailableAds = false;
    bool _busy = false, _closing = false;
    ReplaySubject<AnotherChanceResult> _answer;
    Lifetime _life;
};

class ShowAnotherChance final : public IShowAnotherChance {
public:
    ShowAnotherChance(std::function<Ref<IAnotherChanceView>()> view, OfferParts parts) : _view(std::move(view)), _parts(std::move(parts)) {}
    Observable<AnotherChanceResult> Execute(const AnotherChanceQuestions& questions, bool isRescue) override;

private:
    std::function<Ref<IAnotherChanceView>()> _view;
    OfferParts _parts;
};

}  // namespace Vandrel::Modes::AnotherChance
