#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/layout.h"
#include "engine/variants.h"
#include "shell/view.h"

namespace Vandrel {
class IGameSettingsService;
class INotifyEvent;
}  // namespace Vandrel

namespace Vandrel::Collectibles {

class AlbumNews;

// One of the album's index tabs, and the page behind it.
class InventoryTabButton final : public Component {
public:
    const std::string& Type() const { return _type; }  // "pawn", "frame", "roulette"
    const std::string& Switch() const { return _switch; }
    Observable<Unit> OnSelected() const { return _button->Clicked(); }
    void Show(bool isOpen);  // with an empty page
    void Open(const Maybe<std::string>& itemId);
    void Close();
    void ShowBadge(int amount);
    void SetEnds(bool isFirst, bool isLast);  // there it runs straight into the page

private:
    std::string _type = Field("type", &_type);
    std::string _switch = Field("switch", &_switch);  // from afar
    Ref<Button> _button = Field("button", &_button);
    Ref<Variants> _look = Field("look", &_look);
    Ref<LayoutElement> _share = Field("share", &_share);
    Ref<SceneObject> _badge = Field("badge", &_badge);
    Ref<SceneObject> _first = Field("first", &_first);
    Ref<SceneObject> _last = Field("last", &_last);
    Ref<SceneObject> _scene = Field("scene", &_scene);
    Ref<SceneObject> _page = Field("page", &_page);  // a CollectiblesInventoryWidget, or a list of skins
};

// Pawns, frames and wheels: what there is, what the player has, and what they wear. It opens once its screen has come, and
// keeps what it shows while that leaves.
class AlbumView final : public Component {
public:
    struct Parts {
        std::shared_ptr<IGameSettingsService> settings;
        std::shared_ptr<INotifyEvent> notifyEvent;
        std::shared_ptr<AlbumNews> news;
    };
    void SetParts(std::function<Parts()> parts) { _getParts = std::move(parts); }

    void Open(const std::string& referral, const Maybe<std::string>& itemId = Nothing);
    void Leave() { _open.Clear(); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Turn(const Ref<InventoryTabButton>& to);
    Ref<InventoryTabButton> Find(const std::string& type) const;  // or the first one that there is
    void ShowNews();

    std::vector<Ref<InventoryTabButton>> _tabs = Field("tabs", &_tabs);
    Ref<Animator> _animator = Field("animator", &_animator);

    std::function<Parts()> _getParts;
    Parts _parts;
    Ref<InventoryTabButton> _current;
    Disposer _open;
};

// The album as a tab of the home screen.
class InventoryView final : public Shell::UnityView {
public:
    void Use(std::function<void()> showNewsOnTab, std::function<void()> openShop);  // no shop: null

protected:
    void DidLoad() override { _showNewsOnTab(); }
    void DidAppear() override;
    void WillDisappear() override { _album->Leave(); }

private:
    Ref<AlbumView> _album = Field("album", &_album);
    Ref<Button> _plus = Field("plus", &_plus);  // beside the coins
    std::function<void()> _showNewsOnTab, _openShop;
};

// The album over whatever led there.
class CollectiblesInventoryWrapperView final : public Shell::UnityView {
public:
    void WithReferral(const std::string& referral, const Maybe<std::string>& selectedItem);

protected:
    void DidLoad() override;
    void DidAppear() override;
    void WillDisappear() override;

private:
    void Open();
    void OnExitView();

    Ref<AlbumView> _album = Field("album", &_album);
    Ref<Button> _backButton = Field("backButton", &_backButton);
    std::string _referral;
    Maybe<std::string> _selectedItem;
    bool _isOpen = false;
};

}  // namespace Vandrel::Collectibles
