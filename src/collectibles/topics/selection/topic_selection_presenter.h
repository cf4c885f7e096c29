#pragma once

#include "collectibles/topics.h"
#include "streams/subject.h"
#include "topics/selection/topic_selection_view.h"

namespace Vandrel {
class IGameSettingsService;
class INotifyEvent;
namespace Ads {
class IAdsProvider;
}
namespace Economy {
class IUserResources;
}
namespace Shell {
class IErrorPopupProvider;
}
}  // namespace Vandrel

namespace Vandrel::Collectibles {

struct TopicSelectionParts {
    std::shared_ptr<ITopicsService> topics;
    std::shared_ptr<Ads::IAdsProvider> ads;
    std::shared_ptr<Economy::IUserResources> resources;
    std::shared_ptr<Shell::IErrorPopupProvider> errors;
    std::shared_ptr<IGameSettingsService> settings;
    std::shared_ptr<INotifyEvent> notifyEvent;
    std::function<int(const std::string& type)> price;                            // of the next use of that button: "reroll", "favorite"
    std::function<void(const std::string& type)> countUse;                        // makes the next one dearer
    std::function<Observable<Unit>(const std::string& referral)> notEnoughCoins;  // one item when the player is back
    std::function<TopicLook(const TopicDefinition&)> look;
    std::function<void(bool)> showWaiting;
};

// One showing, from the list of topics to the choice. The first tap locks everything until it's refused or done.
class TopicSelectionPresenter {
public:
    TopicSelectionPresenter(Ref<TopicSelectionView> view, TopicSelectionParts parts);
    Observable<std::string> Answer() const { return _answer.AsObservable(); }

private:
    using Topics = std::vector<TopicDefinition>;
    void Load();
    void Open();
    void Listen();
    void SetButtonsVisibility();
    void ShowPrices();
    void ShowTopics();
    void Tell(const char* event) const;
    bool Lock() { return !std::exchange(_busy, true); }
    void Unlock() { _busy = false; }

    void OnRandomTopicSelected(int index);
    void OnFavoriteTopicSelected();
    void OnRerolled();
    void ShowVideoReward(const char* space, const char* placement, std::function<void()> rewarded);
    void Pay(const Ref<TopicSelectionButtonWidget>& button, std::function<void()> paid);
    void Return(const TopicDefinition& topic, Maybe<int> freeCard);

    Ref<TopicSelectionView> _view;
    TopicSelectionParts _parts;
    std::shared_ptr<ITopicPoolStrategy> _pool;
    Topics _free;
    Maybe<TopicDefinition> _favourite;
    bool _busy = false;
    Disposer _patience;  // while the topics are on their way
    Subject<Unit> _retry;
    ReplaySubject<std::string> _answer;
    Lifetime _life;
};

}  // namespace Vandrel::Collectibles
