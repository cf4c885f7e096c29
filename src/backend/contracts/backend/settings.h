#pragma once

#include "streams/maybe.h"

namespace Vandrel {

// The program's settings as the game reads them: an override of the developer tools first, then the settings file, then
// the caller's default. Never throws.
class QlvSettings {
public:
    static std::string GetStringOrDefault(const std::string& id, const std::string& defaultValue = "");
    static bool HasBackend() { return !GetStringOrDefault("BackendUrl").empty(); }  // the preview of a screen has none
    static bool GetBoolOrDefault(const std::string& id, bool defaultValue = false);
    static int GetIntOrDefault(const std::string& id, int defaultValue = 0);
    static float GetFloatOrDefault(const std::string& id, float defaultValue = 0);
    static std::string GetEnvironment() { return "Production"; }
};

struct Market {
    std::string Id, Name;
    bool Profitable;

    static const Market KestovaStore, GoogleStore, AppleStore, AmazonStore, None;
};

// The store that the game is built for.
class MarketSettings {
public:
    static const Market& NativeMarket() { return Market::GoogleStore; }
    static std::string MainPlatform() { return "android"; }
    static std::string AppUrl();
};

class IApplicationSettings {
public:
    virtual ~IApplicationSettings() = default;
    virtual std::string ServicesUrl() const = 0;
    virtual std::string AmplitudeId() const = 0;
    virtual std::string DynamicLink() const = 0;
    virtual std::string AppStoreId() const = 0;
    virtual std::string DeeplinkScheme() const = 0;
    virtual std::string PickAPrizeConfigVersion() const = 0;
};

// Straight from the settings file, without overrides. Throws when an id is missing there.
class ApplicationSettings final : public IApplicationSettings {
public:
    std::string ServicesUrl() const override;
    std::string AmplitudeId() const override;
    std::string DynamicLink() const override;
    std::string AppStoreId() const override;
    std::string DeeplinkScheme() const override;
    std::string PickAPrizeConfigVersion() const override;

    static std::string GetString(const std::string& id, const std::string& defaultValue = "");
    static std::string GetStringConsideringEnvironment(const std::string& id);
    static bool IsTestingEnvironment() { return false; }
};

}  // namespace Vandrel
