#pragma once

#include "data/records.h"
#include "streams/observable.h"

namespace Vandrel {
class HttpWebRequest;
class PlatformServices;
struct HttpWebResponse;
}  // namespace Vandrel

namespace Vandrel::Leagues {

// Refusals with a known code arrive as the exceptions of data/records.h.
Observable<HttpWebResponse> WithReasons(const Observable<HttpWebResponse>& sent);

// The platform's ranking leagues.
class PlatformRankingLeaguesService {
public:
    explicit PlatformRankingLeaguesService(std::shared_ptr<PlatformServices> platform) : _platform(std::move(platform)) {}

    Observable<Platform::Season> GetSeason() const;
    Observable<Platform::UserLeague> GetCurrentUserLeague(const std::string& userId) const;
    Observable<std::vector<Platform::ScoreEvent>> GetScoreEvents() const;
    Observable<Unit> Join(const std::string& userId) const;
    // Under the same id it is paid once, and answered alike however often it is sent.
    Observable<std::vector<Platform::Reward>> Collect(const std::string& userId, const std::string& requestId) const;

private:
    std::shared_ptr<HttpWebRequest> Get(const std::string& path) const;
    std::shared_ptr<HttpWebRequest> Post(const std::string& path, const std::string& userId) const;

    std::shared_ptr<PlatformServices> _platform;
};

}  // namespace Vandrel::Leagues
