#include "settings/language_page.h"

#include "analytics/event_tagger.h"
#include "analytics/user_properties.h"
#include "engine/scene.h"
#include "shell/navigation_service.h"
#include "texts/translator.h"

namespace Vandrel::Ui {
namespace {

constexpr double apart = 0.06;   // seconds from one plank to the next
constexpr double seenFor = 0.9;  // between the choice and the way back

struct Known {
    const char* code;
    const char* flag;
    const char* greeting;
};
constexpr Known known[] = {{"en", "gb", "Hello!"}, {"es", "es", "¡Hola!"}, {"fr", "fr", "Bonjour !"}, {"de", "de", "Hallo!"},  {"it", "it", "Ciao!"},
                           {"pt", "br", "Olá!"},   {"nl", "nl", "Hoi!"},   {"ru", "ru", ""},          {"tr", "tr", "Merhaba!"}};
Known Find(const std::string& code) {
    for (const Known& one : known)
        if (one.code == code) return one;
    return {"", "default", ""};
}

}  // namespace

// Planks point to both sides in turn, none quite straight.
void LanguageItemView::Show(const std::string& code, const std::string& name, int place) {
    constexpr Vec2 tilts[] = {{14, 1.2f}, {-18, -1}, {10, 0.8f}, {-14, -1.2f}, {18, 1}, {-10, -0.8f}, {14, 1.2f}};  // sideways, degrees
    _key = code;
    _language->SetValue(name);
    _greeting->SetValue(Find(code).greeting);
    _flag->SetPicture(LanguageView::GetFlag(code));
    const Vec2 tilt = tilts[place % int(std::size(tilts))];
    const bool left = place % 2;
    for (const Ref<SceneObject>& wood : _wood) wood->SetScale({left ? -1.0f : 1.0f, 1});
    Object()->SetAnchoredPosition({tilt.x, -200.0f * float(place)});
    Object()->SetRotation(tilt.y);
}

void LanguageItemView::Mark(bool chosen) {
    _look->Show(chosen ? "Chosen" : "Free");
    _greeting->Object()->SetActive(!chosen);  // the tick takes its place
}

Sprite LanguageView::GetFlag(const std::string& language) { return {std::string("emoji/flag-") + Find(language).flag}; }

void LanguageView::OnCreated() {
    _postMin = _post->OffsetMin();
    _postMax = _post->OffsetMax();
    _place = _items->AnchoredPosition();
}

void LanguageView::OnEnabled() {
    for (const std::string& code : _languages->GetAllLanguages()) {
        const Ref<LanguageItemView> item = Instantiate(_languageItemPrefab, _items)->Get<LanguageItemView>();
        item->Show(code, _languages->GetLanguageLocalizationKey(code), int(_languageItems.size()));
        item->OnPress().Subscribe(_disposables, [this, code] { OnLanguageButtonPressed(code); });
        item->Object()->SetActive(false);
        Timer(TimeSpan::FromSeconds(apart * double(_languageItems.size()))).Subscribe(_disposables, [item] { item->Object()->SetActive(true); });
        _languageItems.push_back(item);
    }
    Mark(_languages->GetLanguage());
    // A post that is as high as its planks need; more than it can carry are smaller.
    constexpr int most = 7;
    const int count = int(_languageItems.size());
    const float scale = float(most) / float(std::max(most, count));
    _items->SetScale({scale, scale});
    const float spare = 100 * float(std::max(0, most - count));
    _post->SetOffsets(_postMin, _postMax - Vec2{0, spare});
    _items->SetAnchoredPosition(_place - Vec2{0, spare});
}

void LanguageView::OnDisabled() {
    _disposables.Clear();
    _languageItems.clear();
    _items->DestroyChildren();
}

void LanguageView::Mark(const std::string& code) {
    for (const Ref<LanguageItemView>& item : _languageItems) item->Mark(item->Code() == code);
}

void LanguageView::OnLanguageButtonPressed(const std::string& code) {
    if (code != _languages->GetLanguage()) {
        _languages->SetLanguage(code);
        _tagger->SetUserProperty(Analytics::UserPropertyKeys::LANGUAGE_APP, code);
        Shell::NavigationService::RemoveInactiveInstances();  // they come back in the new language
    }
    Mark(code);
    _host->SetTrigger("cheer");
    Timer(TimeSpan::FromSeconds(seenFor)).Subscribe(_disposables, [this] { _chosen.OnNext(); });
}

}  // namespace Vandrel::Ui
