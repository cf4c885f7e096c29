#include "trivia/random.h"

#include "engine/application.h"

namespace Vandrel::Trivia {

int UnityRandomService::GetRandomNumber(int minInclusive, int maxInclusive) { return Random::Between(minInclusive, maxInclusive + 1); }

}  // namespace Vandrel::Trivia
