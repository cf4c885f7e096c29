#pragma once

#include "hub/event_tagger.h"
#include "services/recorder.h"

// One class for each analytics service: in what form it takes the hub's reports.
namespace Vandrel::Analytics {

// The hub tells the whole state of the player at each change; a service is told what differs, and all of it for another
// player.
class UserState {
public:
    explicit UserState(std::string service, std::shared_ptr<AnalyticsRecorder> recorder)
        : _service(std::move(service)), _recorder(std::move(recorder)) {}
    void Tell(const std::string& call, const std::string& key, const JsonValue& value);
    void TellId(const std::string& call, const std::string& id);

private:
    std::string _service;
    std::shared_ptr<AnalyticsRecorder> _recorder;
    std::string _id;
    std::map<std::string, JsonValue> _told;
};

class AmplitudeTagger final : public ITagEvent, public IRevenueEvent, public IAmplitudeClient {
public:
    explicit AmplitudeTagger(std::shared_ptr<AnalyticsRecorder> recorder);
    std::string Id() override { return "amplitude"; }
    void TagEvent(const std::string& eventKey, const Properties& properties) override;
    void RevenueTagEvent(const RevenueProperties& revenue) override;
    void UpdateUserInfo(const UserInfo& user);
    void LogEvent(const std::string& name, const Properties& properties) override { TagEvent(name, properties); }
    void SetUserProperties(const Properties& properties) override;
    void ForgetPlayer() override;

private:
    std::shared_ptr<AnalyticsRecorder> _recorder;
    UserState _user;
};

// Takes no revenue.
class FirebaseTagger final : public ITagEvent {
public:
    explicit FirebaseTagger(std::shared_ptr<AnalyticsRecorder> recorder) : _recorder(recorder), _user("firebase", recorder) {}
    std::string Id() override { return "firebase"; }
    void TagEvent(const std::string& eventKey, const Properties& properties) override;
    void UpdateUserInfo(const UserInfo& user);

private:
    std::shared_ptr<AnalyticsRecorder> _recorder;
    UserState _user;
};

class BrazeTagger final : public ITagEvent, public IRevenueEvent {
public:
    explicit BrazeTagger(std::shared_ptr<AnalyticsRecorder> recorder) : _recorder(recorder), _user("braze", recorder) {}
    std::string Id() override { return "braze"; }
    void TagEvent(const std::string& eventKey, const Properties& properties) override;
    void RevenueTagEvent(const RevenueProperties& revenue) override;
    void UpdateUserInfo(const UserInfo& user);

private:
    std::shared_ptr<AnalyticsRecorder> _recorder;
    UserState _user;
};

// The advertisers' one: it hears nothing of a player who doesn't let them learn. Takes texts only, and of the player no more
// than the id.
class AppsFlyerTagger final : public ITagEvent, public IRevenueEvent {
public:
    AppsFlyerTagger(std::shared_ptr<AnalyticsRecorder> recorder, std::function<bool()> mayLearn)
        : _recorder(recorder), _mayLearn(std::move(mayLearn)), _user("appsflyer", recorder) {}
    std::string Id() override { return "appsflyer"; }
    void TagEvent(const std::string& eventKey, const Properties& properties) override;
    void RevenueTagEvent(const RevenueProperties& revenue) override;
    void UpdateUserInfo(const UserInfo& user);

private:
    std::shared_ptr<AnalyticsRecorder> _recorder;
    std::function<bool()> _mayLearn;
    UserState _user;
};

// In the order in which the services hear of everything.
template <class T>
void Join(EventTagger& hub, const std::shared_ptr<T>& tagger) {
    if constexpr (std::is_base_of_v<IRevenueEvent, T>) hub.RegisterRevenueTagger(tagger);
    hub.RegisterTagger(tagger);
    hub.OnUserInfoUpdate([tagger](const UserInfo& user) { tagger->UpdateUserInfo(user); });
}

}  // namespace Vandrel::Analytics
