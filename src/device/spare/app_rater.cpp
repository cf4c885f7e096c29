#include "spare/app_rater.h"

#include "engine/log.h"

namespace Vandrel::Device {

AppRaterData::AppRaterData(const std::string& title, const std::string& message, const std::string& rateNowLabel, const std::string& rateLaterLabel,
                           const std::string& notNowLabel)
    : Title(title), Message(message), RateNowLabel(rateNowLabel), RateLaterLabel(rateLaterLabel), NotNowLabel(notNowLabel) {
    const std::pair<const char*, const std::string&> all[] = {
        {"title", Title}, {"message", Message}, {"rateNowLabel", RateNowLabel}, {"rateLaterLabel", RateLaterLabel}, {"notNowLabel", NotNowLabel}};
    for (const auto& [name, text] : all)
        if (text.empty()) throw std::invalid_argument("{" + std::string(name) + "} cannot be null or empty.");
}

void AppRaterEditor::Configure(const std::string&, int attemptsToShow) {
    Log(Severity::Info, "Editor App Rater Configured");
    _attemptToShow = attemptsToShow;
}

void AppRaterEditor::ShowWith(const AppRaterData& data) {
    if (++_currentAttempts < _attemptToShow) return;
    _currentAttempts = 0;
    Log(Severity::Info, "Showing App rater with:\nTitle: " + data.Title + "\nMessage: " + data.Message + "\nRateNowLabel: " + data.RateNowLabel +
                            "\nRateLaterLabel: " + data.RateLaterLabel + "\nNotNowLabel: " + data.NotNowLabel);
}

AppRater::AppRater(const std::string& appId, int attemptsToShow, Maybe<AppRaterData> data, std::shared_ptr<IAppRaterProvider> provider)
    : _data(std::move(data)), _provider(std::move(provider)) {
    _provider->Configure(appId, attemptsToShow);
}

AppRater AppRater::CreateForEditorWith(int attemptsToShow, const Maybe<AppRaterData>& data) {
    return AppRater("", attemptsToShow, data, std::make_shared<AppRaterEditor>());
}

void AppRater::Show() const {
    if (!_data) throw InvalidAppRaterData("You attempt to show AppRater with null data information.");
    ShowWith(*_data);
}

}  // namespace Vandrel::Device
