#pragma once

#include "audio/audio.h"
#include "engine/button.h"
#include "engine/graphics.h"

namespace Vandrel::Modes::Roulettes {

// A skin that was just won: put it on, or not now.
class RouletteMissionRewardView : public Component {
public:
    void Init(std::function<void(const std::string&)> onClickEquip, std::function<void()> onQuitWithoutChanges);
    virtual void ShowWith(const std::string& rouletteId, const TemplateRef& roulette);
    void Hide();

protected:
    static void Place(const TemplateRef& roulette, const Ref<SceneObject>& container);

private:
    Ref<SceneObject> _rouletteContainer = Field("rouletteContainer", &_rouletteContainer);
    Ref<Text> _rouletteName = Field("rouletteName", &_rouletteName);
    Ref<Button> _equipButton = Field("equipButton", &_equipButton);
    Ref<Button> _closeButton = Field("closeButton", &_closeButton);
    std::string _rouletteId;
    Disposer _disposables;
};

// The same, found in a temple that opens first.
class TempleRouletteMissionRewardView final : public RouletteMissionRewardView {
public:
    TempleRouletteMissionRewardView();
    void Provide(std::shared_ptr<Audio::IAudioContext> audio) { _audio = std::move(audio); }
    void ShowWith(const std::string& rouletteId, const TemplateRef& roulette) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<SceneObject> _previewRouletteContainer = Field("previewRouletteContainer", &_previewRouletteContainer);
    std::shared_ptr<Audio::IAudioContext> _audio;
    std::string _inSfx = Field("inSfx", &_inSfx);
    std::string _openSfx = Field("openSfx", &_openSfx);
    float _animationInSfxVolume = Field("animationInSfxVolume", &_animationInSfxVolume, 0.6f);
    float _animationOpenSfxVolume = Field("animationOpenSfxVolume", &_animationOpenSfxVolume, 0.8f);
    float _musicVolumeDuringSfx = Field("musicVolumeDuringSfx", &_musicVolumeDuringSfx, 0.5f);
};

}  // namespace Vandrel::Modes::Roulettes
