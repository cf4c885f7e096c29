#pragma once

#include "streams/time.h"

namespace Vandrel {

struct TourStep {
    int line;
    std::vector<std::string> words;  // quotes taken off
};

TimeSpan ReadLength(const std::string& word);  // "5d", "2h", "40m", "90s"; throws for anything else

// Throws with file and line on a step that nobody knows or that lacks something.
std::vector<TourStep> ReadTour(const std::string& file, const std::string& text, const std::function<bool(const std::string& name)>& isCommand);

}  // namespace Vandrel
