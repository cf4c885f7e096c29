#include "backend/campaign.h"

#include "backend/http_errors.h"
#include "backend/player_identity.h"
#include "backend/player_prefs.h"
#include "backend/settings.h"
#include "backend/try_again.h"
#include "engine/log.h"
#include "foundation/business_exception.h"
#include "foundation/json_record.h"

namespace Vandrel {
namespace {

struct CampaignDto {
    std::string Campaign;
    void Fields(JsonFields& f) { f("campaign", Campaign); }
};

}  // namespace

std::string PlayerPrefsCampaignRepository::GetKey() const {
    const std::string userId = _player->UserId();
    return userId.empty() ? "" : "CampaignRepo_" + userId;
}
std::string PlayerPrefsCampaignRepository::Get() const { return _userPlayerPrefs->GetString(GetKey(), ""); }
void PlayerPrefsCampaignRepository::Set(const std::string& tag) { _userPlayerPrefs->Set(GetKey(), tag); }

Observable<std::string> BackendCampaignAPI::Postulate() {
    return Observable<std::string>::Defer([player = _player, repository = _campaignRepository, webClient = _webClient] {
        return webClient->Post(QlvSettings::GetStringOrDefault("BackendUrl") + "/users/:userId/campaign/postulate")
            ->ReplacePathParam("userId", player->UserId())
            ->Send(JsonObject::Create().Add("lifeState", player->AccountIsNew() ? "new" : "existing"))
            .SelectMany(ParseWith([](const HttpWebResponse& response) { return FromJson<CampaignDto>(response.Body).Campaign; }))
            .Do([repository](const std::string& campaign) { repository->Set(campaign); })
            .Timeout(StartPatience)
            .Catch([repository] { return Observable<std::string>::Return(repository->Get()); });
    });
}

CampaignService::CampaignService(std::shared_ptr<ICampaignAPI> campaignApi,
                                 std::function<void(const std::string&, const std::string&)> setUserProperty)
    : _campaignApi(std::move(campaignApi)), _setUserProperty(std::move(setUserProperty)) {}

Observable<Unit> CampaignService::Postulate() {
    return _campaignApi->Postulate()
        .Do([set = _setUserProperty, current = _campaign](const std::string& campaign) {
            set("ab_test_group", campaign);
            *current = campaign;
            Log(Severity::Debug, "Postulation to AB Tester succeed");
        })
        .AsUnit()
        .Catch([](const std::exception&) { return Observable<Unit>::Throw(InitializationException("ABTestPostulate", std::current_exception())); });
}

std::string CampaignService::Segment() const { return _campaign->substr(_campaign->rfind('-') + 1); }

}  // namespace Vandrel
