#include "views/questions.h"

#include "engine/application.h"
#include "logic/game/first_steps.h"

namespace Vandrel::Hex {

using Trivia::QuestionPtr;
using Trivia::QuestionQuery;

namespace {
constexpr int PictureAttempts = 3;  // then a question without one
const TimeSpan MapOpens = TimeSpan::FromSeconds(1);
}  // namespace

void QuestionsOverTheMap::SetMap(const Ref<UnityHexagonMapContent>& map) {
    const auto uncover = [map] { return Observable<Unit>::Start([map] { map->SetCovered(false); }); };
    _view = _screens->CreateView(map->QuestionsParent(), {.CenterCamera = uncover, .HideRoulette = [map] { map->SetCovered(true); }});
}

QuestionQuery QuestionsOverTheMap::QueryOf(Category category) const {
    const Trivia::QlvDifficultyConfig difficulty = _difficulty->OfCurrentLevel();
    QuestionQuery query(Trivia::ToQuestionCategory(ToCategoryString(category)), difficulty.Difficulty);
    if (_config->IsNewQuestionServiceEnabled()) query.Window = difficulty;
    return query;
}

// Only when the map is there: reading their pictures would keep it waiting, and the cat has to drop in first.
void QuestionsOverTheMap::InitializeQuestions() {
    std::vector<QuestionQuery> queries;
    for (const Category category : GetAllCategories()) queries.push_back(QueryOf(category));
    Timer(MapOpens).Subscribe(_life, [questions = _questions, queries] {
        for (const QuestionQuery& query : queries) questions->Prepare(query);
    });
}

Trivia::QuestionTile QuestionsOverTheMap::TileInPlay(bool isForStar) const {
    return {_level->Character.LoadSelected().ToString(), isForStar, IsFirstQuestion(*_onboardings)};
}

Observable<QuestionAnsweredEvent> QuestionsOverTheMap::ShowQuestion(Category category, bool isForStar) {
    return Ask(QueryOf(category), category, TileInPlay(isForStar));
}
Observable<QuestionAnsweredEvent> QuestionsOverTheMap::ShowTopicQuestion(const std::string& topicId, bool isForStar) {
    const Category any = GetAllCategories()[std::size_t(Random::Below(int(GetAllCategories().size())))];
    return Ask(topicId.empty() ? QueryOf(any) : QuestionQuery(topicId), any, TileInPlay(isForStar));
}

Observable<QuestionAnsweredEvent> QuestionsOverTheMap::Ask(const QuestionQuery& query, Category category, const Trivia::QuestionTile& tile) {
    return Observable<QuestionAnsweredEvent>::Create([this, query, category, tile](const Emitter<QuestionAnsweredEvent>& answers) {
               RunRoutine([this, query, category, tile, answers] { return Ask(query, category, tile, answers); })
                   .Subscribe(
                       answers, {}, [answers](const std::exception_ptr& error) { answers.OnError(error); }, [answers] { answers.OnCompleted(); });
           })
        .BoundTo(_life);
}

Routine QuestionsOverTheMap::Ask(QuestionQuery query, Category category, Trivia::QuestionTile tile, Emitter<QuestionAnsweredEvent> answers) {
    Maybe<bool> answer;
    for (int picturesMissed = 0; !answer; ++picturesMissed) {
        try {
            answer = co_await AskOnce(query, tile, picturesMissed >= PictureAttempts);
            if (!answer) co_return;  // it went with its map, and is asked anew
        } catch (const Trivia::ImageDownloadException&) {
            if (picturesMissed >= PictureAttempts) throw;
        }
    }
    co_await _view->HideScreen();
    answers.OnNext({*answer, category});
}

Observable<bool> QuestionsOverTheMap::AskOnce(const QuestionQuery& query, const Trivia::QuestionTile& tile, bool withoutPicture) {
    const Observable<QuestionPtr> question = withoutPicture ? _questions->GetNormalQuestionFor(query) : _questions->GetQuestionFor(query);
    return question.SelectMany([view = _view, query, tile](const QuestionPtr& next) {
        return view->ShowFor(tile, next, query).ContinueWith([view] { return view->OnAnswer(); });
    });
}

}  // namespace Vandrel::Hex
