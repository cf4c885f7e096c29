#pragma once

#include "audio/audio.h"
#include "device/app_rater.h"
#include "leagues/trophies.h"
#include "logic/flow/start_flows.h"
#include "missions/feedback.h"

namespace Vandrel::Board {

// The short stops between two levels.

// A full-screen advertisement, where one is due. Tells which way the turn goes on.
class InterstitialFlow final : public GameFlow {
public:
    InterstitialFlow(std::shared_ptr<Ads::IAdsProvider> adsProvider, std::shared_ptr<Audio::IAudioContext> audio)
        : _adsProvider(std::move(adsProvider)), _audio(std::move(audio)) {}
    Observable<Unit> Proceed(std::shared_ptr<const InterstitialShownEvent> eventToEmit);

private:
    std::shared_ptr<Ads::IAdsProvider> _adsProvider;
    std::shared_ptr<Audio::IAudioContext> _audio;
    Lifetime _life;
};

class AppRaterFlow final : public GameFlow {
public:
    explicit AppRaterFlow(std::shared_ptr<Device::IAppRaterService> appRater) : _appRater(std::move(appRater)) {}
    Observable<Unit> ShowOrProceed();

private:
    std::shared_ptr<Device::IAppRaterService> _appRater;
    Lifetime _life;
};

class EarnTrophyFlow final : public GameFlow {
public:
    explicit EarnTrophyFlow(std::shared_ptr<Leagues::IShowEarnedTrophiesAction> showEarnedTrophies)
        : _showEarnedTrophies(std::move(showEarnedTrophies)) {}
    Observable<Unit> ShowOrProceed();

private:
    std::shared_ptr<Leagues::IShowEarnedTrophiesAction> _showEarnedTrophies;
    Lifetime _life;
};

// The mission that the level completed, if it did.
class MissionFlow final : public GameFlow {
public:
    static constexpr const char* SourceMissions = "missions";
    MissionFlow(std::shared_ptr<Missions::IMissionFeedbackRepository> pending, std::shared_ptr<Missions::IClassicMissionsFeedback> feedback,
                std::shared_ptr<IPlayerGateway> player, std::shared_ptr<INotifyEvent> notifyEvent)
        : _pending(std::move(pending)), _feedback(std::move(feedback)), _player(std::move(player)), _notifyEvent(std::move(notifyEvent)) {}
    void ShowOrProceed();

private:
    void NotifyRoulettesWonFrom(const std::map<std::string, int>& rewards);

    std::shared_ptr<Missions::IMissionFeedbackRepository> _pending;
    std::shared_ptr<Missions::IClassicMissionsFeedback> _feedback;
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<INotifyEvent> _notifyEvent;
};

}  // namespace Vandrel::Board
