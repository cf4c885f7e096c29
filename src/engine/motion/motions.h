#pragma once

#include "motion/description.h"
#include "motion/words.h"

namespace Vandrel {

// A motion as an author writes it: "pop from=0.5 for=0.3".
struct Motion {
    Track track;     // of no object yet; a length below 0: to the state's end
    float each = 0;  // so much later for each further object
};

bool IsMotion(const std::string& name);
Motion ReadMotion(Words& words);

}  // namespace Vandrel
