#include "audio/register.h"
#include "economy/amount_text.h"
#include "spare/coins_consumer.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "hud/coins_hud.h"
#include "stand_ins/silence.h"
#include "tests/support/player.h"
#include "texts/register.h"
#include "texts/translator.h"
#include "users/user_account.h"

namespace Vandrel::Economy {
namespace {

TEST(CoinsHudTests, CountsEachSumToItsEndAlsoWhenTheNextOneComesAtOnce) {
    Program program{Program::Options{.assets = HOUSE_ASSETS}};
    ServiceProvider::AudioContext.Provide([] { return std::make_shared<Audio::Silence>(); });
    RegisterTexts();
    RegisterAudio();
    Classes::Component<CoinsHudView>("CoinsHudView");
    const auto coins = Instantiate("HUD/Coins")->Get<CoinsHudView>();
    const auto shown = [&] { return coins->Object()->Find("Value")->Get<Text>()->Value(); };
    const auto wait = [&](double seconds) { program.Advance(TimeSpan::FromSeconds(seconds)); };
    int finished = 0;
    const std::int64_t many = 3'000'000'000;

    coins->AnimateTransaction(many, 100, TransactionType::DEPOSIT, [&] { ++finished; });
    EXPECT_EQ(shown(), "3,000,000,000");
    wait(0.4);
    coins->AnimateTransaction(many + 100, 100, TransactionType::DEPOSIT, [&] { ++finished; });
    EXPECT_EQ(finished, 1);
    wait(0.4);
    EXPECT_GT(shown(), "3,000,000,100");
    EXPECT_LT(shown(), "3,000,000,200") << "on its way";
    EXPECT_EQ(finished, 1);
    wait(0.6);
    EXPECT_EQ(shown(), "3,000,000,200");
    EXPECT_EQ(finished, 2);

    coins->Show(many);
    wait(0.3);
    EXPECT_GT(shown(), "3,000,000,000") << "on its way, too";
    coins->Show(500);
    wait(0.8);
    EXPECT_EQ(shown(), "500");
    coins->Object()->SetActive(false);
    coins->Object()->SetActive(true);
    coins->Show(700);
    EXPECT_EQ(shown(), "700") << "nobody saw the sum before";
}

TEST(Money, IsWrittenAsTheLanguageWritesIt) {
    Program program{Program::Options{.assets = HOUSE_ASSETS}};
    for (const auto& [language, written] : std::map<std::string, std::string>{{"en", "$1.09 $5 $1,499"},
                                                                              {"es", "1,09\u00A0US$ 5\u00A0US$ 1.499\u00A0US$"},
                                                                              {"de", "1,09\u00A0$ 5\u00A0$ 1.499\u00A0$"},
                                                                              {"pt", "US$\u00A01,09 US$\u00A05 US$\u00A01.499"}}) {
        Translation::TranslatorProvider::InitTranslator(language);
        EXPECT_EQ(MoneyText(109) + " " + MoneyText(500) + " " + MoneyText(149900), written);
    }
    Translation::TranslatorProvider::InitTranslator("en");
}

TEST_F(Player, ANewAccountsFirstCoinsAreReportedOnce) {
    const auto load = [this] {
        told.clear();
        Get(ActionsProvider::NotifyNewUserInitialWallet()->Execute());
        return told.size();
    };
    EXPECT_EQ(load(), 0u);
    RepositoryProvider::LoggedUserInfoRepository()->SetIsNew(true);
    EXPECT_EQ(load(), 5u);
    EXPECT_EQ(load(), 0u) << "the game was loaded again in the same run";
    LogIn("Ben");
    EXPECT_EQ(load(), 5u);
}

TEST_F(Player, WhatCostsCoinsBeginsOnceTheyArePaid) {
    CoinsConsumer consumer(ServiceProvider::WalletService());
    const auto start = [&](int price) {
        std::string happened;
        consumer.Invoke([&] { happened += "begins"; }, [&] { happened += "too dear"; }, price,
                        [&](const CoinsConsumer::Action& action) {
                            happened += "coins fly, ";
                            action();
                        });
        Settle();
        return happened + ", " + std::to_string(Ledger()["coins"]) + " left";
    };
    EXPECT_EQ(start(0), "begins, 300 left");
    EXPECT_EQ(start(120), "coins fly, begins, 180 left");
    EXPECT_EQ(start(181), "too dear, 180 left");
}

}  // namespace
}  // namespace Vandrel::Economy
