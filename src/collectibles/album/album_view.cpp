#include "album/album_view.h"

#include "album/inventory_widget.h"
#include "backend/game_settings.h"
#include "items/album_news.h"
#include "items/events.h"
#include "shell/transitions.h"

namespace Vandrel::Collectibles {
namespace {

constexpr float openShare = 1.16f;                // of another tab's width
constexpr float restingRise = 22, openRise = 58;  // of the badge over the tab's upper edge

}  // namespace

void InventoryTabButton::Show(bool isOpen) {
    _look->Show(isOpen ? "On" : "Off");
    _share->flexible = {isOpen ? openShare : 1, 0};
    _badge->SetAnchoredPosition({_badge->AnchoredPosition().x, isOpen ? openRise : restingRise});
    _scene->SetActive(isOpen);
    _page->SetActive(isOpen);
}

void InventoryTabButton::Open(const Maybe<std::string>& itemId) {
    if (const auto page = _page->Get<CollectiblesInventoryWidget>()) page->Open(itemId);
    else _page->Get<ICollectibleInventoryView>()->Show();
}

void InventoryTabButton::Close() {
    if (const auto page = _page->Get<CollectiblesInventoryWidget>()) page->Close();
    else _page->Get<ICollectibleInventoryView>()->Hide();
}

void InventoryTabButton::ShowBadge(int amount) {
    _badge->SetActive(amount > 0);
    if (amount > 0) _badge->InChildren<Text>(true)->SetValue(std::to_string(amount));
}

void InventoryTabButton::SetEnds(bool isFirst, bool isLast) {
    _first->SetActive(isFirst);
    _last->SetActive(isLast);
}

void AlbumView::OnEnabled() {
    _parts = _getParts();
    std::vector<Ref<InventoryTabButton>> there;
    for (const Ref<InventoryTabButton>& tab : _tabs) {
        tab->Object()->SetActive(_parts.settings->GetBool(tab->Switch(), false));
        if (tab->Object()->ActiveSelf()) there.push_back(tab);
    }
    for (const Ref<InventoryTabButton>& tab : there) tab->SetEnds(tab == there.front(), tab == there.back());
    _current = Find("");
    for (const Ref<InventoryTabButton>& tab : _tabs) tab->Show(tab == _current);
    ShowNews();
}

void AlbumView::OnDisabled() {
    if (_current) _current->Close();
}

Ref<InventoryTabButton> AlbumView::Find(const std::string& type) const {
    Ref<InventoryTabButton> found;
    for (const Ref<InventoryTabButton>& tab : _tabs)
        if (tab->Object()->ActiveSelf() && (!found || tab->Type() == type)) found = tab;
    return found;
}

void AlbumView::Open(const std::string& referral, const Maybe<std::string>& itemId) {
    for (const Ref<InventoryTabButton>& tab : _tabs)
        tab->OnSelected().Subscribe(_open, [this, tab] {
            if (tab != _current) {
                Turn(tab);
                _current->Open(Nothing);
                _animator->SetTrigger("turn");
            }
            _parts.notifyEvent->Execute(CollectiblesEvents::ChangeInventoryTab(tab->Type()));
        });
    _parts.news->Changed().Subscribe(_open, [this] { ShowNews(); });
    ShowNews();
    if (!_current) return;
    if (itemId) Turn(Find(CollectibleTypes::GetTypeFromString(*itemId)));
    _animator->SetTrigger("open");
    _current->Open(itemId);
    _parts.notifyEvent->Execute(CollectiblesEvents::NavigateToInventory(referral, _current->Type()));
}

void AlbumView::Turn(const Ref<InventoryTabButton>& to) {
    if (to == _current) return;
    _current->Close();
    _current->Show(false);
    _current = to;
    _current->Show(true);
}

void AlbumView::ShowNews() {
    for (const Ref<InventoryTabButton>& tab : _tabs) tab->ShowBadge(_parts.news->Count(tab->Type()));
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
    NextFrame().Subscribe(*this, [this] {  // while what led there still fades away
        if (Object()->ActiveInScene()) Open();
    });
}

void CollectiblesInventoryWrapperView::Open() {
    if (!std::exchange(_isOpen, true)) _album->Open(std::exchange(_referral, ""), std::exchange(_selectedItem, Nothing));
}

void CollectiblesInventoryWrapperView::DidAppear() {
    _backButton->Clicked().Subscribe(Appearance(), [this] { OnExitView(); });
    Open();
}

void CollectiblesInventoryWrapperView::WillDisappear() {
    _isOpen = false;
    _album->Leave();
}

void CollectiblesInventoryWrapperView::OnExitView() { GoBack(std::make_shared<Shell::TransitionAlpha>(0.25f)); }

}  // namespace Vandrel::Collectibles
