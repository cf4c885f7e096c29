#pragma once

#include "trivia/question.h"

namespace Vandrel::Trivia {

bool OptionsAreInvalid(const Question& question);  // there is nothing to choose from, or two right answers

}  // namespace Vandrel::Trivia
