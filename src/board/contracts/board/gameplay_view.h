#pragma once

#include "board/tile.h"
#include "streams/time.h"

namespace Vandrel::Board {

// The board screen as the flows drive it.
class IGameplayView {
public:
    virtual ~IGameplayView() = default;
    virtual void SailToPlayersBoard() = 0;  // where he stands now; a new visit begins
    virtual void InitializePlayerPositions(int userPosition, int opponentPosition) = 0;
    virtual void InitializeTilesAlphaAndColor(int userPosition) = 0;
    virtual Observable<Unit> DisableWaypointEffect() = 0;
    virtual void InitializeUserIndicator(const std::string& userId) = 0;
    virtual void CenterCamera() = 0;
    virtual Observable<Unit> CenterCameraOnTile(Ref<ITile> tile) = 0;
    virtual Observable<Unit> PlayCameraIntro() = 0;
    virtual void EnableCameraScroll(bool enable) = 0;
    virtual void InitializeCamera(bool isPlayerAtStartingTile) = 0;
    virtual void ShowTabBar() = 0;
    virtual void HideTabBar() = 0;
    virtual bool IsInFront() = 0;  // nothing lies over the board at rest
    virtual void HideCallToAction() = 0;
    virtual void ShowCallToAction(int levelNumber) = 0;
    virtual void HideBanner() = 0;
    virtual void ShowHud() = 0;
    virtual void ShowNoAdsTimer(TimeSpan remaining) = 0;
    virtual void HideNoAdsTimer() = 0;
    virtual void ShowPawnIndicator() = 0;
    virtual void HidePawnIndicator() = 0;
    virtual void GoToTempleTrial() = 0;
    virtual void HideHomeButtons() = 0;
    virtual void ShowHomeButtons() = 0;
};

}  // namespace Vandrel::Board
