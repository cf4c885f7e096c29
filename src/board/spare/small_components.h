#pragma once

#include "engine/animator.h"
#include "engine/asset.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "streams/lifetime.h"
#include "trivia/question.h"

namespace Vandrel::Ads {
class IAdsProvider;
}
namespace Vandrel::Audio {
class IAudioContext;
}

// Small things that templates of the board put on their objects.
namespace Vandrel::Board {

// Starts an endless motion somewhere in its middle, so that neighbours don't move alike.
class AnimatorStartOffset final : public Component {
public:
    void OnStarted() override;

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    bool _startAnimationAtRandomTime = Field("startAnimationAtRandomTime", &_startAnimationAtRandomTime, true);
    float _maximumOffset = Field("maximumNormalizedOffsetTime", &_maximumOffset, 0.25f);  // of the state's length
};

// The same for one that a clip player has begun.
class AnimationStartOffset final : public Component {
public:
    void OnStarted() override;

private:
    Ref<ClipPlayer> _animation = Field("animation", &_animation);
    bool _startAnimationAtRandomTime = Field("startAnimationAtRandomTime", &_startAnimationAtRandomTime, true);
    float _maximumOffset = Field("maximumNormalizedOffsetTime", &_maximumOffset, 0.25f);  // of the clip's length
};

// Mirrors the object's picture about its pivot, not what lies in it.
class ImageFlipper final : public MeshEffect {
public:
    void Modify(Mesh& mesh) override;

private:
    bool _horizontalFlip = Field("horizontalFlip", &_horizontalFlip, false);
    bool _verticalFlip = Field("verticalFlip", &_verticalFlip, false);
};

// Switches its object off once its particles have gone, and those of the objects below it.
class ParticleSystemAutoDisable final : public Component {
public:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    std::vector<Ref<Particles>> _particles;
};

// Lets whatever is drawn on its object light up, up to white at 1.
class UIWhiteFlashProxy final : public Component {
public:
    UIWhiteFlashProxy();
    void OnStarted() override;
    void OnUpdate() override;
    void SetWhiteFlash(float amount) { _whiteFlash = amount; }

private:
    float _whiteFlash = Field("whiteFlash", &_whiteFlash, 0.0f);
    Ref<Graphic> _graphic;
};

// Lets an animation's event "Play" start particles elsewhere.
class PlayParticleSystem final : public Component {
public:
    PlayParticleSystem() {
        Operation("Play", [this](const std::string&) { _particles->Play(); });
    }

private:
    Ref<Particles> _particles = Field("particles", &_particles);
};

// Named places inside a tile.
class InsideTile final : public Component {
public:
    Vec2 GetAnchorPosition(const std::string& direction) const;  // throws when there is no such place
    const std::vector<Ref<SceneObject>>& GetAnchors() const { return _anchors; }

private:
    std::vector<Ref<SceneObject>> _anchors = Field("anchors", &_anchors);
};

// Colours and icons of the categories, each a list in their order from Geography on.
class CategoryDataConfig final : public Asset {
public:
    struct CategoryView {
        Colour color, visitedColor;
        Sprite icon, gemIcon;
    };
    CategoryView GetCategoryViewFor(Trivia::QuestionCategory category) const;  // throws for none

private:
    std::vector<Colour> _colors = Field("colors", &_colors);
    std::vector<Colour> _visitedColors = Field("visitedColors", &_visitedColors);
    std::vector<Sprite> _icons = Field("icons", &_icons);
    std::vector<Sprite> _gemIcons = Field("gemIcons", &_gemIcons);
};

// Holds the place of the banner advertisement while there is none.
class BannerPlaceHolderBehaviour final : public Component {
public:
    void ShowPlaceholderBanner() { _banner->Object()->SetActive(true); }
    void HidePlaceholderBanner() { _banner->Object()->SetActive(false); }

private:
    Ref<Image> _banner = Field("banner", &_banner);
};

// The one that is in the scene; without one nothing happens.
class ProxyBannerPlaceHolderBehaviour {
public:
    void ShowPlaceholderBanner() {
        if (Find()) _placeholder->ShowPlaceholderBanner();
    }
    void HidePlaceholderBanner() {
        if (Find()) _placeholder->HidePlaceholderBanner();
    }

private:
    bool Find();
    Ref<BannerPlaceHolderBehaviour> _placeholder;
};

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
    void Provide(std::shared_ptr<Ads::IAdsProvider> ads, std::shared_ptr<Audio::IAudioContext> audio);
    void OnStarted() override;

private:
    std::string _spaceId = Field("spaceId", &_spaceId);
    std::shared_ptr<Ads::IAdsProvider> _ads;
    std::shared_ptr<Audio::IAudioContext> _audio;
};

// For events of animators: `event 0.3 PlaySound`.
class PlaySoundWhenKeyAnimation final : public Component {
public:
    PlaySoundWhenKeyAnimation();

private:
    std::string _clipId = Field("clipId", &_clipId);
};

}  // namespace Vandrel::Board
