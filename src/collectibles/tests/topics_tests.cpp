#include <gtest/gtest.h>

#include "audio/register.h"
#include "backend/overrideable_game_settings.h"
#include "backend/player_prefs.h"
#include "board/game_events.h"
#include "collectibles/register.h"
#include "engine/preferences.h"
#include "engine/scene.h"
#include "stand_ins/ads.h"
#include "stand_ins/errors.h"
#include "stand_ins/headless.h"
#include "stand_ins/purse.h"
#include "texts/register.h"
#include "texts/translator.h"
#include "topics/selection/topic_selection_presenter.h"
#include "topics/topic_pools.h"
#include "ui/register.h"

namespace Vandrel::Collectibles {
namespace {

using Topics = std::vector<TopicDefinition>;

Topics Some(int amount, const std::string& language = "en") {
    Topics topics;
    for (int i = 0; i < amount; ++i) topics.push_back({"topic_" + std::to_string(i) + "_" + language, "", "Topic " + std::to_string(i), language});
    return topics;
}

struct Prefs : IUserPlayerPrefs {
    std::string KeyFor(const std::string& key) const override { return key; }
};

struct TopicsTests : testing::Test {
    Program program{Headless()};
    std::shared_ptr<OverrideableGameSettings> settings = std::make_shared<OverrideableGameSettings>(nullptr);
    std::shared_ptr<ITopicPoolStrategy> pool;

    TopicsTests() {
        Preferences::Open("");
        pool = std::make_shared<LastSelectedTopicAsFavoritePoolStrategy>(PlayerPrefsFavoriteTopicRepository(std::make_shared<Prefs>()), settings);
    }
};

TEST_F(TopicsTests, NoCardComesTwiceInARowAndTheFavouriteIsNeverFree) {
    const std::vector<std::shared_ptr<ITopicPoolStrategy>> pools{std::make_shared<RandomTopicPoolStrategy>(), pool};
    for (const auto& one : pools) {
        one->SetTopics(Some(8));
        Topics before;
        std::set<std::string> seen;
        for (int i = 0; i < 40; ++i) {
            // The popup opens; then it deals anew, cards first.
            Maybe<TopicDefinition> favourite;
            if (i % 4 == 0) favourite = one->GetFavoriteTopic();
            const Topics free = one->GetRandomTopics(3);
            if (i % 4 != 0) favourite = one->GetFavoriteTopic();
            ASSERT_EQ(free.size(), 3u);
            for (const TopicDefinition& topic : free) {
                EXPECT_FALSE(topic == *favourite) << i;
                EXPECT_TRUE(std::find(before.begin(), before.end(), topic) == before.end()) << i;
                seen.insert(topic.Id);
            }
            before = free;
        }
        EXPECT_GE(seen.size(), 7u);
        one->SetTopics(Some(8, "es"));
        for (const TopicDefinition& topic : one->GetRandomTopics(3)) EXPECT_EQ(topic.Language, "es");
        one->SetTopics({});
        EXPECT_TRUE(one->GetRandomTopics(3).empty());
        EXPECT_FALSE(one->GetFavoriteTopic());
    }
}

TEST_F(TopicsTests, TheFavouriteIsWhatWasPlayedLastInAnyLanguage) {
    settings->OverrideFeature("default_favorite_topics_ids", "gone,topic_5");
    pool->SetTopics(Some(8));
    EXPECT_EQ(pool->GetFavoriteTopic()->Id, "topic_5_en");
    EventsProvider::NotifyEvent()->Execute(std::make_shared<TopicSelectedEvent>(Some(8)[2]));
    EXPECT_EQ(pool->GetFavoriteTopic()->Id, "topic_2_en");
    pool->SetTopics(Some(8, "de"));
    EXPECT_EQ(pool->GetFavoriteTopic()->Id, "topic_2_de");
}

struct TopicChoice : TopicsTests, ITopicsService {
    std::shared_ptr<Economy::Purse> purse = std::make_shared<Economy::Purse>();
    std::shared_ptr<Shell::Errors> errors = std::make_shared<Shell::Errors>();
    std::shared_ptr<Ads::Videos> videos = std::make_shared<Ads::Videos>();
    int uses = 0;
    int sentToTheShop = 0;
    Ref<TopicSelectionView> view;
    std::vector<std::string> answers;
    int failed = 0;
    Lifetime life;

    TopicChoice() {
        RegisterTexts();
        RegisterAudio();
        Ui::RegisterWidgets();
        RegisterCollectibles();
        Translation::TranslatorProvider::InitTranslator("en");
        pool->SetTopics(Some(9));
        const Ref<SceneObject> canvas = SceneObject::Create("Screen");
        canvas->StretchOverParent();
        canvas->Add<Canvas>();
        view = InstantiateAs<TopicSelectionView>("Topics/TopicSelection", canvas);
        view->Object()->SetActive(false);
        view->SetParts([this] {
            return TopicSelectionParts{.topics = std::shared_ptr<ITopicsService>(this, [](auto*) {}),
                                       .ads = videos,
                                       .resources = purse,
                                       .errors = errors,
                                       .settings = settings,
                                       .notifyEvent = EventsProvider::NotifyEvent(),
                                       .price = [this](const std::string&) { return 30 * (uses + 1); },
                                       .countUse = [this](const std::string&) { ++uses; },
                                       .notEnoughCoins = [this](const std::string&) { return ++sentToTheShop, Observable<Unit>::Return({}); },
                                       .look =
                                           [](const TopicDefinition& topic) {
                                               return TopicLook{topic.Name, {}};
                                           },
                                       .showWaiting = [](bool) {}};
        });
    }
    Observable<Unit> Initialize() override { return Observable<Unit>::Return({}); }
    Observable<std::shared_ptr<ITopicPoolStrategy>> GetTopicPool() override { return Observable<std::shared_ptr<ITopicPoolStrategy>>::Return(pool); }

