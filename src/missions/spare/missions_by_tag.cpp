#include "spare/missions_by_tag.h"

#include "backend/http_errors.h"
#include "backend/platform_services.h"
#include "engine/scene.h"
#include "streams/scheduler.h"
#include "texts/timer.h"
#include "texts/translator.h"

namespace Vandrel::Missions::ByTag {
namespace {

using Platform::Mission;

std::vector<Mission> ReadMissions(const HttpWebResponse& response) {
    return FromJson<std::vector<Mission>>(JsonValue::Parse(response.Body).At("missions"));
}

std::string Joined(const std::vector<std::string>& words) {
    std::string text;
    for (const std::string& word : words) text += (text.empty() ? "" : ",") + word;
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return char(std::toupper(c)); });
    return text;
}

}  // namespace

std::shared_ptr<HttpWebRequest> MissionsGateway::Request(const char* method, const std::string& path) const {
    const std::string url = _platform->ApiUrl() + "/games/:gameId/users/:userId/missions" + path;
    const auto client = _platform->WebClient();
    const auto request = method == std::string("GET") ? client->Get(url) : method == std::string("PUT") ? client->Put(url)->Once() : client->Post(url);
    return request->ReplacePathParam("gameId", _platform->GameId())->ReplacePathParam("userId", _userId);
}

Observable<std::vector<Mission>> MissionsGateway::GetMissions(const std::vector<std::string>& statusQuery) const {
    const auto request = Request("GET", "");
    if (!statusQuery.empty()) request->AddQueryParam("status", Joined(statusQuery));
    return request->Send().SelectMany(ParseWith(ReadMissions));
}
Observable<std::vector<Mission>> MissionsGateway::GetOrCreateMissions(int maxQuantity, const std::vector<std::string>& tags, bool strictTag) const {
    return Request("POST", "")
        ->SendJson(JsonValue::Object({{"quantity", maxQuantity}, {"tags", ToJson(tags)}, {"strictTag", strictTag}}).ToText())
        .SelectMany(ParseWith(ReadMissions));
}
Observable<MissionStatus> MissionsGateway::GetMissionsStatus(int maxQuantity) const {
    return Request("GET", "/status")->AddQueryParam("quantity", std::to_string(maxQuantity))->Send().Select([](const HttpWebResponse& response) {
        return FromJson<MissionStatus>(JsonValue::Parse(response.Body).At("missionsStatus"));
    });
}

Observable<HttpWebResponse> MissionsGateway::Change(const std::string& missionId, const char* how) const {
    return Request("PUT", std::string("/:missionId/") + how)
        ->ReplacePathParam("missionId", missionId)
        ->Send()
        .Catch<HttpWebResponseError>(ThrowOn(601, [](const auto&) { return MissionNotFoundException(); }))
        .Catch<HttpWebResponseError>(ThrowOn(602, [](const auto&) { return MissionNotActiveException(); }))
        .Catch<HttpWebResponseError>(ThrowOn(603, [](const auto&) { return MissionNotDisposableException(); }))
        .Catch<HttpWebResponseError>(ThrowOn(604, [](const auto&) { return MissionNotCompletedException(); }));
}
Observable<Mission> MissionsGateway::Claim(const std::string& missionId) const {
    return Change(missionId, "claim").Select([](const HttpWebResponse& response) { return FromJson<Mission>(response.Body); });
}
Observable<Mission> MissionsGateway::Discard(const std::string& missionId) const {
    return Change(missionId, "discard").Select([](const HttpWebResponse& response) { return FromJson<Mission>(response.Body); });
}
Observable<Unit> MissionsGateway::Reset(const std::string& missionId) const { return Change(missionId, "reset").AsUnit(); }

void PlatformMission::Load(const Mission& mission) {
    _mission = mission;
    const Platform::Definition& definition = mission.Definition;
    const std::string quantity = std::to_string(definition.Task.Quantity);
    _description->SetValue(Translation::Translate(definition.Description, {quantity}));
    _progress->SetValue(std::to_string(mission.Progress) + "/" + quantity);
    _bar->SetFill(float(mission.Progress) / float(std::max(definition.Task.Quantity, 1)));
    _rewardRow->DestroyChildren();
    for (const Platform::Reward& reward : definition.Rewards)
        Instantiate(_reward, _rewardRow)->Get<UnityMissionRewardItemWithRoulettePreview>()->Set(reward.Type, reward.Amount);
    SetState(Platform::TryParseToStatus(mission.Status));
}

