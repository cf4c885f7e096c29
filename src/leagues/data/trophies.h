#pragma once

#include "board/pawn.h"
#include "leagues/trophies.h"

namespace Vandrel {
class IGameSettingsService;
class IWebClient;
class KeptRequests;
}  // namespace Vandrel
namespace Vandrel::Users {
class IUserAccountService;
struct UserId;
}  // namespace Vandrel::Users

namespace Vandrel::Leagues {

// The game backend, which counts the trophies.
class RankingLeagueServiceAdapter {
public:
    RankingLeagueServiceAdapter(std::shared_ptr<IWebClient> webClient, std::shared_ptr<KeptRequests> kept)
        : _webClient(std::move(webClient)), _kept(std::move(kept)) {}
    Observable<Unit> Join(const Users::UserId& userId) const;  // also for who has joined
    // Gets there, if only at a later start.
    void SendEvent(const std::string& userId, const std::string& eventId, int quantity) const;
    Observable<Unit> OnEventSent() const;  // the server has counted one

private:
    std::shared_ptr<IWebClient> _webClient;
    std::shared_ptr<KeptRequests> _kept;
};

// Trophies that were won and not shown yet.
class PendingTrophiesService {
public:
    int Pop() { return std::exchange(_pendingTrophies, 0); }
    void Add(int amount) { _pendingTrophies += amount; }

private:
    int _pendingTrophies = 0;
};

struct TrophyParts {
    std::shared_ptr<RankingLeagueServiceAdapter> service;
    std::shared_ptr<IGameSettingsService> settings;
    std::shared_ptr<Users::IUserAccountService> account;
    std::shared_ptr<PendingTrophiesService> pending;
};

class GrantTrophiesAction final : public IGrantTrophiesAction {
public:
    explicit GrantTrophiesAction(TrophyParts parts) : _parts(std::move(parts)) {}
    void Execute(const std::string& eventId) override;

private:
    TrophyParts _parts;
};

class GrantLevelCompletedTrophiesAction final : public IGrantLevelCompletedTrophiesAction {
public:
    explicit GrantLevelCompletedTrophiesAction(TrophyParts parts) : _parts(std::move(parts)) {}
    void Execute(int levelQuestions) override;

private:
    TrophyParts _parts;
};

class ShowEarnedTrophiesAction final : public IShowEarnedTrophiesAction {
public:
    ShowEarnedTrophiesAction(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<PendingTrophiesService> pendingTrophies,
                             std::shared_ptr<Board::PlayerViewRepository> pawns)
        : _settings(std::move(settings)), _pendingTrophies(std::move(pendingTrophies)), _pawns(std::move(pawns)) {}
    Observable<Unit> Execute() override;

private:
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<PendingTrophiesService> _pendingTrophies;
    std::shared_ptr<Board::PlayerViewRepository> _pawns;
};

}  // namespace Vandrel::Leagues
