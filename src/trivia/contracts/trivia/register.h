#pragma once

namespace Vandrel::Trivia {

void RegisterTrivia();  // the classes that templates name, and what the questions provide; called by their wiring

}  // namespace Vandrel::Trivia
