#include "panel/url_setter.h"

#include "backend/settings.h"
#include "engine/preferences.h"
#include "foundation/properties.h"

namespace Vandrel::Devtools {

void CheatUrlSetter::OnCreated() {
    _urlText->Ended().Subscribe(*this, [this](const std::string& url) {
        if (url != QlvSettings::GetStringOrDefault(_urlKey)) SetUrl(url);
    });
    for (std::size_t i = 0; i < _buttons.size(); ++i) _buttons[i]->Clicked().Subscribe(*this, [this, i] { Choose(CheatEnvironment(i)); });
    Show();
}

void CheatUrlSetter::Choose(CheatEnvironment environment) {
    if (std::exchange(_isChanging, true)) return;
    (_prepare ? _prepare() : Observable<Unit>::Return(Unit()))
        .Take(1)
        .Do([this, environment] { SetUrl(environment); })
        .OrLog()
        .Finally([this] { _isChanging = false; })
        .Subscribe(*this, [this, environment] { _environmentChanged.OnNext(environment); });
}

void CheatUrlSetter::SetUrl(const std::string& url) {
    if (!LocalProperties::Initialized()) LocalProperties::SetProperties(std::make_shared<Properties>());
    if (url.empty()) LocalProperties::GetProperties()->RemoveProperty(_urlKey);
    else LocalProperties::GetProperties()->SetProperty(_urlKey, url);
    Show();
}

void CheatUrlSetter::Show() {
    const std::string url = QlvSettings::GetStringOrDefault(_urlKey), own = ApplicationSettings::GetString(_urlKey);
    _urlText->SetQuietly(url);
    for (std::size_t i = 0; i < _looks.size(); ++i) _looks[i]->Show(url == (_presets.at(i).empty() ? own : _presets[i]) ? "On" : "Off");
}

bool ApplicationSettingsOverride::Exists(const std::string& id) { return Preferences::Has(ToKey(id)); }
std::string ApplicationSettingsOverride::GetString(const std::string& id) { return Preferences::GetString(ToKey(id)); }
void ApplicationSettingsOverride::DeleteKey(const std::string& id) { Preferences::Delete(ToKey(id)); }

}  // namespace Vandrel::Devtools