void PlatformMission::SetState(WQOMissionStatus status) {
    const bool waits = status == WQOMissionStatus::WAITING, isActive = status == WQOMissionStatus::ACTIVE,
               isDone = status == WQOMissionStatus::COMPLETED;
    _waiting->SetActive(waits);
    _normal->SetActive(isActive);
    _completed->SetActive(isDone);
    _rewardRow->SetActive(waits || isActive);
    _claimButton->Object()->SetActive(isDone);
    _discardButton->Object()->SetActive(isActive && _mission.Definition.IsDisposable);
    _counting.Clear();
    if (!waits) return;
    Timing::StartCount(DateTime::FromUnixMilliseconds(_mission.StartTime) - Clock::UtcNow(), true)
        .Subscribe(
            _counting, [this](TimeSpan left) { _cooldown->SetValue(Timing::StringTimeFormatter::FormatToHoursMinutesAndSeconds(left)); }, {},
            [this] { SetState(WQOMissionStatus::ACTIVE); });
}

// Once: the host decides, and loads the card anew.
Observable<Mission> PlatformMission::Taps(const Ref<Button>& button) const {
    return button->Clicked().Do([button] { button->SetInteractable(false); }).Select([this] { return _mission; });
}

Observable<Unit> PlatformMission::Animate(const std::string& clip) { return _clips ? _clips->Play(clip) : Observable<Unit>::Return({}); }

void PlatformMissions::Load(std::shared_ptr<MissionsGateway> missions, int maxMissionsQuantity, const std::vector<std::string>& tags,
                            bool strictTags) {
    _missions = std::move(missions);
    _fetching.OnNext();
    _missions->GetOrCreateMissions(maxMissionsQuantity, tags, strictTags)
        .Subscribe(
            _loading,
            [this](const std::vector<Mission>& all) {
                _fetched.OnNext(all);
                for (const Mission& mission : all) Add(mission);
            },
            [this](const std::exception_ptr& error) { _failed.OnNext(error); });
}

void PlatformMissions::Add(const Mission& mission) {
    const Ref<PlatformMission> card = Instantiate(_card, _cards)->Get<PlatformMission>();
    card->OnClaimClicked().Subscribe(card, [this](const Mission& tapped) { _claimTapped.OnNext(tapped); });
    card->OnDisposeClicked().Subscribe(card, [this](const Mission& tapped) { _disposeTapped.OnNext(tapped); });
    card->Load(mission);
    _shown.push_back(card);
}

void PlatformMissions::Change(const std::string& missionId, Observable<Mission> (MissionsGateway::*how)(const std::string&) const, const char* clip,
                              const Changed& changed) {
    const auto card = std::find_if(_shown.begin(), _shown.end(), [&](const auto& one) { return one->GetMissionId() == missionId; });
    if (card == _shown.end()) return;
    ((*_missions).*how)(missionId)
        .SelectMany([card = *card, clip](const Mission& mission) { return card->Animate(clip).Select([mission] { return mission; }); })
        .Subscribe(
            *card,
            [this, card = *card, changed](const Mission& mission) {
                std::erase(_shown, card);
                card->Object()->Destroy();
                changed.OnNext(mission);
            },
            [this](const std::exception_ptr& error) { _failed.OnNext(error); });
}

void PlatformMissions::Unload() {
    _loading.Clear();
    for (const auto& card : std::exchange(_shown, {})) card->Object()->Destroy();
}

void PlatformMissionsButton::Load(const std::shared_ptr<MissionsGateway>& missions, int quantity) {
    missions->GetMissionsStatus(quantity).OrLog().Subscribe(_loading, [this](const MissionStatus& status) {
        const bool canClaim = status.claimableMissions > 0;
        const int number = canClaim ? status.claimableMissions : status.newMissions;
        _claim->SetActive(canClaim);
        _idle->SetActive(!canClaim);
        _badge->SetActive(number > 0);
        if (number > 0) _number->SetValue(std::to_string(number));
    });
}

}  // namespace Vandrel::Missions::ByTag
