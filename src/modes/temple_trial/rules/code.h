#pragma once

#include "temple_trial/trial.h"

namespace Vandrel::Trivia {
class IRandomService;
}

namespace Vandrel::Modes::TempleTrial {

// What the player learns of a gem.
enum class GemResult {
    CorrectPosition,
    IncorrectPosition,  // the code has its colour in another place that this row hasn't found
    Wrong,              // no more of that colour
    Unknown             // its question was missed
};

// A place that isn't found marks all gems of its colour: one place can mark two gems.
std::vector<GemResult> ActionGetCodeResult(const Row& code, const std::vector<AnswerResult>& answers);

// The code of the game that is played. It is never stored.
class CodeService {
public:
    explicit CodeService(std::shared_ptr<Trivia::IRandomService> random) : _random(std::move(random)) {}
    void GenerateCodeWith(int length);
    const Row& GetCode() const { return _code; }
    bool IsCorrectCode(const Row& inputCode) const { return inputCode == _code; }

private:
    std::shared_ptr<Trivia::IRandomService> _random;
    Row _code;
};

}  // namespace Vandrel::Modes::TempleTrial
