#include "wiring.h"

#include "trivia/register.h"

static const Wiring trivia("trivia", [] { Vandrel::Trivia::RegisterTrivia(); });
