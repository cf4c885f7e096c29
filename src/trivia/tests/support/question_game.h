#pragma once

#include <gtest/gtest.h>

#include "backend/overrideable_game_settings.h"
#include "board/config.h"
#include "board/levels.h"
#include "board/player.h"
#include "board/tile.h"
#include "board/tracker.h"
#include "economy/power_up.h"
#include "engine/component.h"
#include "engine/program.h"
#include "foundation/event.h"
#include "foundation/event_parameters.h"
#include "modes/another_chance.h"
#include "screen/question_view.h"
#include "streams/subject.h"
#include "trivia/tile_questions.h"

namespace Vandrel::Trivia {

QuestionPtr MakeQuestion(const std::string& id, const std::string& picture = "");  // right: "Right"

struct Payments : Economy::IConsumePowerUp {
    Observable<bool> answer = Observable<bool>::Return(true);
    int asked = 0;
    void SetNext(std::shared_ptr<IConsumePowerUp>) override {}
    Observable<bool> Execute(Economy::PowerUpId, const std::string&, const std::string&) override { return ++asked, answer; }
};

struct Resources : QuestionUserResourcesGateway {
    int coins = 120, bombs = 3, magic = 0;
    Observable<std::int64_t> GetUserCoins() override { return Observable<std::int64_t>::Return(coins); }
    Observable<int> GetBombsAmount() override { return Observable<int>::Return(bombs); }
    Observable<int> GetMagicAnswersAmount() override { return Observable<int>::Return(magic); }
};

// Hands out what the test prepared, then plain questions.
struct PreparedQuestions : IQuestionServiceProxy {
    std::vector<QuestionPtr> next;
    int served = 0, servedPlain = 0;
    bool isOffline = false;  // and nobody waits
    std::vector<std::pair<std::string, bool>> answered;
    QuestionPtr Take();
    void MarkTopicAnswered(const std::string& id, const std::string&, bool correct) override { answered.emplace_back(id, correct); }
    void MarkAnswered(const QuestionPtr& question, QuestionCategory, QuestionDifficulty, bool correct) override {
        answered.emplace_back(question->Id(), correct);
    }
    void Prepare(const QuestionQuery&) override {}
    Observable<QuestionPtr> GetQuestionFor(const QuestionQuery&) override {
        return Observable<QuestionPtr>::Start([this] { return isOffline ? throw GaveUp() : Take(); });
    }
    Observable<QuestionPtr> GetNormalQuestionFor(const QuestionQuery&) override {
        return Observable<QuestionPtr>::Start([this] { return MakeQuestion("plain" + std::to_string(++servedPlain)); });
    }
    Observable<QuestionError> OnError() override { return Observable<QuestionError>::Never(); }
    void CleanQuestionRepositories() override {}
};

struct Pictures : IImageService {  // those of the address "missing" can't be had
    Observable<Sprite> LoadImage(const std::string& url) override;
};

struct AnotherChance : Modes::AnotherChance::IShowAnotherChance {
    int offered = 0;
    bool accepts = false, fails = false;
    Observable<Modes::AnotherChance::AnotherChanceResult> Execute(const Modes::AnotherChance::AnotherChanceQuestions& questions, bool) override {
        ++offered;
        if (fails) throw std::runtime_error("no offer");
        return Observable<Modes::AnotherChance::AnotherChanceResult>::Return({accepts ? questions.NextQuestion : nullptr, accepts});
    }
};

// The question screen and a level's flow as the program joins them, on a board of one tile.
struct QuestionGame {
    QuestionGame();
    ~QuestionGame();
    Program program;
    std::shared_ptr<OverrideableGameSettings> settings;
    std::shared_ptr<Payments> payments = std::make_shared<Payments>();
    std::shared_ptr<Resources> resources = std::make_shared<Resources>();
    std::shared_ptr<PreparedQuestions> supply = std::make_shared<PreparedQuestions>();
    std::shared_ptr<AnotherChance> anotherChance = std::make_shared<AnotherChance>();
    Ref<IQuestionView> view;
    std::function<Ref<IQlvQuestionView>()> makeTileView;  // in its place
    std::shared_ptr<IStartQuestionFlow> flow;
    std::vector<LevelResult> results;
    bool over = false;
    std::vector<std::string> events;  // keys that analytics heard
    EventParameters lastAnswer;       // what it heard of it
    Lifetime life;

    void Play(std::vector<QuestionQuery> queries, bool isLastTrivia = false);
    void Pass(double seconds) { program.Advance(TimeSpan::FromSeconds(seconds)); }
    bool Tap(const std::string& answer);  // false: it can't be tapped
    bool TapObject(const std::string& path);
    Ref<SceneObject> Part(const std::string& path) const;
    std::string Text(const std::string& path) const;
};

}  // namespace Vandrel::Trivia
