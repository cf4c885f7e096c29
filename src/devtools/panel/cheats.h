#pragma once

#include "board/cartridge.h"
#include "board/cheats.h"
#include "board/game_events.h"
#include "collectibles/items.h"
#include "engine/button.h"
#include "engine/dropdown.h"
#include "engine/pointer_events.h"
#include "engine/toggle.h"
#include "streams/broker.h"
#include "streams/subject.h"
#include "users/profiles.h"
#include "users/user_account.h"

namespace Vandrel::Devtools {

// Moves the pawn about the board.
class GameplayCheatView final : public Component {
public:
    Observable<int> Roll() { return _roll; }  // so many levels on
    Observable<Unit> Last() { return _buttons.at(6)->Clicked(); }
    Observable<Unit> TeleportToggle() { return _buttons.at(7)->Clicked(); }
    Observable<Unit> Finish() { return _buttons.at(8)->Clicked(); }
    Observable<Unit> Start() { return _buttons.at(9)->Clicked(); }
    Observable<Unit> AdvanceMap() { return _buttons.at(10)->Clicked(); }
    Observable<Ref<Board::ITile>> CheatMovement();  // the tile that is tapped next; absent: something else was
    Observable<Unit> OnDisable() { return _disabled; }

private:
    void OnCreated() override;
    void OnDisabled() override { _disabled.OnNext(); }
    void ShowAim(bool on);

    std::vector<Ref<Button>> _buttons = Field("buttons", &_buttons);  // +1 to +6, last, teleport, finish, start, next map
    Ref<PointerEvents> _catcher = Field("catcher", &_catcher);        // over the board while a tile is chosen, which isn't to be played
    Ref<SceneObject> _held = Field("held", &_held);                   // the look of a button that waits for its tile
    Ref<SceneObject> _mark = Field("mark", &_mark);                   // round the tile under the finger
    Subject<int> _roll;
    Subject<Unit> _disabled;
};

class CheatPresenter {
public:
    CheatPresenter(const Ref<GameplayCheatView>& view, std::shared_ptr<Board::ICheatService> cheats);
    void ProcessTeleport();

private:
    Ref<GameplayCheatView> _view;
    std::shared_ptr<Board::ICheatService> _cheats;
    Disposer _teleport;  // the one that waits for its tile
    Lifetime _life;
};

// Shows a sheet of cheats while its switch is on and the game is where they work.
class CheatsSwitch : public Component {
protected:
    void SetCanShow(bool can) {
        _canShow = can;
        ShowCheatView();
    }

private:
    void OnCreated() override;
    void ShowCheatView() { _cheats->SetActive(_toggle->On() && _canShow); }

    Ref<Toggle> _toggle = Field("toggle", &_toggle);
    Ref<SceneObject> _cheats = Field("cheats", &_cheats);
    bool _canShow = false;
};

// While a board is played.
class CheatsToggle final : public CheatsSwitch {
public:
    void Follow(const Observable<EventPtr>& events);

private:
    Board::CartridgeEventListener<Board::QuendaleEvent> _listener;
};

// While a map of hexagons waits for the player.
class HexagonalCheatsToggle final : public CheatsSwitch {
public:
    void Follow(const MessageBroker& bus);
};

// Puts a frame around everybody's face.
class CheatsAvatarFrames final : public Component {
public:
    void Load(std::shared_ptr<Users::IFrameOverride> profiles, std::shared_ptr<Collectibles::ICollectibleService> collectibles,
              std::shared_ptr<Users::IUserAccountService> account);

private:
    void OnEnabled() override { LoadDropdownIds(); }
    void LoadDropdownIds();
    Ref<Dropdown> _dropdown = Field("dropdown", &_dropdown);
    std::shared_ptr<Users::IFrameOverride> _profiles;
    std::shared_ptr<Collectibles::ICollectibleService> _collectibles;
    std::shared_ptr<Users::IUserAccountService> _account;
    Disposer _loading;
};

}  // namespace Vandrel::Devtools
