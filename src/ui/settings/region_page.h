#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/recycling_list.h"
#include "engine/scroll_view.h"
#include "streams/subject.h"

namespace Vandrel {
class IRegionService;
namespace Analytics {
class IEventTagger;
}
}  // namespace Vandrel

namespace Vandrel::Ui {

// The flag of a country by its two letters, or a white one.
Sprite GetFlag(const std::string& countryCode);

class RegionItemView final : public Component {
public:
    void Show(const std::string& countryCode, const std::string& name, bool selected);
    void WithAction(std::function<void(const std::string&)> onSelected) { _onSelected = std::move(onSelected); }
    void OnCreated() override;

private:
    Ref<Button> _button = Field("button", &_button);
    Ref<Text> _countryName = Field("country", &_countryName);
    Ref<Image> _flag = Field("flag", &_flag);
    Ref<SceneObject> _check = Field("check", &_check);
    std::function<void(const std::string&)> _onSelected;
    std::string _countryCode;
};

// The countries by name; the list opens at the player's own.
class RegionSelectorView final : public Component {
public:
    void Provide(std::shared_ptr<IRegionService> service, std::shared_ptr<Analytics::IEventTagger> tagger) {
        _service = std::move(service);
        _tagger = std::move(tagger);
    }
    Observable<Unit> Chosen() const { return _chosen.AsObservable(); }
    void OnEnabled() override;

private:
    struct RegionItem {
        std::string code, name;
    };
    void ChangeRegion(const std::string& countryCode);

    Ref<RecyclingList> _list = Field("list", &_list);
    Ref<ScrollView> _scroll = Field("scroll", &_scroll);
    std::shared_ptr<IRegionService> _service;
    std::shared_ptr<Analytics::IEventTagger> _tagger;
    std::vector<RegionItem> _regions;
    Subject<Unit> _chosen;
};

}  // namespace Vandrel::Ui
