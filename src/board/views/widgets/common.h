#pragma once

#include "engine/component.h"
#include "engine/graphics.h"
#include "streams/lifetime.h"

// Small components that templates of the board attach to their objects.
namespace Vandrel::Board {

// Switches of the build.
struct FeatureToggles {
    static constexpr bool RouletteEnabled = true;
    static constexpr bool GoalPopupEnabled = true;
    static constexpr bool NotifyWinLevel = true;
    static constexpr bool TrackMonBuyAsProductOnly = true;
    static constexpr bool RewardBeforeQuestionEnds = false;
    static constexpr bool ShowChestsAlways = false;
};

// Whether any of the object's height is on the screen, or nearly.
bool IsInVisibleBand(const Ref<SceneObject>& container);

// Switches its own canvas off while the container is out of sight.
class DisableCanvasOnHide final : public Component {
public:
    void OnCreated() override;
    void CheatDisableInEditor();

private:
    Ref<SceneObject> _container = Field("container", &_container);
    Ref<Canvas> _selfCanvas = Field("selfCanvas", &_selfCanvas);
    Subscription _watch;
};

// Its own object is there only while the container is in sight.
class DisableGameObjectOnHide final : public Component {
public:
    void OnCreated() override;

private:
    Ref<SceneObject> _container = Field("container", &_container);
};

// A button with a sound of its own.
class PlayButtonSoundOnClick final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { _clicks.Clear(); }

private:
    std::string _soundClipId = Field("soundClipId", &_soundClipId, "SFX_UI_Back");
    Disposer _clicks;
};

// The board's music comes back after an advertisement.
class PlayDashboardMusicWhenAdsSpaceClosed final : public Component {
public:
    void OnStarted() override;

private:
    std::string _spaceId = Field("spaceId", &_spaceId);
};

// For events of animators: `event 0.3 PlaySound`.
class PlaySoundWhenKeyAnimation final : public Component {
public:
    PlaySoundWhenKeyAnimation();

private:
    std::string _clipId = Field("clipId", &_clipId);
};

}  // namespace Vandrel::Board
