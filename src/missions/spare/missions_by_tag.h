#pragma once

#include "data/platform_mission.h"
#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "screen/card.h"

namespace Vandrel {
class HttpWebRequest;
class PlatformServices;
struct HttpWebResponse;
}  // namespace Vandrel

// Missions by tag instead of by slot, for a platform that has them: a list of their own, whose host claims and discards. This
// game's server has none, and no screen of the game shows them.
namespace Vandrel::Missions::ByTag {

struct MissionNotCompletedException : std::runtime_error {
    MissionNotCompletedException() : std::runtime_error("the mission isn't complete") {}
};
struct MissionNotFoundException : std::runtime_error {
    MissionNotFoundException() : std::runtime_error("there is no such mission") {}
};
struct MissionNotActiveException : std::runtime_error {
    MissionNotActiveException() : std::runtime_error("the mission isn't under way") {}
};
struct MissionNotDisposableException : std::runtime_error {
    MissionNotDisposableException() : std::runtime_error("the mission can't be discarded") {}
};

struct MissionStatus {
    int newMissions = 0, claimableMissions = 0;
    void Fields(JsonFields& f) { f("newMissions", newMissions)("claimableMissions", claimableMissions); }
};

class MissionsGateway {
public:
    using Mission = Platform::Mission;
    MissionsGateway(std::shared_ptr<PlatformServices> platform, std::string userId) : _platform(std::move(platform)), _userId(std::move(userId)) {}

    Observable<std::vector<Mission>> GetMissions(const std::vector<std::string>& statusQuery) const;  // none: all
    Observable<std::vector<Mission>> GetOrCreateMissions(int maxQuantity, const std::vector<std::string>& tags, bool strictTag) const;
    Observable<MissionStatus> GetMissionsStatus(int maxQuantity) const;
    Observable<Mission> Claim(const std::string& missionId) const;
    Observable<Mission> Discard(const std::string& missionId) const;
    Observable<Unit> Reset(const std::string& missionId) const;

private:
    std::shared_ptr<HttpWebRequest> Request(const char* method, const std::string& path) const;
    Observable<HttpWebResponse> Change(const std::string& missionId, const char* how) const;

    std::shared_ptr<PlatformServices> _platform;
    std::string _userId;
};

// A mission of such a list: it waits, is under way, or done.
class PlatformMission final : public Component {
public:
    void Load(const Platform::Mission& mission);
    const std::string& GetMissionId() const { return _mission.Id; }
    Observable<Platform::Mission> OnClaimClicked() const { return Taps(_claimButton); }
    Observable<Platform::Mission> OnDisposeClicked() const { return Taps(_discardButton); }
    Observable<Unit> Animate(const std::string& clip);  // one unit when it has played; at once if there is none

private:
    void SetState(WQOMissionStatus status);
    Observable<Platform::Mission> Taps(const Ref<Button>& button) const;

    Ref<SceneObject> _waiting = Field("waiting", &_waiting);
    Ref<SceneObject> _normal = Field("normal", &_normal);
    Ref<SceneObject> _completed = Field("completed", &_completed);
    Ref<Text> _description = Field("description", &_description);
    Ref<Text> _progress = Field("progress", &_progress);
    Ref<Image> _bar = Field("bar", &_bar);
    Ref<Text> _cooldown = Field("cooldown", &_cooldown);
    Ref<SceneObject> _rewardRow = Field("rewardRow", &_rewardRow);
    TemplateRef _reward = Field("reward", &_reward);
    Ref<Button> _claimButton = Field("claimButton", &_claimButton);
    Ref<Button> _discardButton = Field("discardButton", &_discardButton);
    Ref<ClipPlayer> _clips = Field("clips", &_clips, Ref<ClipPlayer>());  // ClaimMission, DiscardMission
    Platform::Mission _mission;
    Disposer _counting;
};

class PlatformMissions final : public Component {
public:
    void Load(std::shared_ptr<MissionsGateway> missions, int maxMissionsQuantity, const std::vector<std::string>& tags, bool strictTags);
    void ClaimMission(const std::string& missionId) { Change(missionId, &MissionsGateway::Claim, "ClaimMission", _claimed); }
    void DisposeMission(const std::string& missionId) { Change(missionId, &MissionsGateway::Discard, "DiscardMission", _disposed); }
    void Unload();

    Observable<Unit> OnFetchingMissions() const { return _fetching.AsObservable(); }
    Observable<std::vector<Platform::Mission>> OnMissionsFetched() const { return _fetched.AsObservable(); }
    Observable<Platform::Mission> OnClaimMissionClick() const { return _claimTapped.AsObservable(); }
    Observable<Platform::Mission> OnDisposeMissionClick() const { return _disposeTapped.AsObservable(); }
    Observable<Platform::Mission> OnMissionClaimed() const { return _claimed.AsObservable(); }
    Observable<Platform::Mission> OnMissionDisposed() const { return _disposed.AsObservable(); }
    Observable<std::exception_ptr> OnError() const { return _failed.AsObservable(); }

private:
    using Changed = Subject<Platform::Mission>;
    void Add(const Platform::Mission& mission);
    void Change(const std::string& missionId, Observable<Platform::Mission> (MissionsGateway::*how)(const std::string&) const, const char* clip,
                const Changed& changed);

    TemplateRef _card = Field("card", &_card);
    Ref<SceneObject> _cards = Field("cards", &_cards);
    std::shared_ptr<MissionsGateway> _missions;
    std::vector<Ref<PlatformMission>> _shown;
    Subject<Unit> _fetching;
    Subject<std::vector<Platform::Mission>> _fetched;
    Changed _claimTapped, _disposeTapped, _claimed, _disposed;
    Subject<std::exception_ptr> _failed;
    Disposer _loading;
};

// The way to that list, with what is new there or can be claimed.
class PlatformMissionsButton final : public Component {
public:
    void Load(const std::shared_ptr<MissionsGateway>& missions, int quantity);
    Observable<Unit> OnClick() const { return _button->Clicked(); }

private:
    Ref<Button> _button = Field("button", &_button);
    Ref<SceneObject> _idle = Field("idle", &_idle);
    Ref<SceneObject> _claim = Field("claim", &_claim);
    Ref<SceneObject> _badge = Field("badge", &_badge);
    Ref<Text> _number = Field("number", &_number);
    Disposer _loading;
};

}  // namespace Vandrel::Missions::ByTag
