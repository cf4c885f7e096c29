#pragma once

#include "engine/graphics.h"
#include "streams/observable.h"

// For developers: they take themselves away in releases. `use HUD/Overlays` shows both.
namespace Vandrel::Ui {

// Frames a second, red when it jerks.
class HudFPS final : public Component {
public:
    void OnCreated() override;
    void OnUpdate() override;

private:
    float updateInterval = Field("interval", &updateInterval, 0.5f);  // seconds
    Ref<Text> _label = Field("text", &_label);
    float _seconds = 0;
    int _frames = 0;
};

// Named stopwatches, a line each. One at a time: further ones take themselves away.
class ProfileOnScreen final : public Component {
public:
    static void Start(const std::string& id);
    static TimeSpan End(const std::string& id);
    static TimeSpan Elapsed(const std::string& id);
    // From the subscription to the stream's end.
    static Observable<Unit> Time(const std::string& id, const Observable<Unit>& stream);

    void OnCreated() override;
    void OnUpdate() override;

private:
    Ref<Text> _label = Field("text", &_label);
};

}  // namespace Vandrel::Ui
