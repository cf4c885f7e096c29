#pragma once

#include "data/records.h"
#include "engine/ref.h"
#include "streams/subject.h"

namespace Vandrel {
class IGameSettingsService;
class INotifyEvent;
class IUserPlayerPrefs;
}  // namespace Vandrel
namespace Vandrel::Ads {
class IAdsProvider;
}
namespace Vandrel::Analytics {
class IEventTagger;
}
namespace Vandrel::Shell {
class IErrorPopupProvider;
}
namespace Vandrel::Ui {
class ILoadingSpinner;
}
namespace Vandrel::Users {
class IUserAccountService;
}

namespace Vandrel::Leagues {

class IRewardsCollectedCountRepository;
class ISeasonUnclaimedRewardNotificationRepository;
class LeaderBoardsView;
class RankingLeagueServiceAdapter;
class RankingLeaguesService;

struct LeaderBoardsParts {
    std::shared_ptr<RankingLeaguesService> leagues;
    std::shared_ptr<RankingLeagueServiceAdapter> rankingLeagueService;
    std::shared_ptr<Users::IUserAccountService> userAccountService;
    std::shared_ptr<IUserPlayerPrefs> userStorage;
    std::shared_ptr<IGameSettingsService> settings;
    std::shared_ptr<INotifyEvent> notifyEvent;
    std::shared_ptr<Analytics::IEventTagger> eventTagger;
    std::shared_ptr<ISeasonUnclaimedRewardNotificationRepository> unclaimedRewardReminder;
    std::shared_ptr<IRewardsCollectedCountRepository> rewardsCollectedCount;
    std::shared_ptr<Shell::IErrorPopupProvider> errorPopup;
    std::shared_ptr<Ui::ILoadingSpinner> spinner;
    std::shared_ptr<Ads::IAdsProvider> ads;
    // Opens the chest, which has been paid already.
    std::function<void(const std::string& chest, const std::vector<Platform::Reward>& rewards)> showReward;
};

// What is known is shown at once, and replaced by what the server says. Without a connection it stays.
class LeaderBoardsPresenter {
public:
    LeaderBoardsPresenter(Ref<LeaderBoardsView> view, LeaderBoardsParts parts) : _view(std::move(view)), _parts(std::move(parts)) {}

    void OnAppear();
    void ShowLeagueDetails();
    void PresentLeagueRankingHelp();
    void Collect();

private:
    std::string GetUserId() const;
    enum class Then { Join, JoinAndHelp, Rest };
    void UpdateCurrentLeague(Then then);
    void Show(const Platform::UserLeague& league);
    void ShowHelp(bool asked);
    void Join();
    void HandleCollected(const Platform::UserLeague& league, const std::vector<Platform::Reward>& rewards);
    void TryLater(const std::exception_ptr& error);
    void HandleError(const std::exception_ptr& error);

    Ref<LeaderBoardsView> _view;
    LeaderBoardsParts _parts;
    bool _joining = false, _collecting = false;
    bool _hasLeague = false;  // the one that is shown
    bool _told = false;       // that there is no league to be had, since the tab was opened
    Lifetime _life;
};

}  // namespace Vandrel::Leagues
