#pragma once

namespace Vandrel {

struct TourStep {
    int line;
    std::vector<std::string> words;  // quotes taken off
};

// Throws with file and line on a step that nobody knows or that lacks something.
std::vector<TourStep> ReadTour(const std::string& file, const std::string& text, const std::function<bool(const std::string& name)>& isCommand);

}  // namespace Vandrel
