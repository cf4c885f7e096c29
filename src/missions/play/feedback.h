#pragma once

#include "missions/feedback.h"
#include "shell/feedback.h"
#include "streams/lifetime.h"

namespace Vandrel {
class IGameSettingsService;
class IUserPlayerPrefs;
}  // namespace Vandrel

namespace Vandrel::Missions {

class ClaimMission;
class MissionsService;

// How far the player has seen each mission. Its bar starts there the next time.
class SeenProgress {
public:
    explicit SeenProgress(std::shared_ptr<IUserPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    WQOMission Since(WQOMission mission) const;  // with that as its previous progress
    void Remember(const WQOMission& mission);
    void Forget(const WQOMission& mission);

private:
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

// Missions that were claimed by themselves, until the board has shown them. All that wait are shown together.
class MissionFeedbackRepository final : public IMissionFeedbackRepository {
public:
    Maybe<WQOMission> Get() override;
    void Set(const Maybe<WQOMission>& mission) override;  // one more
    void Reset() override;                                // those that Get has told of; what came later waits
    std::vector<WQOMission> ToShow() const { return {_missions.begin(), _missions.begin() + _told}; }
    void Clear() { _missions.clear(), _told = 0; }

private:
    std::vector<WQOMission> _missions;
    int _told = 0;
};

class ClassicMissionsFeedback final : public IClassicMissionsFeedback {
public:
    ClassicMissionsFeedback(std::shared_ptr<Shell::IFeatureFeedbackModule> banner, std::shared_ptr<MissionFeedbackRepository> pending)
        : _banner(std::move(banner)), _pending(std::move(pending)) {}
    void ShowFeedback(const WQOMission& mission) override;
    void SetActive(bool active) override;
    // Each time that missions are wanted. Others switch the same banner on for their own sake, also in the middle of a level.
    Observable<bool> ObserveActivity() const { return _activity.AsObservable(); }

private:
    std::shared_ptr<Shell::IFeatureFeedbackModule> _banner;
    std::shared_ptr<MissionFeedbackRepository> _pending;
    Subject<bool> _activity;
};

// Claims what the player has completed, as soon as the board moves on after a won level.
class InGameNotificationMissionsListener {
public:
    struct Parts {
        std::shared_ptr<MissionsService> Missions;
        std::shared_ptr<ClaimMission> Claim;
        std::shared_ptr<MissionFeedbackRepository> Pending;
        std::shared_ptr<ClassicMissionsFeedback> Feedback;
        std::shared_ptr<SeenProgress> Seen;
        std::shared_ptr<IGameSettingsService> Settings;
    };
    explicit InGameNotificationMissionsListener(Parts parts);

private:
    void ShowFeedbackIfNeeded(const WQOMission& mission);

    Parts _parts;
    std::set<std::string> _claimed;  // by itself; shown when the server has answered, which may be a turn later
    Lifetime _life;
};

}  // namespace Vandrel::Missions
