#include "another_chance/offer.h"
#include "backend/overrideable_game_settings.h"
#include "stand_ins/errors.h"
#include "stand_ins/purse.h"
#include "support/wheel_game.h"
#include "trivia/question_service.h"

namespace Vandrel::Modes::AnotherChance {
namespace {

using Panel = AnotherChanceInstanceEnum;
using Economy::Purse;
using Shell::Errors;

struct Screen : Handled, IAnotherChanceView {
    Subject<Panel> cancel, ads, pay, free;
    int price = 0, shown = 0;
    bool canPay = false, canWatch = false;
    Observable<Unit> Hide() override { return Observable<Unit>::Return({}); }
    void SetCoinLabel(int p) override { price = p; }
    void SetPayButton(bool has) override { canPay = has; }
    void SetSinglePayButton(bool has) override { canPay |= has; }
    void SetAvailableAdsButton(bool has) override { canWatch = has; }
    Observable<Unit> ShowIntro(const Trivia::IQuestionPtr&, int, int) override { return ++shown, Observable<Unit>::Return({}); }
    void SetImage(const Sprite&) override {}
    void HideImage() override {}
    void DisableButtons() override {}
    void EnableButtons() override {}
    void SetFreeRetryButton(bool) override {}
    Observable<Panel> OnCancel() override { return cancel; }
    Observable<Panel> OnAds() override { return ads; }
    Observable<Panel> OnPay() override { return pay; }
    Observable<Panel> OnSinglePay() override { return Observable<Panel>::Never(); }
    Observable<Panel> OnFreeRetry() override { return free; }
    void ShowRescueTitle() override {}
    void ShowStreakTitle() override {}
};

struct NoPictures : Trivia::IImageService {
    Observable<Sprite> answer = Observable<Sprite>::Throw(std::runtime_error("refused"));
    Observable<Sprite> LoadImage(const std::string&) override { return answer; }
};

struct AnotherChanceTests : testing::Test {
    Screen screen;
    std::shared_ptr<Purse> purse = std::make_shared<Purse>();
    std::shared_ptr<Errors> errors = std::make_shared<Errors>();
    std::shared_ptr<NoPictures> pictures = std::make_shared<NoPictures>();
    std::shared_ptr<Ads::Videos> videos = std::make_shared<Ads::Videos>();
    std::shared_ptr<InMemoryAnotherChance> counts = std::make_shared<InMemoryAnotherChance>();
    bool miniShop = false;
    int shopOpened = 0;
    std::vector<std::string> told, lost;
    std::vector<AnotherChanceResult> answers;
    Lifetime life;

    static Trivia::IQuestionPtr Ask(const char* id, bool picture = false) {
        return std::make_shared<Trivia::Question>(std::string(id), std::string("yes"), Trivia::TriviaClue{"?"},
                                                  Trivia::TriviaMetaData{"en", {"no"}, 0}, std::string(picture ? "image" : "normal"),
                                                  picture ? Maybe<std::string>("http://x/1.png") : Maybe<std::string>());
    }
    void Offer(bool picture = false) {
        OfferParts parts;
        parts.repository = counts;
        parts.ads = videos;
        parts.video = std::make_shared<HasAvailableVideoRewardForAnotherChance>(videos, counts, std::make_shared<OverrideableGameSettings>(nullptr));
        parts.resources = purse;
        parts.images = pictures;
        parts.errors = errors;
        parts.basePrice = [] { return 50; };
        parts.hasFreeRetry = [] { return false; };
        parts.isUsingMiniShop = [this] { return miniShop; };
        parts.openMiniShop = [this] { ++shopOpened; };
        parts.tell = [this](const OfferStep& step) { told.push_back(step.Type + " " + step.QuestionId); };
        parts.tellLostPicture = [this](const std::exception_ptr& error) { lost.push_back(TextOf(error)); };
        ShowAnotherChance([this] { return Ref<IAnotherChanceView>(Ref<Screen>(&screen)); }, parts)
            .Execute({Ask("next", picture), Ask("plain"), 1, 3}, false)
            .Subscribe(life, [this](const AnotherChanceResult& result) { answers.push_back(result); });
    }
};

TEST_F(AnotherChanceTests, CoinsAreTakenOnceHoweverOftenTheButtonIsTapped) {
    Offer();
    EXPECT_EQ(screen.price, 50);
    screen.pay.OnNext(Panel::First);
    screen.pay.OnNext(Panel::Second);
    screen.ads.OnNext(Panel::First);
    screen.cancel.OnNext(Panel::First);
    EXPECT_TRUE(answers.empty()) << "nothing is decided before the payment is";
    purse->answer.OnNext();
    screen.pay.OnNext(Panel::First);
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_TRUE(answers[0].WasAccepted);
    EXPECT_EQ(purse->charges, 1);
    EXPECT_EQ(purse->coins, 250);
    Offer();
    EXPECT_EQ(screen.price, 100);
}

TEST_F(AnotherChanceTests, ARefusedPaymentAndAVideoLeftEarlyKeepTheOfferOpen) {
    Offer();
    screen.pay.OnNext(Panel::First);
    purse->answer.OnError(std::runtime_error("refused"));
    EXPECT_EQ(errors->shown, 1);
    videos->answer = Observable<bool>::Return(false);
    screen.ads.OnNext(Panel::First);
    EXPECT_TRUE(answers.empty());
    videos->answer = Observable<bool>::Return(true);
    screen.ads.OnNext(Panel::First);
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(purse->coins, 300);
    Offer();
    EXPECT_FALSE(screen.canWatch) << "one video a level";
}

TEST_F(AnotherChanceTests, WithoutAnyWayOnNothingIsShown) {
    purse->coins = 0;
    videos->available = false;
    Offer();
    EXPECT_EQ(screen.shown, 0);
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_FALSE(answers[0].WasAccepted);
    miniShop = true;
    Offer();
    screen.pay.OnNext(Panel::First);
    EXPECT_EQ(shopOpened, 1);
    EXPECT_EQ(answers.size(), 1u);
}

TEST_F(AnotherChanceTests, AQuestionWhosePictureIsLostGivesWayToOneWithout) {
    Offer(true);
    screen.pay.OnNext(Panel::First);
    purse->answer.OnNext();
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(answers[0].NextQuestion->Id(), "plain");
    EXPECT_EQ(told, (std::vector<std::string>{"both next", "coins plain"}));
    pictures->answer = Observable<Sprite>::Empty();  // the transfer failed
    Offer(true);
    EXPECT_EQ(lost, (std::vector<std::string>{"refused", "picture not loaded"}));
}

}  // namespace
}  // namespace Vandrel::Modes::AnotherChance
