#pragma once

#include "board/levels.h"
#include "board/player.h"
#include "hex/gateways.h"
#include "streams/routine.h"
#include "trivia/board_questions.h"
#include "trivia/question_service.h"
#include "views/map/map_view.h"

namespace Vandrel::Hex {

// Asks questions on the game's question screen, which covers the map meanwhile.
class QuestionsOverTheMap final : public HexQuestionGateway {
public:
    QuestionsOverTheMap(std::shared_ptr<Trivia::IQuestionServiceProxy> questions, std::shared_ptr<Trivia::IBoardQuestions> screens,
                        std::shared_ptr<Board::ILevelService> levels, std::shared_ptr<Board::IPlayerGateway> player)
        : _questions(std::move(questions)), _screens(std::move(screens)), _levels(std::move(levels)), _player(std::move(player)) {}

    void SetMap(const Ref<UnityHexagonMapContent>& map);  // of the level that opens
    Observable<QuestionAnsweredEvent> ShowQuestion(Category category, bool isForStar) override;
    Observable<QuestionAnsweredEvent> ShowTopicQuestion(const std::string& topicId, bool isForStar) override;
    void InitializeQuestions() override;

private:
    Trivia::QuestionQuery QueryOf(Category category) const;
    Observable<QuestionAnsweredEvent> Ask(const Trivia::QuestionQuery& query, Category category);
    Routine Ask(Trivia::QuestionQuery query, Category category, Emitter<QuestionAnsweredEvent> answers);
    Observable<bool> AskOnce(const Trivia::QuestionQuery& query, bool withoutPicture);

    std::shared_ptr<Trivia::IQuestionServiceProxy> _questions;
    std::shared_ptr<Trivia::IBoardQuestions> _screens;
    std::shared_ptr<Board::ILevelService> _levels;
    std::shared_ptr<Board::IPlayerGateway> _player;
    Ref<Trivia::IQuestionView> _view;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
