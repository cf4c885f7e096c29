#pragma once

namespace Vandrel::Trivia {

void RegisterQuestionScreen();  // what RegisterTrivia does about the classes that its templates name

}  // namespace Vandrel::Trivia
