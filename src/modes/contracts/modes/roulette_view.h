#pragma once

#include "engine/field.h"
#include "foundation/accessor.h"
#include "modes/roulette.h"

namespace Vandrel {
class IGameSettingsService;
class INotifyEvent;
class IUserPlayerPrefs;
namespace Ads {
class IAdsProvider;
}
namespace Analytics {
class IEventTagger;
}
namespace Audio {
class IAudioContext;
}
namespace Board {
class IPlayerGateway;
}
namespace Collectibles {
class IAlbumNews;
class IGetCollectible;
class IGetCollectiblePreview;
class ISelectedCollectibleRepository;
}  // namespace Collectibles
namespace Trivia {
class IRandomService;
}
}  // namespace Vandrel

namespace Vandrel::Modes::Roulettes {

class IGetCustomRoulettesConfig;
class IGetUserRoulettes;
class ILastCustomRoulettePrefabRepository;
class ILastRouletteUnlockedRepository;
class IWebRequestService;

// What the wheel needs of the rest of the game. ServiceProvider::RouletteServices() has it at hand.
struct RouletteServices {
    std::shared_ptr<Collectibles::ISelectedCollectibleRepository> SelectedRoulette;
    std::shared_ptr<Trivia::IRandomService> RandomService;
    std::shared_ptr<IWebRequestService> WebRequestService;
    std::shared_ptr<IGameSettingsService> Settings;
    std::shared_ptr<Collectibles::IGetCollectible> GetCustomRoulette;
    std::shared_ptr<Collectibles::IGetCollectiblePreview> GetCustomRoulettePreview;
    std::shared_ptr<IGetUserRoulettes> GetUserRoulettes;
    std::shared_ptr<IGetCustomRoulettesConfig> GetCustomRoulettesConfig;
    std::shared_ptr<ILastRouletteUnlockedRepository> LastRouletteUnlockedRepository;
    std::shared_ptr<ILastCustomRoulettePrefabRepository> LastCustomRoulettePrefabRepository;
    std::shared_ptr<INotifyEvent> NotifyEvent;
    std::shared_ptr<Analytics::IEventTagger> EventTagger;
    std::shared_ptr<Ads::IAdsProvider> AdsService;
    std::shared_ptr<Audio::IAudioContext> AudioContext;
    std::shared_ptr<IUserPlayerPrefs> UserPlayerPrefs;
    std::shared_ptr<Board::IPlayerGateway> Player;
    std::shared_ptr<Collectibles::IAlbumNews> News;
};

// What the screen shows once a wheel has stopped, whichever wheel it is.
class IRouletteFeedback {
public:
    virtual ~IRouletteFeedback() = default;
    virtual Observable<RouletteSlot> ShowCategorySelectionPopUp() = 0;  // the player's choice, after a crown
    virtual Observable<Unit> ShowCategoryFeedback(RouletteSlot slot) = 0;
    virtual Observable<bool> ShowReSpinCategory() = 0;  // true: once more, false: go on
    virtual Observable<Unit> ContinueFeedbackPopUp(RouletteSlot category) = 0;
    virtual void BackFeedbackPopUp(RouletteSlot slot) = 0;
    virtual void ShowFeedbackWithoutReSpin() = 0;
};

// The screen with the category wheel (Views/RouletteView). Whoever shows it makes one, keeps it, and calls Init each
// time and Hide afterwards. Init returns what happens from then on; the rest is for its presenter.
//
//     _roulette->Init(vibrator, audio, background, services).Subscribe(...);
class IRouletteView {
public:
    virtual ~IRouletteView() = default;
    virtual Observable<RouletteEvent> Init(const std::shared_ptr<IRouletteVibratorHandler>& vibratorHandler,
                                           const std::shared_ptr<IRouletteAudioHandler>& audioHandler, const TemplateRef& rouletteBackground,
                                           const RouletteServices& services) = 0;
    virtual void Hide() = 0;

    virtual void InitLegacyRoulette() = 0;
    virtual void SetBackground() = 0;
    virtual void InitCustomRoulette(const TemplateRef& roulette) = 0;
    virtual void ShowChangeRouletteButton() = 0;
    virtual void HideChangeRouletteButton() = 0;
    virtual void ShowRouletteSelectionWidget() = 0;
    virtual void ShowConfirmationPopUp(std::function<void()> yes, std::function<void()> no) = 0;
    virtual void HideExitButton() = 0;
    virtual void ShowBackButton() = 0;
    virtual void ShowNewRouletteWith(const std::string& rouletteId, const TemplateRef& roulette) = 0;
    virtual void ReloadRoulette() = 0;
    virtual void HideLoadingSpinner() = 0;
    virtual void ShowLoadingSpinner() = 0;
};

}  // namespace Vandrel::Modes::Roulettes

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Modes::Roulettes::RouletteServices> RouletteServices{"ServiceProvider.RouletteServices"};
}
