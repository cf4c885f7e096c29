#pragma once

#include "backend/web_client.h"
#include "foundation/accessor.h"
#include "streams/subject.h"

namespace Vandrel {

class ILocalPlayerPrefs;
class IPlayerIdentity;
class PlatformServices;

// The server's last word on a kept request, which an earlier run of the game may have sent.
struct KeptAnswer {
    std::string Id;    // of the request, its header "Jxv-Request-Id"
    std::string Path;  // of the request, without the server's address: "/games/vandrel/users/17/missions/12/claim"
    std::string Json;  // what was sent
    HttpWebResponse Response;
    bool IsRefused() const { return Response.StatusCode >= 400; }
    // Only of one made with HttpWebRequest::Once: it went out, and the server may have taken it or not. Look what has changed,
    // and send it anew if nothing has.
    bool IsUnknown() const { return Response.StatusCode == 0; }
};

// Requests that mustn't get lost, for what the player has done already:
//
//   _kept->Send("missions", _client->Put(_platform->ApiUrl() + "/games/:gameId/users/:userId/missions/updates")
//                               ->ReplacePathParam("gameId", _platform->GameId())
//                               ->ReplacePathParam("userId", userId), update.ToString());
//
// Each is on the disk before it is sent, with all that was noted along with it, and is sent until the server has answered
// or refused it: again every 5 s, and when its player comes back. Those of one kind go one after the other, in their order;
// the kinds don't wait for one another, and nothing waits for one at which the server fails twice. After a week of failures
// that one counts as refused. Each player's are apart.
class KeptRequests {
public:
    KeptRequests(std::shared_ptr<PlatformServices> platform, std::shared_ptr<IPlayerIdentity> player, std::shared_ptr<ILocalPlayerPrefs> prefs);

    // To the backend or the platform, whose address may be another one at the next start. Of the request's headers only
    // its id is kept.
    void Send(const std::string& kind, const HttpWebRequest::Ptr& request, const std::string& json = "{}");

    // For those of a kind that are made with HttpWebRequest::Once and mustn't get lost: where it isn't known whether the server has
    // taken one, `look` asks it. What it hasn't got a minute later is sent again, and none of them is answered with IsUnknown.
    // From the boot on, too.
    void LookAfter(const std::string& kind, std::function<Observable<bool>(const std::string& json)> look) { _looks[kind] = std::move(look); }

    // Listen from the boot on: what an earlier run has sent is answered right after the login. An answer that a kill has
    // kept from being heard comes again.
    Observable<KeptAnswer> Answers(const std::string& kind) const;

    // What was sent, of the present player's requests that nobody has answered yet, in their order.
    std::vector<std::string> Unanswered(const std::string& kind) const;

    // Tries at once. One item when nothing is left but what the server fails at again and again; an error when something else
    // is. All of it goes on being tried.
    Observable<Unit> SendWhatIsLeft(const std::string& kind);
    Observable<Unit> SendWhatIsLeft();

private:
    struct Request;
    struct Line {  // of one kind
        bool sending = false;
        ReplaySubject<Unit> sent{1};   // how the round under way ends
        std::set<std::string> failed;  // in this round, for the last ones
        Subscription retry;
    };

    std::vector<Request> Read(const std::string& user) const;
    void Write(const std::string& user, const std::vector<Request>& requests) const;
    std::string AddressOf(const std::string& server) const;
    void Begin(const std::string& kind);
    void SendNext(const std::string& kind);
    void Look(const std::string& user, const Request& request);
    void Settle(const std::string& user, const Request& request, const HttpWebResponse& response);
    void Change(const std::string& user, const Request& request);
    void Fail(const std::string& user, Request request, const std::exception_ptr& error);
    void PutOff(const Request& request, const std::exception_ptr& error);
    void End(const std::string& kind, const std::exception_ptr& error);

    std::shared_ptr<PlatformServices> _platform;
    std::shared_ptr<IPlayerIdentity> _player;
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
    std::map<std::string, Line> _lines;
    std::map<std::string, std::function<Observable<bool>(const std::string&)>> _looks;
    std::string _heard;                                     // the request whose answer is being told
    Subject<std::pair<std::string, KeptAnswer>> _answered;  // with its kind
    Lifetime _life;
};

}  // namespace Vandrel

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Vandrel::KeptRequests> KeptRequests{"ServiceProvider.KeptRequests"};
}
