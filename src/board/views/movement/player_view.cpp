/*
 * Animates the pawn, dresses it and plays its sounds. Initialize publishes the view and then
 * signals the skin view, on which the presenter looks up the chosen pawn and hands its widget to
 * SetupPawn. MoveTo runs the walk as a routine, and each of its position changes passes through
 * Place, which notes the place before, so that others can tell the direction. The door, trophy and
 * celebration methods start on subscription and let the caller wait for their animations.
 */
#include "views/movement/player_view.h"

#include "audio/audio.h"
#include "audio/clip_names.h"
#include "backend/game_settings.h"
#include "collectibles/switches.h"
#include "engine/input.h"
#include "foundation/animator_extensions.h"
#include "foundation/impatience.h"
#include "streams/routine.h"

namespace Vandrel::Board {

namespace {

constexpr double SegmentSeconds = 0.25, PauseSeconds = 0.1;

}  // namespace

void PlayerSkinView::SetupPawn(const Ref<SceneObject>& widget) {
    // The view owns what it wears, so the old widget is destroyed before the new one takes its
    // place.
    if (_worn) _worn->Destroy();
    _worn = widget;
    _defaultSkin->SetActive(!widget);
    if (widget) widget->SetParent(_skinParent, Keep::LocalPlace);
}

void PlayerSkinView::StartMoving() { _animator->SetBool("isMoving", true); }
void PlayerSkinView::Hop() { _animator->Play("Moving"); }
void PlayerSkinView::StopMoving() { _animator->SetBool("isMoving", false); }
Observable<Unit> PlayerSkinView::ShowCelebration() {
    if (_worn) {
        // Optional, and not waited for: completion depends on this view's own animator alone.
        if (const Ref<Animator> own = _worn->Get<Animator>()) own->SetTrigger("glad");  // with its own face
    }
    return SetTriggerAndAwaitCompletion(_animator, "finishedBoard", "Celebrate");
}

PlayerSkinPresenter::PlayerSkinPresenter(Ref<PlayerSkinView> view, WidgetFor widgetFor, std::shared_ptr<IGameSettingsService> settings, bool isUser,
                                         std::function<std::string()> getPawnIdForCurrentUser)
    : _view(view), _widgetFor(std::move(widgetFor)), _settings(std::move(settings)), _isUser(isUser),
      _getPawnIdForCurrentUser(std::move(getPawnIdForCurrentUser)) {
    // The handler uses this presenter, which must therefore still exist whenever the view signals
    // a start.
    _view->OnViewStart().Subscribe(_view, [this] { PresentView(); });
}

void PlayerSkinPresenter::PresentView() {
    _dressing.Clear();  // what was chosen before may still be on its way
    if (!Switches::Pawns(*_settings)) return _view->SetupPawn({});
    std::string id = _getPawnIdForCurrentUser();
    // An opponent with the user's default pawn gets the opponents' default instead; other ids stay
    // as they are.
    if (!_isUser && id == UserPawnDefault) id = OpponentPawnDefault;
    // If no widget comes, DefaultIfEmpty supplies an absent one, and the pawn shows its built-in
    // figure.
    _widgetFor(id).OrLog().Take(1).DefaultIfEmpty().Subscribe(_dressing, [view = _view](const Ref<SceneObject>& widget) { view->SetupPawn(widget); });
}

void PlayerView::Initialize(std::shared_ptr<Audio::IAudioContext> audio, PlayerViewRepository& published) {
    _audioService = std::move(audio);
    published.Set(Ref<PlayerView>(this));
    // Comes last and needs the presenter to be subscribed already, since a subject doesn't repeat
    // its items to latecomers.
    _skinView->Dress();
}

// Passes on the remembered flag at each enabling, so the animator agrees with the last SetVisible.
void PlayerView::OnEnabled() { _animator->SetBool("isVisible", _visible); }

void PlayerView::SetVisible(bool visible) {
    _visible = visible;
    _animator->SetBool("isVisible", visible);
}

void PlayerView::SetPosition(Vec2 worldPosition) { Place(Object()->Parent()->WorldToLocal(worldPosition)); }

void PlayerView::Place(Vec2 localPosition) {
    // Must be read before the move: UpdateUserViewFlip compares the new place with these.
    _previousPosition = Object()->WorldPosition();
    _previousLocalPosition = Object()->LocalPosition();
    Object()->SetLocalPosition(localPosition);
}

void PlayerView::SetFlip(int flip) {
    Object()->SetScale({float(flip), 1});
    if (_unmirrored) _unmirrored->SetScale({float(flip), 1});  // turned twice, its texts can be read
}

void PlayerView::MoveTo(const std::vector<Vec2>& worldPositions, std::function<void()> finished, std::function<void(int)> step) {
    // Places on the board, which scrolls while the pawn walks.
    std::vector<Vec2> places;
    for (const Vec2 position : worldPositions) places.push_back(Object()->Parent()->WorldToLocal(position));
    RunRoutine([this, places, finished = std::move(finished), step = std::move(step)]() -> Routine {
        StartMoving();
        bool hurries = false;  // a press anywhere, and it is there
        // Declared after the flag and so destroyed before it, which keeps the press handler from
        // writing to a flag that is gone.
        Lifetime walk;
        Input::Presses().Subscribe(walk, [&hurries] { hurries = true; });
        // Starts at 1 because the first place is the start. With fewer than two places there is no
        // hop, but finished is still called.
        for (std::size_t i = 1; i < places.size(); ++i) {
            const Vec2 start = places[i - 1], target = places[i];
            _skinView->Hop();
            double elapsed = 0;
            // After a press the remaining hops take no time: the pawn is set on each target in
            // turn, and sound and step still come for each.
            while (elapsed <= SegmentSeconds && !hurries) {
                Place(Vec2::Lerp(start, target, float(elapsed / SegmentSeconds)));
                const Maybe<TimeSpan> frame = co_await EveryUpdate().TakeOne();
                elapsed += frame.Value().TotalSeconds();
            }
            // The last frame seldom falls exactly on 0.25 seconds, so the pawn is put precisely on
            // the tile.
            Place(target);
            PlaySfx(Audio::ClipNames::PLAYER_FOOTSTEPS_SFX);
            if (step) step(int(i));
            if (!hurries) co_await Seconds(PauseSeconds);
        }
        StopMoving();
        // Leaves one more frame for those who watch the place once a frame, since finished makes
        // LinearMovement stop watching.
        co_await NextFrame();
        finished();
    }).Subscribe(this);
}

void PlayerView::TeleportTo(Vec2 worldPosition, std::function<void()> finished) {
    Object()->SetWorldPosition(worldPosition);
    // Called before this method returns, so the caller must be ready for it.
    finished();
}

void PlayerView::PlaySfx(const std::string& clip, float volume) {
    if (_audioService) _audioService->PlaySfx(clip, volume);
}

Observable<Unit> PlayerView::EnterDoor() {
    return Observable<Unit>::Defer([self = Ref<PlayerView>(this)] {
        // Stays set until ExitDoor clears it, so the two belong together.
        self->_animator->SetBool("isShortcut", true);
        return self->_animator->WaitPlayed("ShortcutIn");
    });
}

Observable<Unit> PlayerView::ExitDoor() {
    return Observable<Unit>::Defer([self = Ref<PlayerView>(this)] {
        self->_animator->SetBool("isShortcut", false);
        return self->_animator->WaitPlayed("ShortcutOut");
    });
}

Observable<Unit> PlayerView::ShowLeagueFeedback(int pendingTrophies) {
    return Observable<Unit>::Defer([self = Ref<PlayerView>(this), pendingTrophies] {
        self->PlaySfx(Audio::ClipNames::TROPHY_WON, 0.8f);
        if (!self->_leaguePointsView) return Observable<Unit>::Return({});
        self->_showsTrophies.Set(true);
        // Runs on its own, tied to the pawn and not to the caller, who waits just for the short
        // time below. Finally resets the flag even if the animation is broken off.
        self->_leaguePointsView->Play(pendingTrophies).Finally([shows = self->_showsTrophies] { shows.Set(false); }).Subscribe(self);
        return PassedOrPressed(0.3);  // they rise on while the pawn walks
    });
}

Observable<Unit> PlayerView::ShowCelebration() {
    return Observable<Unit>::Defer([self = Ref<PlayerView>(this)] {
        self->PlaySfx(Audio::ClipNames::PLAYER_MAP_COMPLETE_SFX);
        return self->_skinView->ShowCelebration();
    });
}

Observable<Unit> PlayerView::ShowStart() {
    return Observable<Unit>::Defer([self = Ref<PlayerView>(this)] {
        self->PlaySfx(Audio::ClipNames::PLAYER_MAP_START_SFX);
        return self->_skinView->ShowCelebration();
    });
}

}  // namespace Vandrel::Board
