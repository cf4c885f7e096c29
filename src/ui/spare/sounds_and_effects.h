#pragma once

#include "engine/object.h"
#include "streams/lifetime.h"

namespace Vandrel::Ui {

// Beside a button that has a sound of its own, louder, softer, higher or lower than others.
class ButtonAudioFeedback final : public Component {
public:
    void OnStarted() override;

private:
    std::string _audioClip = Field("clip", &_audioClip);
    float _volume = Field("volume", &_volume, 0.5f), _pitch = Field("pitch", &_pitch, 1);
};

// A sound when its object appears, another one when it goes.
class PopupAudioFeedback final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { Play(_clipOut); }

private:
    void Play(const std::string& clip) const;
    bool _enabled = Field("audible", &_enabled, true);
    std::string _clipIn = Field("in", &_clipIn, ""), _clipOut = Field("out", &_clipOut, "");
    float _volume = Field("volume", &_volume, 0.5f), _pitch = Field("pitch", &_pitch, 1),
          _inDelayInSeconds = Field("delay", &_inDelayInSeconds, 0.2f);
};

// An effect that can be had again: by the operations "Show" and "Hide", or each time its object appears.
class SimpleVfx final : public Component {
public:
    SimpleVfx();
    void OnEnabled() override;
    void OnDisabled() override;
    void Show();
    void Hide();

private:
    void Init();
    TemplateRef _vfxPrefab = Field("effect", &_vfxPrefab);
    bool _autoplay = Field("autoplay", &_autoplay, false);
    Ref<SceneObject> _instance;
};

// A layer for what flies over everything else, drawn only while something does.
class ParticlesPlayer final : public Component {
public:
    void OnCreated() override { _renderCamera->SetActive(false); }
    void AddChild(const Ref<SceneObject>& child, Vec2 position);
    void StartRendering() { _renderCamera->SetActive(true); }
    void ClearAndStopRendering();

private:
    Ref<SceneObject> _renderCamera = Field("layer", &_renderCamera);
};

}  // namespace Vandrel::Ui
