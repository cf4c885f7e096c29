#include "data/trophies.h"

#include "backend/game_settings.h"
#include "backend/kept_requests.h"
#include "backend/settings.h"
#include "data/client.h"
#include "leagues/switches.h"
#include "users/user_account.h"

namespace Vandrel::Leagues {
namespace {

constexpr const char* Kind = "leagues";

std::string Backend() { return QlvSettings::GetStringOrDefault("BackendUrl"); }  // developers may change it at any time

}  // namespace

Observable<Unit> RankingLeagueServiceAdapter::Join(const Users::UserId& userId) const {
    return WithReasons(_webClient->Post(Backend() + "/rankingleagues/users/:userId/join")->ReplacePathParam("userId", userId.Value)->Send()).AsUnit();
}

void RankingLeagueServiceAdapter::SendEvent(const std::string& userId, const std::string& eventId, int quantity) const {
    // Where nobody knows whether it counted, it isn't sent again: one event less harms less than a server that adds without end.
    _kept->Send(Kind, _webClient->Post(Backend() + "/rankingleagues/users/:userId/event/:eventId/quantity/:quantity")
                          ->Once()
                          ->ReplacePathParam("userId", userId)
                          ->ReplacePathParam("eventId", eventId)
                          ->ReplacePathParam("quantity", std::to_string(quantity)));
}

Observable<Unit> RankingLeagueServiceAdapter::OnEventSent() const { return _kept->Answers(Kind).AsUnit(); }

void GrantTrophiesAction::Execute(const std::string& eventId) {
    const std::string user = _parts.account->GetUserId().Value;
    if (Switches::Leagues(*_parts.settings) && !user.empty()) _parts.service->SendEvent(user, eventId, 1);
}

void GrantLevelCompletedTrophiesAction::Execute(int levelQuestions) {
    const std::string user = _parts.account->GetUserId().Value;
    if (!Switches::Leagues(*_parts.settings) || user.empty() || levelQuestions <= 0) return;
    _parts.service->SendEvent(user, "CORRECT_ANSWER", levelQuestions);
    _parts.pending->Add(levelQuestions);
}

Observable<Unit> ShowEarnedTrophiesAction::Execute() {
    return Observable<Unit>::Defer([settings = _settings, pending = _pendingTrophies, pawns = _pawns] {
        const int won = Switches::Leagues(*settings) ? pending->Pop() : 0;
        const Ref<Board::IPlayerView> pawn = pawns->Get();
        return won > 0 && pawn ? pawn->ShowLeagueFeedback(won) : Observable<Unit>::Return({});
    });
}

}  // namespace Vandrel::Leagues
