/*
 * Declares the pawn in three layers: a skin view that holds the figure, a presenter that chooses
 * what the figure wears, and the view that moves the whole and is what movements and turns talk
 * to. PlayerView forwards the figure's movements to its skin view and keeps the sounds, the
 * visibility and the previous place itself. The presenter is joined to the skin view by
 * OnViewStart alone, so it has to be created before the board calls Initialize.
 */
#pragma once

#include "board/pawn.h"
#include "engine/animator.h"
#include "streams/subject.h"
#include "views/movement/league_points.h"

namespace Vandrel {
class IGameSettingsService;
namespace Audio {
class IAudioContext;
}
}  // namespace Vandrel

namespace Vandrel::Board {

// The pawn's figure: how it moves and what it looks like.
class PlayerSkinView : public Component {
public:
    Observable<Unit> OnViewStart() { return _started; }  // each time a board begins with it
    void SetupPawn(const Ref<SceneObject>& widget);      // in place of what it wears; absent: the built-in figure
    void StartMoving();
    void Hop();  // from one tile to the next
    void StopMoving();
    Observable<Unit> ShowCelebration();
    void Dress() { _started.OnNext(); }

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    // Owned here; absent while the built-in figure shows. SetupPawn keeps the two from being
    // visible together.
    Ref<SceneObject> _worn;
    Ref<SceneObject> _skinParent = Field("skinParent", &_skinParent);
    Ref<SceneObject> _defaultSkin = Field("defaultSkin", &_defaultSkin);
    // Names the state that ShowCelebration waits for; a state awaited in the code has to be listed
    // here as well.
    AwaitedStates _awaited{this, &_animator, {"Celebrate"}};
    Subject<Unit> _started;
};

// Dresses a skin view in the pawn that was chosen.
class PlayerSkinPresenter {
public:
    static constexpr const char* UserPawnDefault = "pawn_pemrick_default";
    static constexpr const char* OpponentPawnDefault = "pawn_tolva";
    using WidgetFor = std::function<Observable<Ref<SceneObject>>(const std::string& pawnId)>;

    // Subscribes to the view's start; nothing is dressed until that signal comes.
    PlayerSkinPresenter(Ref<PlayerSkinView> view, WidgetFor widgetFor, std::shared_ptr<IGameSettingsService> settings, bool isUser,
                        std::function<std::string()> getPawnIdForCurrentUser);

private:
    void PresentView();

    Ref<PlayerSkinView> _view;
    WidgetFor _widgetFor;
    std::shared_ptr<IGameSettingsService> _settings;
    bool _isUser;
    // A function and not a fixed id, so each start of a board sees the present choice.
    std::function<std::string()> _getPawnIdForCurrentUser;
    // Holds the one pending request for a widget. It is cleared before the next, so a late answer
    // can't replace a newer choice.
    Disposer _dressing;
};

// The pawn on the board as the movements see it. Its methods that return observables do nothing
// until they are subscribed to.
class PlayerView final : public Component, public IPlayerView {
public:
    void Initialize(std::shared_ptr<Audio::IAudioContext> audio, PlayerViewRepository& published);  // at each load of a board

    Ref<SceneObject> RectTransform() override { return Object(); }
    Observable<Unit> ExitDoor() override;
    Observable<Unit> EnterDoor() override;
    Observable<Unit> ShowLeagueFeedback(int pendingTrophies) override;
    // Turns true when the trophies start to rise and false when they are done, which can be well
    // after ShowLeagueFeedback has completed.
    Observable<bool> ShowsTrophies() const { return _showsTrophies.Changes(); }
    Observable<Unit> ShowCelebration() override;
    Observable<Unit> ShowStart() override;
    void SetVisible(bool visible) override;
    void SetFlip(int flip) override;
    // Read back from the scale, so it is 1 or -1 after SetFlip and needs no field of its own.
    int GetFlip() override { return int(Object()->Scale().x); }
    // The first position is the start and isn't stepped on; step gets the index of each place
    // reached, from 1, and may be empty. For three positions it is called with 1 and 2, then
    // finished follows.
    void MoveTo(const std::vector<Vec2>& worldPositions, std::function<void()> finished, std::function<void(int)> step) override;
    void TeleportTo(Vec2 worldPosition, std::function<void()> finished) override;
    void SetPosition(Vec2 worldPosition) override;
    Vec2 GetPreviousPosition() override { return _previousPosition; }
    // The place before the last Place call; within a hop that is the previous frame's place, not
    // the previous tile. TeleportTo doesn't change it.
    Vec2 GetPreviousLocalPosition() override { return _previousLocalPosition; }
    void StartMoving() { _skinView->StartMoving(); }
    void StopMoving() { _skinView->StopMoving(); }
    void PlaySfx(const std::string& clip, float volume = 1);

    void OnEnabled() override;

private:
    void Place(Vec2 localPosition);

    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<PlayerSkinView> _skinView = Field("skinView", &_skinView);
    // May be absent; the trophies' sound is then played without the animation.
    Ref<CollectLeaguePointsView> _leaguePointsView = Field("leaguePointsView", &_leaguePointsView, Ref<CollectLeaguePointsView>());
    Ref<SceneObject> _unmirrored = Field("unmirrored", &_unmirrored, Ref<SceneObject>());  // holds texts
    AwaitedStates _awaited{this, &_animator, {"ShortcutIn", "ShortcutOut"}};
    Vec2 _previousPosition, _previousLocalPosition;
    Property<bool> _showsTrophies;
    // Kept beside the animator's flag so that OnEnabled can set it again.
    bool _visible = true;
    std::shared_ptr<Audio::IAudioContext> _audioService;
};

}  // namespace Vandrel::Board
