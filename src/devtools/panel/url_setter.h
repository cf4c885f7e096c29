#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/text_input.h"
#include "engine/variants.h"
#include "streams/subject.h"

namespace Vandrel::Devtools {

enum class CheatEnvironment { Custom, Staging, Prod };

// Puts another address in the place of one of the program's settings, until the program ends: typed, or one of three.
class CheatUrlSetter final : public Component {
public:
    // The address is in place.
    Observable<CheatEnvironment> OnEnvironmentChanged() const { return _environmentChanged; }
    // What has to be over before one of the three takes effect; if it fails, everything stays as it is.
    void Before(std::function<Observable<Unit>()> prepare) { _prepare = std::move(prepare); }
    void SetUrl(const std::string& url);  // empty: as the settings file has it
    void SetUrl(CheatEnvironment environment) { SetUrl(_presets.at(std::size_t(environment))); }

private:
    void OnCreated() override;
    void Choose(CheatEnvironment environment);
    void Show();

    std::string _urlKey = Field("urlKey", &_urlKey);
    Ref<TextInput> _urlText = Field("urlText", &_urlText);
    std::vector<std::string> _presets = Field("presets", &_presets);  // custom, staging, production
    std::vector<Ref<Button>> _buttons = Field("buttons", &_buttons);
    std::vector<Ref<Variants>> _looks = Field("looks", &_looks);  // of the buttons: On, Off
    std::function<Observable<Unit>()> _prepare;
    bool _isChanging = false;
    Subject<CheatEnvironment> _environmentChanged;
};

// Addresses of the settings file that somebody has put into the device's preferences. Nothing reads them by itself.
class ApplicationSettingsOverride {
public:
    static std::string ToKey(const std::string& id) { return "Properties." + id + ".Override"; }
    static bool Exists(const std::string& id);
    static std::string GetString(const std::string& id);
    static void DeleteKey(const std::string& id);
};

}  // namespace Vandrel::Devtools
