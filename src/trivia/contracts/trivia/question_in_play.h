#pragma once

#include "economy/power_up.h"
#include "streams/lifetime.h"
#include "trivia/question.h"

namespace Vandrel::Trivia {

enum class Payment { Done, TooDear, Failed };

// A question while it is asked, whatever the screen looks like: its options, its time, and what the player pays for.
class QuestionInPlay {
public:
    void Ask(QuestionPtr question, std::vector<std::string> options);  // closed at first
    const QuestionPtr& Asked() const { return _question; }
    const std::vector<std::string>& Options() const { return _options; }
    int RightOption() const;
    bool IsRight(int option) const { return _question->CheckAnswer(_options.at(std::size_t(option))); }
    std::vector<int> TakenByBomb() const;  // two wrong ones, others each time

    // While it is open and nothing is being paid for, answers count and the time runs.
    void Open();
    void Close();
    bool IsOpen() const { return _isOpen && !_isPaying; }

    // What is left, in each frame in which it ran, down to nothing or less. One time may be for several questions.
    Observable<TimeSpan> RunTime(TimeSpan whole);
    void AddTime(TimeSpan more) { _timeLeft += more; }
    TimeSpan TimeLeft() const { return _timeLeft; }

    bool MayUse(Economy::PowerUpId powerUp) const { return IsOpen() && !HasUsed(powerUp); }
    bool HasUsed(Economy::PowerUpId powerUp) const { return _used.at(std::size_t(powerUp)); }
    // One item. The question waits, so that nobody pays for one that is over; but not for ever: a payment that is given
    // up takes nothing any more.
    Observable<Payment> Pay(Economy::PowerUpId powerUp, const Observable<bool>& payment);

private:
    void CountTime();  // up to now; before anything changes whether it runs

    QuestionPtr _question;
    std::vector<std::string> _options;
    bool _isOpen = false, _isPaying = false;
    std::array<bool, 2> _used{};
    TimeSpan _timeLeft, _countedUntil;
    Lifetime _life;
};

}  // namespace Vandrel::Trivia
