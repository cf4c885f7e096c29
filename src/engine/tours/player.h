#pragma once

#include "engine/tour.h"
#include "tours/script.h"
#include "tours/sight.h"

namespace Vandrel {

// Does the steps of one tour.
class TourPlayer {
public:
    TourPlayer(const Tour::Setting& setting, const Tour::Stage& stage) : _setting(setting), _stage(stage) {}
    void Play(const std::vector<TourStep>& steps, const TourStep*& now);  // throws at the step that fails

private:
    void Do(const std::vector<TourStep>& steps, std::size_t index);
    void Frame();
    void Until(const std::function<bool()>& holds);
    void Drag(const std::vector<std::string>& words);
    bool Type(const std::string& text);
    bool Expect(const std::vector<std::string>& words);
    void Monkey(int times, std::uint64_t seed);

    const Tour::Setting& _setting;
    const Tour::Stage& _stage;
    std::string _hint;  // why the step still waits, if there's more to say than that
};

std::map<std::string, Tour::Command>& TourCommands();

}  // namespace Vandrel
