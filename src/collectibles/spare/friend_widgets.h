#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "engine/text_input.h"
#include "engine/toggle.h"
#include "friends/friends_service.h"
#include "streams/subject.h"
#include "texts/localized_text.h"

namespace Vandrel::Users {
class IProfilePictureService;
}

namespace Vandrel::Friends {

// An invitation couldn't be made or shared, for whatever reason: the message tells it.
class CannotPrepareInvitationException final : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A friend to tap or, with a toggle, to choose: the picture. Until there is one the first letter stands there, or one of the
// game's animals where the template has no letter.
class FriendWidget final : public Component {
public:
    void Load(const Friend& theFriend, const Sprite& ground, Users::IProfilePictureService& pictures);
    void Unload() { _loading.Clear(); }  // a picture that comes late isn't shown
    const Friend& Model() const { return _friend; }
    Observable<Friend> OnChosen() const;
    Observable<Unit> OnToggleOff() const;  // never, where there is only a button
    void Join(const Ref<ToggleGroup>& group) {
        if (_toggle) _toggle->SetGroup(group);
    }

private:
    Ref<Button> _button = Field("button", &_button, Ref<Button>());
    Ref<Toggle> _toggle = Field("toggle", &_toggle, Ref<Toggle>());
    Ref<Image> _ground = Field("ground", &_ground);
    Ref<Image> _image = Field("image", &_image);
    Ref<Text> _txtLetter = Field("txtLetter", &_txtLetter, Ref<Text>());
    Ref<Text> _txtUsername = Field("txtUsername", &_txtUsername);
    Ref<Translation::ParameterizedLocalizedText> _foundBy = Field("foundBy", &_foundBy, Ref<Translation::ParameterizedLocalizedText>());
    Friend _friend;
    Disposer _loading;
};

// The player's friends, below one another or side by side.
class FriendsCollectionWidget final : public Component {
public:
    using Friends = std::vector<Friend>;
    struct Parts {
        std::function<Observable<Friends>(const std::string& userId, const std::vector<FriendsProvider>&)> getFriends;
        std::shared_ptr<Users::IProfilePictureService> pictures;
    };
    void Use(Parts parts) { _parts = std::move(parts); }

    void FetchFriends(const std::string& userId, const std::vector<FriendsProvider>& friendsProviders);
    void FilterBy(const std::string& filter);  // by a part of the name; too short a filter shows all

    Observable<Unit> OnFetchingFriends() const { return _fetching; }
    Observable<Friends> OnFriendsFetched() const { return _fetched; }
    Observable<Friend> OnFriendSelected() const { return _selected; }
    Observable<std::exception_ptr> OnError() const { return _error; }

private:
    void UpdateFriends(const Friends& friends);

    TemplateRef _prfFriend = Field("prfFriend", &_prfFriend);
    Ref<SceneObject> _friendsContainer = Field("friendsContainer", &_friendsContainer);
    Ref<ToggleGroup> _toggleGroup = Field("toggleGroup", &_toggleGroup, Ref<ToggleGroup>());
    int _charactersQtyToEnableFiltering = Field("charactersQtyToEnableFiltering", &_charactersQtyToEnableFiltering, 2);

    Parts _parts;
    std::vector<Ref<FriendWidget>> _items;
    Subject<Unit> _fetching;
    Subject<Friends> _fetched;
    Subject<Friend> _selected;
    Subject<std::exception_ptr> _error;
    Disposer _loading, _choosing;  // of those who are shown, whatever comes of asking again
};

// One friend to be chosen, or whoever chance brings.
class FriendToggleSearchWidget final : public Component {
public:
    Ref<FriendsCollectionWidget> Collection() const { return _collection; }
    Observable<Friend> OnSelectFriendClicked() const { return _selectFriend; }
    Observable<Unit> OnSelectRandomClicked() const { return _selectRandom; }
    void ClearFriendSelection();
    void OnCreated() override;

private:
    void Select(const Maybe<Friend>& theFriend);

    Ref<FriendsCollectionWidget> _collection = Field("friends", &_collection);
    Ref<Toggle> _tglRandomSelection = Field("tglRandomSelection", &_tglRandomSelection);
    Ref<TextInput> _inpSearch = Field("inpSearch", &_inpSearch);
    Ref<Button> _btnSelectFriend = Field("btnSelectFriend", &_btnSelectFriend);
    Ref<Translation::ParameterizedLocalizedText> _label = Field("label", &_label);  // what the button will do
    Maybe<Friend> _chosen;
    Subject<Friend> _selectFriend;
    Subject<Unit> _selectRandom;
};

class InviteFriendButtonWidget final : public Component {
public:
    using Invite = std::function<Observable<Unit>(const std::string& userId, const std::string& message)>;
    void Use(Invite invite) { _invite = std::move(invite); }
    void Load(const std::string& userId) { _userId = userId; }
    Observable<Unit> OnInviteFriendClicked() const { return _btnInviteFriend->Clicked(); }
    Observable<Unit> OnInvitePresented() const { return _presented; }
    Observable<std::exception_ptr> OnError() const { return _error; }
    void OnCreated() override;

private:
    std::string _tidShareMessage = Field("tidShareMessage", &_tidShareMessage, "TID_lets_play");
    std::string _tidApplicationName = Field("tidApplicationName", &_tidApplicationName, "TID_app_name");
    Ref<Button> _btnInviteFriend = Field("btnInviteFriend", &_btnInviteFriend);
    Invite _invite;
    std::string _userId;
    Subject<Unit> _presented;
    Subject<std::exception_ptr> _error;
};

}  // namespace Vandrel::Friends
