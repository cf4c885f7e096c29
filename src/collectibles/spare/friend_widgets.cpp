#include "spare/friend_widgets.h"

#include "engine/scene.h"
#include "foundation/text.h"
#include "users/profiles.h"

namespace Vandrel::Friends {
namespace {

constexpr std::array<const char*, 6> grounds{"sport", "history", "art", "entertainment", "geography", "science"};

std::string FirstLetter(const std::string& name) {
    std::u32string first = ToLetters(name).substr(0, 1);
    for (char32_t& c : first)  // also with the accents of Western Europe
        if ((c >= U'a' && c <= U'z') || (c >= U'à' && c <= U'þ' && c != U'÷')) c -= U'a' - U'A';
    return FromLetters(first);
}

}  // namespace

void FriendWidget::Load(const Friend& theFriend, const Sprite& ground, Users::IProfilePictureService& pictures) {
    _friend = theFriend;
    Object()->SetName(theFriend.Name);
    _ground->SetPicture(ground);
    _txtUsername->SetValue(theFriend.Name);
    const auto show = [this](bool letter) {
        if (_txtLetter) _txtLetter->Object()->SetActive(letter);
        _image->Object()->SetActive(!letter);
    };
    show(true);
    if (_txtLetter) _txtLetter->SetValue(FirstLetter(theFriend.Name));
    if (_foundBy) _foundBy->RefreshByPositionWithKey("TID_friends_by_" + theFriend.Provider, {});
    _loading.Clear();
    const auto get = [&](const std::string& address) { return pictures.Get(address, theFriend.ProviderUserId); };
    if (_txtLetter && theFriend.Picture.empty()) return;
    (_txtLetter ? get(theFriend.Picture) : get("").Concat(get(theFriend.Picture))).Subscribe(_loading, [this, show](const Sprite& picture) {
        if (!picture) return;
        show(false);
        _image->SetPicture(picture);
    });
}

Observable<Unit> FriendWidget::OnToggleOff() const {
    return _toggle ? _toggle->Changed().Where([](bool on) { return !on; }).AsUnit() : Observable<Unit>::Empty();
}

Observable<Friend> FriendWidget::OnChosen() const {
    const Observable<Unit> chosen = _toggle ? _toggle->Changed().Where([](bool on) { return on; }).AsUnit() : _button->Clicked();
    return chosen.Select([model = _friend] { return model; });
}

void FriendsCollectionWidget::FetchFriends(const std::string& userId, const std::vector<FriendsProvider>& friendsProviders) {
    _loading.Clear();
    _fetching.OnNext();
    _parts.getFriends(userId, friendsProviders)
        .Subscribe(
            _loading,
            [this](const Friends& friends) {
                _fetched.OnNext(friends);
                UpdateFriends(friends);
            },
            [this](const std::exception_ptr& error) { _error.OnNext(error); });
}

void FriendsCollectionWidget::UpdateFriends(const Friends& friends) {
    _friendsContainer->DestroyChildren();
    _items.clear();
    _choosing.Clear();
    for (const Friend& one : friends) {
        const Ref<FriendWidget> item = Instantiate(_prfFriend, _friendsContainer)->Get<FriendWidget>();
        item->Load(one, {std::string("ui/face-") + grounds[_items.size() % grounds.size()]}, *_parts.pictures);
        item->Join(_toggleGroup);
        item->OnChosen().Subscribe(_choosing, [this](const Friend& chosen) { _selected.OnNext(chosen); });
        _items.push_back(item);
    }
}

void FriendsCollectionWidget::FilterBy(const std::string& filter) {
    const bool shows = int(ToLetters(filter).size()) < _charactersQtyToEnableFiltering;
    for (const Ref<FriendWidget>& item : _items) item->Object()->SetActive(shows || ContainsIgnoringDiacriticsAndCase(item->Model().Name, filter));
}

void FriendToggleSearchWidget::OnCreated() {
    _inpSearch->Changed().Subscribe(this, [this](const std::string& text) { _collection->FilterBy(text); });
    _tglRandomSelection->Value().Where([](bool on) { return on; }).Subscribe(this, [this] { Select(Nothing); });
    _collection->OnFriendSelected().Subscribe(this, [this](const Friend& chosen) { Select(chosen); });
    _btnSelectFriend->Clicked().Subscribe(this, [this] {
        if (_chosen) _selectFriend.OnNext(*_chosen);
        else _selectRandom.OnNext();
    });
}

void FriendToggleSearchWidget::ClearFriendSelection() { Select(Nothing); }

void FriendToggleSearchWidget::Select(const Maybe<Friend>& theFriend) {
    _chosen = theFriend;
    if (theFriend) _label->RefreshByPositionWithKey("TID_friends_play_with", {theFriend->Name});
    else _label->RefreshByPositionWithKey("TID_friends_roll", {});
}

void InviteFriendButtonWidget::OnCreated() {
    _btnInviteFriend->Clicked().Subscribe(this, [this] {
        const std::string message = Translation::Translate(_tidShareMessage, {Translation::Translate(_tidApplicationName)});
        _invite(_userId, message)
            .Subscribe(
                this, [this] { _presented.OnNext(); },
                [this](const std::exception_ptr& error) {
                    _error.OnNext(std::make_exception_ptr(CannotPrepareInvitationException(TextOf(error))));
                });
    });
}

}  // namespace Vandrel::Friends
