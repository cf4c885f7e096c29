#include "supply/proxy_question_service.h"

#include "texts/language_changed.h"

namespace Vandrel::Trivia {

ProxyQuestionService::ProxyQuestionService(std::shared_ptr<IQuestionService> xLevel, std::shared_ptr<ITopicQuestionService> topics,
                                           std::shared_ptr<IQuestionService> easy, std::function<void(bool)> showWaiting,
                                           std::shared_ptr<QlvQuestionService> windows, std::shared_ptr<IImageService> images)
    : _xLevel(std::move(xLevel)), _topics(std::move(topics)), _easy(std::move(easy)), _showWaiting(std::move(showWaiting)),
      _windows(std::move(windows)), _images(std::move(images)) {
    EventsProvider::On<Translation::LanguageChangedEvent>().Subscribe(_life, [this] { CleanQuestionRepositories(); });
}

std::shared_ptr<ProxyQuestionService> ProxyQuestionService::Over(const QuestionBackend& backend, std::shared_ptr<IImageService> images,
                                                                 std::shared_ptr<INotifyEvent> notifyEvent,
                                                                 std::shared_ptr<ITopicQuestionService> topics,
                                                                 std::function<void(bool)> showWaiting) {
    const auto gateway = std::make_shared<QuestionApi>(backend);
    const auto flipper = std::make_shared<QuestionTypeFlipper>();
    const auto service = [&] { return std::make_shared<QuestionService>(gateway, images, flipper, notifyEvent); };
    const auto windows = std::make_shared<QlvQuestionService>(backend, images, notifyEvent);
    return std::make_shared<ProxyQuestionService>(service(), std::move(topics), service(), std::move(showWaiting), windows, images);
}

void ProxyQuestionService::MarkTopicAnswered(const std::string& questionId, const std::string& topicId, bool answeredCorrect) {
    _topics->MarkAnswered(questionId, topicId, answeredCorrect);
}

void ProxyQuestionService::MarkAnswered(const QuestionPtr& question, QuestionCategory category, QuestionDifficulty difficulty, bool correct) {
    if (_windows && _windows->MarkAnswered(question, correct)) return;
    ServiceFor(difficulty).MarkAnswered(question, category, difficulty, correct);
}

void ProxyQuestionService::Prepare(const QuestionQuery& query) {
    if (query.Window) return _windows->Prepare(*query.Window);
    IQuestionService& service = ServiceFor(query.Difficulty);
    if (!query.IsTopic && !service.HasQuestionFor(query.Category)) service.LoadQuestionFor(query.Category, query.Difficulty);
}

void ProxyQuestionService::CleanQuestionRepositories() {
    _xLevel->CleanQuestionRepositories();
    _easy->CleanQuestionRepositories();
    _topics->CleanQuestionRepositories();
    if (_windows) _windows->ClearRepository();
}

Observable<QuestionPtr> ProxyQuestionService::Route(const QuestionQuery& query, bool normal) {
    if (query.IsTopic) return _topics->GetQuestionFor(query.Topic);
    const auto fromBoard = [this, query, normal] {
        IQuestionService& service = ServiceFor(query.Difficulty);
        return normal ? service.GetNormalQuestionFor(query.Category, query.Difficulty) : service.GetQuestionFor(query.Category, query.Difficulty);
    };
    if (!query.Window || normal) return fromBoard();
    return _windows->GetQuestion(query.Category, *query.Window).SwitchIfEmpty(Observable<QuestionPtr>::Defer(fromBoard));
}

// It was there when the question came, but may have made room for others since.
Observable<QuestionPtr> ProxyQuestionService::WithPicture(const QuestionPtr& question, const QuestionQuery& query) {
    if (!_images || !question->HasImage()) return Observable<QuestionPtr>::Return(question);
    return _images->LoadImage(question->ImageUrl().Value())
        .Timeout(TimeSpan::FromSeconds(2))
        .Select([question](const Sprite&) { return question; })
        .Catch(Observable<QuestionPtr>::Empty())
        .SwitchIfEmpty(Observable<QuestionPtr>::Defer([this, query] { return Route(query, true); }));
}

Observable<QuestionPtr> ProxyQuestionService::Fetch(const QuestionQuery& query, bool normal) {
    return Observable<QuestionPtr>::Create([this, query, normal](const Emitter<QuestionPtr>& requester) { Ask(query, normal, requester); })
        .BoundTo(_life);
}

// Whoever has an answer at once needn't see that there was a wait.
void ProxyQuestionService::CountAsking(int more) {
    const bool before = std::exchange(_asking, _asking + more) > 0, now = _asking > 0;
    if (before == now) return;
    if (!now) return _patience.Clear();
    Timer(TimeSpan::FromSeconds(0.3)).Subscribe(_patience, [this] {
        _showWaiting(true);
        _patience.Add([show = _showWaiting] { show(false); });
    });
}

void ProxyQuestionService::Ask(const QuestionQuery& query, bool normal, const Emitter<QuestionPtr>& requester) {
    Observable<QuestionPtr>::Defer([this, query, normal] { return Route(query, normal); })
        .SelectMany([this, query](const QuestionPtr& question) { return WithPicture(question, query); })
        .Where([](const QuestionPtr& question) { return !question->IsInvalid(); })
        .SwitchIfEmpty(Observable<QuestionPtr>::Throw(NoQuestionsException("No questions for " + query.ToString())))
        .Take(1)
        .DoOnSubscribe([this] { CountAsking(1); })
        .Finally([this] { CountAsking(-1); })
        .Subscribe(
            _life, [requester](const QuestionPtr& question) { requester.Answer(question); },
            [this, query, normal, requester](const std::exception_ptr& error) {
                const auto retry = [me = weak_from_this(), query, normal, requester] {
                    if (const auto proxy = me.lock(); proxy && !requester.Ended()) proxy->Ask(query, normal, requester);
                };
                const auto giveUp = [requester] {
                    if (!requester.Ended()) requester.OnError(std::make_exception_ptr(GaveUp()));
                };
                _errors.OnNext({error, retry, giveUp});
            });
}

}  // namespace Vandrel::Trivia
