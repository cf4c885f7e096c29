#include "spare/in_turn.h"

#include "foundation/collections.h"

namespace Vandrel::Trivia {

int RoundRobinRandomService::GetRandomNumber() {
    const int current = _current;
    _current = current >= _max ? _min : current + 1;
    return current;
}

std::vector<QuestionPtr> RandomTriviaShuffler::GetRandomShuffle(std::vector<QuestionPtr> trivias) { return Shuffled(std::move(trivias)); }

QuestionCategory CategoryProviderRoundRobin::Execute() {
    const QuestionCategory category = _categories.at(_next);
    _next = (_next + 1) % _categories.size();
    return category;
}

std::vector<QuestionCategory> CategoryProviderService::GetAndCache(int quantity) {
    std::vector<QuestionCategory> drawn;
    for (int i = 0; i < quantity; ++i) drawn.push_back(_provider->Execute());
    _announced.insert(_announced.end(), drawn.begin(), drawn.end());
    return drawn;
}

QuestionCategory CategoryProviderService::GetNext() {
    if (_announced.empty()) return _provider->Execute();
    const QuestionCategory next = _announced.front();
    _announced.erase(_announced.begin());
    return next;
}

}  // namespace Vandrel::Trivia
