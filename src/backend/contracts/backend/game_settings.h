#pragma once

#include "streams/observable.h"

namespace Vandrel {

// Everything of the game that can be tuned from afar, by key. Each reader brings its default; what several places read is a
// function in the switches.h of the feature that it belongs to.
class IGameSettingsService {
public:
    virtual ~IGameSettingsService() = default;
    virtual Observable<Unit> Initialize() = 0;  // always one item, also when nothing could be fetched
    virtual std::string GetString(const std::string& gameSetting, const std::string& defaultValue) = 0;
    // A value that can't be read as such is logged once and counts as absent.
    virtual int GetInt(const std::string& gameSetting, int defaultValue) = 0;
    virtual bool GetBool(const std::string& gameSetting, bool defaultValue) = 0;
    virtual double GetDouble(const std::string& gameSetting, double defaultValue) = 0;
    // A list, parted by ";". Pieces that are no numbers are passed over.
    std::vector<int> GetInts(const std::string& gameSetting, const std::string& defaultValue);
};

}  // namespace Vandrel
