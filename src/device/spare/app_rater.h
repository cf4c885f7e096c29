#pragma once

#include "streams/maybe.h"

namespace Vandrel::Device {

class InvalidAppRaterData : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// The texts of a store's question for a rating. An empty one throws std::invalid_argument, which names it.
class AppRaterData {
public:
    static AppRaterData With(const std::string& title, const std::string& message, const std::string& rateNowLabel, const std::string& rateLaterLabel,
                             const std::string& notNowLabel) {
        return AppRaterData(title, message, rateNowLabel, rateLaterLabel, notNowLabel);
    }
    AppRaterData(const std::string& title, const std::string& message, const std::string& rateNowLabel, const std::string& rateLaterLabel,
                 const std::string& notNowLabel);
    const std::string Title, Message, RateNowLabel, RateLaterLabel, NotNowLabel;
};

// A platform's store. None is reached from here; the game leads to a page instead.
class IAppRaterProvider {
public:
    virtual ~IAppRaterProvider() = default;
    virtual void Configure(const std::string& appId, int attemptsToShow) = 0;
    virtual void ShowWith(const AppRaterData& data) = 0;
};

// Tells the log what would be shown, each time that enough attempts have been made.
class AppRaterEditor final : public IAppRaterProvider {
public:
    void Configure(const std::string& appId, int attemptsToShow) override;
    void ShowWith(const AppRaterData& data) override;

private:
    int _currentAttempts = 0, _attemptToShow = 1;
};

class AppRater {
public:
    AppRater(const std::string& appId, int attemptsToShow, Maybe<AppRaterData> data, std::shared_ptr<IAppRaterProvider> provider);
    static AppRater CreateForEditorWith(int attemptsToShow, const Maybe<AppRaterData>& data = {});
    void Show() const;  // throws InvalidAppRaterData without texts
    void ShowWith(const AppRaterData& data) const { _provider->ShowWith(data); }

private:
    Maybe<AppRaterData> _data;
    std::shared_ptr<IAppRaterProvider> _provider;
};

}  // namespace Vandrel::Device
