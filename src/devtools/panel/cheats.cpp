#include "panel/cheats.h"

#include "engine/input.h"
#include "engine/log.h"
#include "hex/game_events.h"
#include "hex/tile_events.h"

namespace Vandrel::Devtools {
namespace {

constexpr const char* noOverride = "No override";

// What lies farthest back counts: the other things are in front of the board.
Ref<Board::ITile> TileAt(Vec2 position) {
    Ref<Board::ITile> last;
    for (const Ref<SceneObject>& hit : Input::ObjectsAt(position))
        for (Ref<SceneObject> o = hit; o; o = o->Parent())
            if (const Ref<Board::ITile> tile = o->Get<Board::ITile>()) {
                last = tile;
                break;
            }
    return last;
}

}  // namespace

void GameplayCheatView::OnCreated() {
    for (int levels = 1; levels <= 6; ++levels)
        _buttons.at(std::size_t(levels - 1))->Clicked().Subscribe(*this, [this, levels] { _roll.OnNext(levels); });
    _catcher->Downs().Subscribe(*this, [this](const Pointer& at) {
        const Ref<Board::ITile> tile = TileAt(at.position);
        _mark->SetActive(tile.Present());
        if (tile) _mark->SetWorldPosition(tile->GetPivotPosition());
    });
    ShowAim(false);
}

void GameplayCheatView::ShowAim(bool on) {
    _mark->SetActive(false);
    _catcher->Object()->SetActive(on);
    _held->SetActive(on);
}

Observable<Ref<Board::ITile>> GameplayCheatView::CheatMovement() {
    const Ref<GameplayCheatView> self(this);
    return _catcher->Clicks()
        .Take(1)
        .Select([](const Pointer& at) { return TileAt(at.position); })
        .DoOnSubscribe([self] { self->ShowAim(true); })
        .Finally([self] {
            if (self) self->ShowAim(false);
        });
}

CheatPresenter::CheatPresenter(const Ref<GameplayCheatView>& view, std::shared_ptr<Board::ICheatService> cheats)
    : _view(view), _cheats(std::move(cheats)) {
    view->Roll().Subscribe(_life, [this](int levels) { _cheats->AdvanceLevel(levels); });
    view->TeleportToggle().Subscribe(_life, [this] { ProcessTeleport(); });
    view->Last().Subscribe(_life, [this] { _cheats->CheatToLastTile(); });
    view->Start().Subscribe(_life, [this] { _cheats->CheatToFirstTile(); });
    view->Finish().Subscribe(_life, [this] { _cheats->CheatToFinishTile(); });
    view->AdvanceMap().Subscribe(_life, [this] { _cheats->AdvanceMap(); });
    view->OnDisable().Subscribe(_life, [this] { _teleport.Clear(); });
}

void CheatPresenter::ProcessTeleport() {
    _teleport.Clear();
    _view->CheatMovement().Subscribe(_teleport, [this](const Ref<Board::ITile>& tile) {
        if (tile) _cheats->ProcessTeleport(tile);
    });
}

void CheatsSwitch::OnCreated() {
    _toggle->SetQuietly(false);
    _toggle->Changed().Subscribe(*this, [this] { ShowCheatView(); });
    ShowCheatView();
}

void CheatsToggle::Follow(const Observable<EventPtr>& events) {
    using Board::QuendaleEvent;
    _listener.RegisterHandler(QuendaleEvent::ENTER_GAME, [this](const QuendaleEvent&) { SetCanShow(true); });
    _listener.RegisterHandler(QuendaleEvent::FINISH_BOARD, [this](const QuendaleEvent&) { SetCanShow(false); });
    _listener.StartListening(events);
}

void HexagonalCheatsToggle::Follow(const MessageBroker& bus) {
    bus.Receive<Hex::SubLevelStartEvent>().Subscribe(*this, [this] { SetCanShow(true); });
    bus.Receive<Hex::QuestionAnsweredEvent>().Subscribe(*this, [this] { SetCanShow(true); });
    bus.Receive<Hex::CategorySelectedEvent>().Subscribe(*this, [this] { SetCanShow(false); });
    bus.Receive<Hex::TopicSelectedEvent>().Subscribe(*this, [this] { SetCanShow(false); });
    bus.Receive<Hex::CloseGameEvent>().Subscribe(*this, [this] { SetCanShow(false); });
}

void CheatsAvatarFrames::Load(std::shared_ptr<Users::IFrameOverride> profiles, std::shared_ptr<Collectibles::ICollectibleService> collectibles,
                              std::shared_ptr<Users::IUserAccountService> account) {
    _profiles = std::move(profiles);
    _collectibles = std::move(collectibles);
    _account = std::move(account);
    if (!_profiles) Log(Severity::Warning, "CHEAT CheatsAvatarFrames IS NOT WORKING.... ");
    _dropdown->SetOptions({noOverride});
    _dropdown->Changed().Subscribe(*this, [this](int index) {
        if (!_profiles) return;
        if (index == 0) _profiles->ClearFrameOverride();
        else _profiles->SetFrameOverride(_dropdown->SelectedText());
    });
}

// Anew each time that the panel opens: frames come with levels, and players come and go.
void CheatsAvatarFrames::LoadDropdownIds() {
    if (!_collectibles) return;
    _account->GetUserIdAsync()
        .Where([](const Users::UserId& user) { return !user.IsEmpty(); })
        .SelectMany([items = _collectibles](const Users::UserId& user) { return items->GetAvailableItems(user.Value); })
        .OrLog()
        .Subscribe(_loading, [this](const std::map<std::string, Collectibles::ItemCollection>& collections) {
            std::vector<std::string> ids{noOverride};
            if (const auto frames = collections.find(Collectibles::CollectibleTypes::Frame); frames != collections.end())
                for (const Collectibles::CollectibleItem& item : frames->second.Items) ids.push_back(item.ID);
            _dropdown->SetOptions(ids);
        });
}

}  // namespace Vandrel::Devtools
