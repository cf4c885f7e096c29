#include "album/album_view.h"

#include "backend/game_settings.h"
#include "items/album_news.h"
#include "items/events.h"
#include "shell/transitions.h"

namespace Vandrel::Collectibles {
namespace {

constexpr float openShare = 1.16f;                // of another tab's width
constexpr float restingRise = 22, openRise = 58;  // of the badge over the tab's upper edge

}  // namespace

void InventoryTabButton::Open(const Maybe<std::string>& itemId) {
    Show(true);
    if (const Ref<IAlbumPage> page = _page->Get<IAlbumPage>()) page->Open(itemId);
    else _page->Get<ICollectibleInventoryView>()->Show();
}

void InventoryTabButton::Close() {
    Show(false);
    if (const Ref<IAlbumPage> page = _page->Get<IAlbumPage>()) page->Close();
    else if (const Ref<ICollectibleInventoryView> skins = _page->Get<ICollectibleInventoryView>()) skins->Hide();
}

void InventoryTabButton::Show(bool isOpen) {
    _look->Show(isOpen ? "On" : "Off");
    _share->flexible = {isOpen ? openShare : 1, 0};
    _scene->SetActive(isOpen);
    _badge->SetAnchoredPosition({_badge->AnchoredPosition().x, isOpen ? openRise : restingRise});
}

void InventoryTabButton::ShowBadge(int amount) {
    _badge->SetActive(amount > 0);
    if (amount > 0) _badge->InChildren<Text>(true)->SetValue(std::to_string(amount));
}

void AlbumView::Open(const std::string& referral, const Maybe<std::string>& itemId) {
    Close();
    _parts = _getParts();
    const std::string type = itemId ? CollectibleTypes::GetTypeFromString(*itemId) : "";
    Ref<InventoryTabButton> first;
    for (const Ref<InventoryTabButton>& tab : _tabs) {
        const bool isThere = _parts.settings->GetBool(tab->Switch(), false);
        tab->Object()->SetActive(isThere);
        if (isThere && (!first || tab->Type() == type)) first = tab;
        tab->OnSelected().Subscribe(_open, [this, tab] {
            if (tab != _current) Turn(tab);
            _parts.notifyEvent->Execute(CollectiblesEvents::ChangeInventoryTab(tab->Type()));
        });
    }
    _parts.news->Changed().Subscribe(_open, [this] { ShowNews(); });
    ShowNews();
    if (!first) return;
    _current = first;
    _current->Open(itemId);
    _parts.notifyEvent->Execute(CollectiblesEvents::NavigateToInventory(referral, first->Type()));
}

void AlbumView::Turn(const Ref<InventoryTabButton>& to) {
    if (_current) _current->Close();
    _current = to;
    _current->Open(Nothing);
    _animator->SetTrigger("turn");
}

void AlbumView::ShowNews() {
    for (const Ref<InventoryTabButton>& tab : _tabs) tab->ShowBadge(_parts.news->Count(tab->Type()));
}

void AlbumView::Close() {
    _open.Clear();
    for (const Ref<InventoryTabButton>& tab : _tabs) tab->Close();
    _current = {};
}

void InventoryView::Use(std::function<void()> showNewsOnTab, std::function<void()> openShop) {
    _showNewsOnTab = std::move(showNewsOnTab);
    _openShop = std::move(openShop);
}

void InventoryView::DidAppear() {
    _plus->Object()->SetActive(bool(_openShop));
    _plus->Clicked().Subscribe(Appearance(), [this] { _openShop(); });
    _album->Open("tab_bar");
}

void CollectiblesInventoryWrapperView::WithReferral(const std::string& referral, const Maybe<std::string>& selectedItem) {
    _referral = referral;
    _selectedItem = selectedItem;
}

void CollectiblesInventoryWrapperView::DidLoad() {
    if (_referral.find_first_not_of(" \t\n") == std::string::npos) throw std::invalid_argument("Referral must not be blank");
}

void CollectiblesInventoryWrapperView::DidAppear() {
    _backButton->Clicked().Subscribe(Appearance(), [this] { OnExitView(); });
    _album->Open(std::exchange(_referral, ""), std::exchange(_selectedItem, Nothing));
}

void CollectiblesInventoryWrapperView::OnExitView() { GoBack(std::make_shared<Shell::TransitionAlpha>(0.25f)); }

}  // namespace Vandrel::Collectibles