    void Show() {
        view->Show().Subscribe(
            life, [this](const std::string& topic) { answers.push_back(topic); }, [this] { ++failed; });
        Pass(1);
    }
    void Pass(double seconds) { program.Advance(TimeSpan::FromSeconds(seconds)); }
    void Tap(const char* button) { view->Object()->Find(button)->Get<Button>()->Click(); }
    std::string Words(const char* text) { return view->Object()->Find(text)->Get<Text>()->Value(); }
};

TEST_F(TopicChoice, NewTopicsComeOnceTheCoinsArePaidAndCostMoreEachTime) {
    Show();
    const std::string first = Words("Cards/First/Card/Label");
    Tap("New/Coins");
    Tap("New/Coins");
    Tap("Cards/First/Card");
    purse->answer.OnError(std::runtime_error("refused"));
    Pass(1);
    EXPECT_EQ(errors->shown, 1);
    EXPECT_EQ(purse->charges, 1);
    EXPECT_EQ(Words("Cards/First/Card/Label"), first);
    EXPECT_EQ(Words("New/Coins/Content/Label"), "30");

    purse->answer = {};
    Tap("New/Coins");
    purse->answer.OnNext({});
    Pass(1);
    EXPECT_EQ(purse->coins, 270);
    EXPECT_NE(Words("Cards/First/Card/Label"), first);
    EXPECT_EQ(Words("New/Coins/Content/Label"), "60");
    purse->coins = 59;
    Tap("New/Coins");
    EXPECT_EQ(sentToTheShop, 1);
    EXPECT_EQ(purse->charges, 2);
    EXPECT_TRUE(answers.empty());
}

TEST_F(TopicChoice, OneTapChoosesAndTheNextLevelAsksAnew) {
    for (int level = 1; level <= 2; ++level) {
        Show();
        EXPECT_EQ(Words("Favourite/Say"), level == 1 ? "Our tip" : "Your favourite");
        const std::string name = Words("Cards/Second/Card/Label");
        Tap("Cards/Second/Card");
        Tap("Cards/Third/Card");
        Tap("New/Coins");
        ASSERT_EQ(int(answers.size()), level);
        EXPECT_EQ("Topic " + answers.back().substr(6, 1), name);
        Pass(1);
        EXPECT_FALSE(view->Object()->ActiveSelf());
    }
    EXPECT_EQ(purse->charges, 0);
    Show();
    EXPECT_EQ("Topic " + answers.back().substr(6, 1), Words("Favourite/Name"));
    videos->answer = Observable<bool>::Return(false);
    Tap("Favourite/Video");
    EXPECT_EQ(answers.size(), 2u) << "the video was left early";
    videos->answer = Observable<bool>::Return(true);
    Tap("New/Video");
    Pass(1);
    EXPECT_FALSE(view->Object()->Find("New/Video")->ActiveSelf());
    Tap("Favourite/Video");
    ASSERT_EQ(answers.size(), 3u);
    EXPECT_EQ(answers[2], answers[1]);
    Pass(1);

    Show();
    EXPECT_EQ(Words("Favourite/Coins/Content/Label"), "0") << "paid for, and there was no question";
    Tap("Favourite/Coins");
    Pass(1);
    EXPECT_EQ(answers.size(), 4u);
    EXPECT_EQ(purse->charges, 0);
    EventsProvider::NotifyEvent()->Execute(std::make_shared<Board::QuestionAnsweredEvent>(true, false, false, Trivia::QuestionQuery(answers[3])));
    Show();
    EXPECT_TRUE(view->Object()->Find("Favourite/Video")->ActiveSelf());
}

TEST_F(TopicChoice, WhereThereIsNoChoiceNothingIsSold) {
    std::size_t chosen = 0;
    for (const auto& [topics, sellsFavourite, sellsOthers] : {std::tuple{1, false, false}, {4, true, false}, {5, true, true}}) {
        pool->SetTopics(Some(topics));
        Show();
        EXPECT_EQ(view->Object()->Find("Favourite")->ActiveSelf(), sellsFavourite) << topics;
        EXPECT_EQ(view->Object()->Find("New")->ActiveSelf(), sellsOthers) << topics;
        Tap("Cards/First/Card");
        Pass(1);
        EXPECT_EQ(answers.size(), ++chosen);
    }
}

TEST_F(TopicChoice, WithoutTopicsNothingOpens) {
    pool->SetTopics({});
    Show();
    EXPECT_EQ(failed, 1);
    EXPECT_FALSE(view->Object()->ActiveSelf());
}

}  // namespace
}  // namespace Vandrel::Collectibles
