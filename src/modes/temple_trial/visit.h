#pragma once

#include "engine/object.h"
#include "foundation/event.h"
#include "temple_trial/inventory.h"
#include "temple_trial/trial.h"

namespace Vandrel {
class ILocalPlayerPrefs;
namespace Ads {
class IAdsProvider;
}
namespace Audio {
class IAudioContext;
}
namespace Shell {
class IErrorPopupProvider;
}
namespace Trivia {
class IImageService;
class IQuestionServiceProxy;
class IShuffleQuestionAnswers;
}  // namespace Trivia
}  // namespace Vandrel

namespace Vandrel::Modes::TempleTrial {

class CodeService;
class LocalDailyChallenge;
class LocalLevelService;
class PushNotificationScheduler;
class SecondChanceUsesRepository;

// What the mode works with from its opening to its end; made anew each time.
struct Visit {
    std::string UserId;
    TempleTrialConfiguration Configuration;
    std::shared_ptr<ILocalPlayerPrefs> Prefs;
    std::shared_ptr<LocalDailyChallenge> Days;
    std::shared_ptr<LocalLevelService> Levels;
    std::shared_ptr<SecondChanceUsesRepository> Uses;
    std::shared_ptr<PushNotificationScheduler> Reminders;
    std::shared_ptr<CodeService> Code;
    std::shared_ptr<InventoryService> Inventory;
    std::shared_ptr<Trivia::IQuestionServiceProxy> Questions;
    std::shared_ptr<Trivia::IImageService> Images;
    std::shared_ptr<Trivia::IShuffleQuestionAnswers> Shuffle;
    std::shared_ptr<Ads::IAdsProvider> Ads;
    std::shared_ptr<Audio::IAudioContext> Audio;
    std::shared_ptr<Shell::IErrorPopupProvider> Errors;
    std::shared_ptr<INotifyEvent> NotifyEvent;
    std::shared_ptr<bool> AsksForMiniShop = std::make_shared<bool>(false);  // once the questions of a row are over
    bool GivesHintsForVideos = false;
    bool ShowsInterstitials = false;

    void Tell(const EventPtr& event) const { NotifyEvent->Execute(event); }
    void TellError(const std::exception_ptr& error) const;  // of something the player waited for
    Observable<Unit> ShowInterstitial() const;              // one item, also where there is none to show
};
using VisitPtr = std::shared_ptr<const Visit>;

// The mode's screens, one at a time.
class ITempleNavigator {
public:
    virtual ~ITempleNavigator() = default;
    virtual void NavigateToLobby() = 0;
    virtual void NavigateToBoard(int levelId) = 0;
    virtual Observable<Unit> NavigateToTutorial() = 0;  // over the screen; one item when it has gone
    virtual void Leave() = 0;                           // the mode
};

}  // namespace Vandrel::Modes::TempleTrial
