#include "tests/support/question_game.h"

#include <fstream>
#include <iterator>

#include "audio/audio_context.h"
#include "audio/register.h"
#include "backend/overrideable_game_settings.h"
#include "engine/graphics.h"
#include "engine/preferences.h"
#include "engine/scene.h"
#include "engine/tour.h"
#include "foundation/analytic_event.h"
#include "level/board_questions.h"
#include "package/tile_questions.h"
#include "register_parts.h"
#include "stand_ins/headless.h"
#include "stand_ins/traveller.h"
#include "supply/topic_question_service.h"
#include "texts/register.h"
#include "texts/translator.h"

namespace Vandrel::Trivia {
namespace {

struct Config : Board::IGameConfig {
    explicit Config(std::shared_ptr<IGameSettingsService> settings) : settings(std::move(settings)) {}
    std::shared_ptr<IGameSettingsService> settings;
    int GetQuestionTimeInSeconds() override { return settings->GetInt("cart_question_time_in_seconds", 20); }
    int GetPowerUpPrice(Economy::PowerUpId) override { return 80; }
    int GetRateQuestionTimeInSeconds() override { return 5; }
    float GetCenterCameraToPlayerDurationInSeconds() override { return 1; }
    float GetCenterCameraToExitDurationInSeconds() override { return 1; }
    int GetAnotherChanceBasePrice() override { return 50; }
    bool UseRandomBoards() override { return false; }
    bool IsUsingMiniShop() override { return true; }
    int GetBoardChestRewardAmount() override { return 0; }
    bool IsTopicsEnabled() override { return false; }
    int GetTopicButtonBasePriceFor(const std::string&) override { return 0; }
    int GetHexTopicButtonBasePriceFor(const std::string&) override { return 0; }
    int GetFreeRetriesUntilLevel() override { return 0; }
    std::string GetBoardDifficultyConfigs() override { return ""; }
    bool IsAutoAdvanceEnabled() override { return false; }
    bool IsSkipRateQuestionEnabled() override { return settings->GetBool("skip_rate_question_enabled", false); }
};

struct Tracker : Board::IGameplayTracker {
    int correct = 0;
    void AddCorrectAnswer() override { ++correct; }
    int GetCorrectAnswers() override { return correct; }
    int GetEnterHoles() override { return 0; }
    int GetEnterTeleports() override { return 0; }
    void SetTurnStartingPosition(int) override {}
    int GetCoinsWon() override { return 0; }
    void IncrementCoinsWon(int) override {}
    void SetIsPlayingByCharacter(bool) override {}
    void SetFtueTurn(bool) override {}
    bool GetFtueTurn() override { return false; }
    bool IsTutorial() override { return false; }
    void SetTutorial(bool) override {}
    std::string GetBoardId() override { return "board-1"; }
    void SetBoardId(const std::string&) override {}
    std::string GetGameMode() override { return ""; }
    int GetTrinkets() override { return 0; }
    int GetBoardLevelsAmount() override { return 1; }
    void SetBoardLevelsAmount(int) override {}
    void AddTimesUsedTopicButton(const std::string&) override {}
    float GetTimesUsedTopicButton(const std::string&) override { return 0; }
    void ForgetUsedTopicButtons() override {}
    int GetBoardNumber() override { return 1; }
    void SetBoardNumber(int) override {}
};

struct Tile : Handled, Board::ITile {
    Ref<ITile> Me() { return Ref<ITile>(this, PulseMark()); }
    Observable<Unit> ShowLevelAsAvailable() override { return Observable<Unit>::Return({}); }
    Observable<Ref<ITile>> ShowLevelAsActive() override { return Observable<Ref<ITile>>::Return(Me()); }
    void ResetAnimation() override {}
    Observable<bool> ShowIntro() override { return Observable<bool>::Return(true); }
    Observable<LevelResult> Play() override { return Observable<LevelResult>::Never(); }
    Vec2 GetPivotPosition() override { return {}; }
    Ref<SceneObject> GetPivotTransform() override { return {}; }
    bool IsMovementBlocker() override { return false; }
    Observable<Ref<ITile>> Move(int, int) override { return Observable<Ref<ITile>>::Return(Me()); }
    Board::TileType GetTileType() override { return Board::TileType::Question; }
    void UpdateTileNumber() override {}
    Board::LevelType GetLevelType() override { return Board::LevelType::Streak; }
    Observable<bool> ShowGoalPopup(bool) override { return Observable<bool>::Return(true); }
    Observable<Unit> ShowLevelAsCompleteForFirstTime() override { return Observable<Unit>::Return({}); }
    int GetLevelNumber() override { return 1; }
    int GetNumberOfQuestions() override { return 1; }
    Observable<Unit> ShowRewardCompleted() override { return Observable<Unit>::Return({}); }
};

struct OneTile : Board::ITileRepository {
    Tile tile;
    Ref<Board::ITile> GetTile(int) override { return tile.Me(); }
    std::vector<Ref<Board::ITile>> GetAll() override { return {tile.Me()}; }
    std::vector<Ref<Board::ITile>> GetAllOfType(Board::TileType) override { return {}; }
    void Clear() override {}
    void Add(Ref<Board::ITile>) override {}
    int GetPositionFromLevel(int) override { return 1; }
};

struct Levels : Board::ILevelService {
    explicit Levels(std::shared_ptr<IGameSettingsService> settings) : settings(std::move(settings)) {}
    std::shared_ptr<IGameSettingsService> settings;
    Board::LevelType GetLevelTypeForLevel(int) override { return Board::LevelType::Streak; }
    int GetQuestionsQuantityForLevel(int) override { return 1; }
    QuestionCategory GetCategoryForLevel(int) override { return QuestionCategory::Art; }
    bool IsLastLevel(int) override { return false; }
    Board::ChestReward GetRewardForLevel(int) override { return {}; }
    QuestionDifficulty GetDifficultyForLevel(int) override { return QuestionDifficulty::XLevel; }
    int GetRetriesForLevel(int) override { return settings->GetInt("retries", 0); }
    int GetRescueLevelTime(int) override { return 0; }
    bool LevelNumberHasReward(int) override { return false; }
    std::vector<Board::Level> GetLevelsWithReward() override { return {}; }
};

struct Attempts : Board::IInMemoryObtainedAttempts {
    void Add(int) override {}
    int Get() override { return 0; }
    void Clear() override {}
};

}  // namespace

QuestionPtr MakeQuestion(const std::string& id, const std::string& picture) {
    return std::make_shared<const Question>(
        id, std::string("Right"), TriviaClue{"Question " + id}, TriviaMetaData{"en", {"Wrong 1", "Wrong 2", "Wrong 3"}, 0.5f},
        std::string(picture.empty() ? "normal" : "image"), picture.empty() ? Maybe<std::string>() : Maybe<std::string>(picture));
}

QuestionPtr PreparedQuestions::Take() {
    ++served;
    if (next.empty()) return MakeQuestion("q" + std::to_string(served));
    const QuestionPtr question = next.front();
    next.erase(next.begin());
    return question;
}

Observable<Sprite> Pictures::LoadImage(const std::string& url) {
    std::ifstream file(Program::Started().baked + "/questions/" + url, std::ios::binary);
    if (!file) return Observable<Sprite>::Empty();
    return Vandrel::Pictures::Decode(std::string{std::istreambuf_iterator<char>(file), {}});
}

QuestionGame::QuestionGame() : program(Headless()), settings(std::make_shared<OverrideableGameSettings>(nullptr)) {
    Preferences::Open("");
    RegisterTexts();
    RegisterAudio();
    RegisterQuestionScreen();
    Translation::TranslatorProvider::InitTranslator("en");
    settings->OverrideFeature("skip_rate_question_enabled", "true");

    const std::shared_ptr<Audio::IAudioContext> audio = std::make_shared<Audio::AudioContext>();
    ServiceProvider::AudioContext.Provide([audio] { return audio; });
    const auto screen = [this, audio] {
        return QuestionScreenParts{payments,
                                   std::make_shared<Config>(settings),
                                   EventsProvider::NotifyEvent(),
                                   std::make_shared<Pictures>(),
                                   std::make_shared<Tracker>(),
                                   std::make_shared<ShuffleQuestionAnswers>(),
                                   audio,
                                   supply,
                                   std::make_shared<Board::Traveller>(Board::Player{1, 1, 1, 0}),
                                   std::make_shared<OneTile>(),
                                   settings,
                                   resources,
                                   std::make_shared<LocalTopicsConfigurationStrategy>()};
    };
    const auto level = [this] {
        return LevelQuestionParts{supply, settings, std::make_shared<Board::Traveller>(Board::Player{1, 1, 1, 0}), std::make_shared<Levels>(settings),
                                  std::make_shared<Attempts>()};
    };
    BoardQuestions board(screen, level);
    const Ref<SceneObject> canvas = SceneObject::Create("Screen");
    canvas->StretchOverParent();
    canvas->Add<Canvas>();
    view = board.CreateView(canvas, {});
    makeTileView = [this, screen, canvas] {
        view.As<QuestionView>()->Object()->Destroy();
        const Ref<IQlvQuestionView> made = TileQuestions(screen).CreateView(canvas, {});
        view = made.As<IQuestionView>();
        return made;
    };
    flow = board.CreateFlow([this] { return view; }, anotherChance);
    EventsProvider::On<AnalyticEvent>().Subscribe(life, [this](const std::shared_ptr<const AnalyticEvent>& event) {
        events.push_back(event->EventKey());
        if (events.back() == "gpy_answer_sent") lastAnswer = event->Parameters;
    });
}
QuestionGame::~QuestionGame() = default;

void QuestionGame::Play(std::vector<QuestionQuery> queries, bool isLastTrivia) {
    results.clear();
    over = false;
    flow->Execute(queries, isLastTrivia)
        .Subscribe(
            life, [this](const LevelResult& result) { results.push_back(result); }, {}, [this] { over = true; });
}

Ref<SceneObject> QuestionGame::Part(const std::string& path) const { return view.As<QuestionView>()->Object()->Find(path); }
std::string QuestionGame::Text(const std::string& path) const { return Part(path)->Get<Vandrel::Text>()->Value(); }
bool QuestionGame::TapObject(const std::string& path) {
    const bool tapped = Tour::Tap(Part(path));
    Pass(0.1);
    return tapped;
}

bool QuestionGame::Tap(const std::string& answer) {
    for (const char* option : {"A", "B", "C", "D"})
        if (Text(std::string("Answers/") + option + "/Face/Content/Label") == answer) return TapObject(std::string("Answers/") + option + "/Face");
    return false;
}

}  // namespace Vandrel::Trivia
