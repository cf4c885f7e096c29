#include "trivia/question_in_play.h"

#include "engine/log.h"
#include "foundation/collections.h"
#include "streams/scheduler.h"

namespace Vandrel::Trivia {

namespace {
constexpr std::size_t MostOptions = 4;  // that a screen shows
constexpr std::size_t TakenByOneBomb = 2;
constexpr TimeSpan PatienceWithPayment = TimeSpan::FromSeconds(5);
}  // namespace

void QuestionInPlay::Ask(QuestionPtr question, std::vector<std::string> options) {
    Close();
    _question = std::move(question);
    _options = std::move(options);
    for (int i = int(_options.size()) - 1; _options.size() > MostOptions && i >= 0; --i)
        if (!IsRight(i)) _options.erase(_options.begin() + i);
    _used = {};
}

int QuestionInPlay::RightOption() const {
    return IndexOf(_options, [this](const std::string& option) { return _question->CheckAnswer(option); });
}

std::vector<int> QuestionInPlay::TakenByBomb() const {
    std::vector<int> wrong;
    for (int i = 0; i < int(_options.size()); ++i)
        if (i != RightOption()) wrong.push_back(i);
    Shuffle(wrong);
    wrong.resize(std::min(wrong.size(), TakenByOneBomb));
    return wrong;
}

void QuestionInPlay::Open() {
    CountTime();
    _isOpen = true;
}

void QuestionInPlay::Close() {
    CountTime();
    _isOpen = _isPaying = false;
}

void QuestionInPlay::CountTime() {
    const TimeSpan before = std::exchange(_countedUntil, Clock::Now());
    if (IsOpen()) _timeLeft -= _countedUntil - before;
}

Observable<TimeSpan> QuestionInPlay::RunTime(TimeSpan whole) {
    return Observable<TimeSpan>::Defer([this, whole] {
               _timeLeft = whole;
               _countedUntil = Clock::Now();
               return EveryUpdate().Do([this] { CountTime(); }).Where([this] { return IsOpen(); }).Select([this] { return _timeLeft; });
           })
        .BoundTo(_life);
}

Observable<Payment> QuestionInPlay::Pay(Economy::PowerUpId powerUp, const Observable<bool>& payment) {
    return Observable<Payment>::Defer([this, powerUp, payment] {
               CountTime();
               _isPaying = true;
               return payment.Take(1)
                   .DefaultIfEmpty(false)
                   .Timeout(PatienceWithPayment)
                   .Select([](bool paid) { return paid ? Payment::Done : Payment::TooDear; })
                   .Catch([](const std::exception& error) {
                       Log(Severity::Warning, std::string("power-up not paid: ") + error.what());
                       return Observable<Payment>::Return(Payment::Failed);
                   })
                   .Do([this, powerUp](Payment outcome) {
                       CountTime();
                       _isPaying = false;
                       _used.at(std::size_t(powerUp)) = outcome == Payment::Done;
                   });
           })
        .BoundTo(_life);
}

}  // namespace Vandrel::Trivia
