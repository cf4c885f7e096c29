#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/variants.h"
#include "streams/subject.h"

namespace Vandrel::Analytics {
class IEventTagger;
}
namespace Vandrel::Translation {
class ITranslatorService;
}

namespace Vandrel::Ui {

// A plank of the signpost: a language in its own words.
class LanguageItemView final : public Component {
public:
    void Show(const std::string& code, const std::string& name, int place);
    void Mark(bool chosen);
    const std::string& Code() const { return _key; }
    Observable<Unit> OnPress() const { return _button->Clicked(); }

private:
    Ref<Button> _button = Field("button", &_button);
    Ref<Text> _language = Field("language", &_language);
    Ref<Text> _greeting = Field("greeting", &_greeting);
    Ref<Image> _flag = Field("flag", &_flag);
    std::vector<Ref<SceneObject>> _wood = Field("wood", &_wood);  // points to the right
    Ref<Variants> _look = Field("look", &_look);
    std::string _key;
};

// The languages to choose from. They are put up anew whenever the page appears.
class LanguageView final : public Component {
public:
    void Provide(std::shared_ptr<Translation::ITranslatorService> languages, std::shared_ptr<Analytics::IEventTagger> tagger) {
        _languages = std::move(languages);
        _tagger = std::move(tagger);
    }
    Observable<Unit> Chosen() const { return _chosen.AsObservable(); }  // a moment after the tap, when it has been seen
    static Sprite GetFlag(const std::string& language);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnLanguageButtonPressed(const std::string& code);
    void Mark(const std::string& code);

    TemplateRef _languageItemPrefab = Field("item", &_languageItemPrefab);
    Ref<SceneObject> _items = Field("items", &_items);
    Ref<SceneObject> _post = Field("post", &_post);
    Ref<Animator> _host = Field("host", &_host);  // cheers
    std::shared_ptr<Translation::ITranslatorService> _languages;
    std::shared_ptr<Analytics::IEventTagger> _tagger;
    std::vector<Ref<LanguageItemView>> _languageItems;
    Vec2 _postMin, _postMax, _place;  // with seven planks
    Subject<Unit> _chosen;
    Disposer _disposables;
};

}  // namespace Vandrel::Ui
