#pragma once

#include "engine/object.h"
#include "trivia/question.h"

namespace Vandrel::Trivia {

// What stands for a category on the screen.
struct CategoryLook {
    const char* Colour;  // family of the palette, and last word of the pictures in that colour: "geography"
    const char* Animal;  // art/fox, art/fox-paw, art/fox-cheer ...
    const char* Tid;     // key of its name
};
const CategoryLook& LookOf(QuestionCategory category);  // throws std::out_of_range for none

// Gives all pictures and rings of lettering below the object that are in one category's colour those of another. What was
// never shown yet takes its template's colours when it first is: paint again then.
void PaintCategory(const Ref<SceneObject>& object, QuestionCategory category);

}  // namespace Vandrel::Trivia
