#pragma once

#include "hex/gateways.h"
#include "logic/features/difficulty.h"
#include "streams/routine.h"
#include "trivia/question_service.h"
#include "trivia/tile_questions.h"
#include "ui/onboarding.h"
#include "views/map/map_view.h"

namespace Vandrel::Hex {

// Asks questions on a screen that covers the map meanwhile.
class QuestionsOverTheMap final : public HexQuestionGateway {
public:
    QuestionsOverTheMap(std::shared_ptr<Trivia::IQuestionServiceProxy> questions, std::shared_ptr<Trivia::ITileQuestions> screens,
                        std::shared_ptr<LevelDifficulty> difficulty, std::shared_ptr<HexGameConfig> config, std::shared_ptr<LevelInPlay> level,
                        std::shared_ptr<Ui::IOnboardings> onboardings)
        : _questions(std::move(questions)), _screens(std::move(screens)), _difficulty(std::move(difficulty)), _config(std::move(config)),
          _level(std::move(level)), _onboardings(std::move(onboardings)) {}

    void SetMap(const Ref<UnityHexagonMapContent>& map);  // of the level that opens
    Observable<QuestionAnsweredEvent> ShowQuestion(Category category, bool isForStar) override;
    Observable<QuestionAnsweredEvent> ShowTopicQuestion(const std::string& topicId, bool isForStar) override;
    void InitializeQuestions() override;

private:
    Trivia::QuestionQuery QueryOf(Category category) const;
    Trivia::QuestionTile TileInPlay(bool isForStar) const;
    Observable<QuestionAnsweredEvent> Ask(const Trivia::QuestionQuery& query, Category category, const Trivia::QuestionTile& tile);
    Routine Ask(Trivia::QuestionQuery query, Category category, Trivia::QuestionTile tile, Emitter<QuestionAnsweredEvent> answers);
    Observable<bool> AskOnce(const Trivia::QuestionQuery& query, const Trivia::QuestionTile& tile, bool withoutPicture);

    std::shared_ptr<Trivia::IQuestionServiceProxy> _questions;
    std::shared_ptr<Trivia::ITileQuestions> _screens;
    std::shared_ptr<LevelDifficulty> _difficulty;
    std::shared_ptr<HexGameConfig> _config;
    std::shared_ptr<LevelInPlay> _level;
    std::shared_ptr<Ui::IOnboardings> _onboardings;
    Ref<Trivia::IQlvQuestionView> _view;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
