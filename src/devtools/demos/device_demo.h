#pragma once

#include "device/crash_reports.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "streams/observable.h"

namespace Vandrel::Devtools {

// Tries what the device offers, and says what it answered.
class DeviceDemo final : public Component {
public:
    using Question = Observable<std::string>;
    void Load(Question permission, Question pushToken, Question tracking);

private:
    void Ask(const Ref<Button>& button, Question question);
    Ref<Button> _permission = Field("permission", &_permission);
    Ref<Button> _pushToken = Field("pushToken", &_pushToken);
    Ref<Button> _tracking = Field("tracking", &_tracking);
    Ref<Text> _answer = Field("answer", &_answer);
};

// Beside a button: ends the game as a fault would, to see what is told of it.
class ForceCrashComponent final : public Component {
public:
    static void ForceCrash() { Device::CrashlyticsUtils::ForceNativeCrash(); }

private:
    void OnCreated() override { Object()->Get<Button>()->Clicked().Subscribe(*this, ForceCrash); }
};

}  // namespace Vandrel::Devtools
