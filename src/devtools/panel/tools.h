#pragma once

#include "economy/user_resources.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/log.h"
#include "engine/object.h"
#include "engine/text_input.h"
#include "engine/variants.h"

namespace Vandrel::Devtools {

// Keeps the last lines of the log, to be written to a file.
class DumpDebugInfo final : public Component {
public:
    static constexpr std::size_t Most = 5000;
    static void Capture();  // from now on
    static std::string BuildLog();
    static std::string SaveTextToFile(const std::string& text);  // answers its path
    static std::string ToString(const LogLine& line);            // what follows the first line is set in

private:
    void OnCreated() override;
    static void Dump();
    Ref<Button> _button = Field("button", &_button);
};

class TimeScaleEditor final : public Component {
private:
    void OnCreated() override;
    void OnDestroyed() override;
    void SetTimeScale(std::size_t index);
    std::vector<Ref<Button>> _buttons = Field("buttons", &_buttons);  // once, twice and three times as fast
    std::vector<Ref<Variants>> _looks = Field("looks", &_looks);
};

// Adds coins, takes some, and writes what the player has to the log.
class UpdateInventoryStub final : public Component {
public:
    void Load(std::shared_ptr<Economy::IUserResources> resources);

private:
    void Modify(std::int64_t amount, Economy::ResourceEventOperation operation);
    void GetInventory();
    Ref<Button> _sync = Field("sync", &_sync);
    Ref<Button> _increment = Field("increment", &_increment);
    Ref<Button> _decrement = Field("decrement", &_decrement);
    std::shared_ptr<Economy::IUserResources> _resources;
};

// Makes up an address to log in with, and copies it.
class GenerateRandomMailComponent final : public Component {
public:
    static std::string GenerateRandomEmail();

private:
    void OnCreated() override;
    Ref<Button> _button = Field("button", &_button);
    Ref<TextInput> _loginInput = Field("loginInput", &_loginInput);
};

// Would open the log console for whoever shakes the machine. This one can't be shaken, so it goes at once.
class DebugShakeDetection final : public Component {
public:
    void Toggle();

private:
    void OnStarted() override { Object()->Destroy(); }
    int _notifications = 0;
};

}  // namespace Vandrel::Devtools
