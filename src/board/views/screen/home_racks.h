#pragma once

#include "board/home_button.h"
#include "engine/animator.h"
#include "engine/object.h"
#include "streams/lifetime.h"
#include "ui/bay.h"

namespace Vandrel::Board {

// The place of one button beside the board. The button is made when its template exists and its level has come.
class HomeSlot final : public Component {
public:
    void Ask(int level, const Ref<SceneObject>& workshop);  // workshop: active, so that the button is created whole
    void Dismiss();
    bool IsWanted() const { return _wanted && !_givesWay; }
    bool IsFolding() const { return _isAsked && _open > 0; }
    void GiveWay(bool on) { _givesWay = on; }

    // How far it is unfolded, from 0 to 1.
    float Open() const { return _open; }
    void Unfold(float seconds);  // or folds away
    void Settle() { SetOpen(IsWanted() ? 1 : 0); }
    const Ref<Ui::IBay>& Bay() const { return _bay; }

private:
    void SetOpen(float open);

    TemplateRef _template = Field("button", &_template);
    int _level = Field("level", &_level);
    Ref<IHomeButton> _button;
    Ref<Ui::IBay> _bay;
    float _open = 0;
    bool _isAsked = false, _wanted = false, _givesWay = false;
    Disposer _asked;
};

// What hangs on a pair of ropes: paper that grows with its buttons, or a single one without paper.
class HomeRack final : public Component {
public:
    void Follow(bool mayHang, TimeSpan after, float seconds);
    void TakeAway();  // at once
    bool Carries(const Ref<HomeSlot>& slot) const;
    float Foot(bool settled) const;  // from the top of the screen; settled: as soon as nothing unfolds or folds any more

private:
    float Top(bool settled) const;
    float Length(bool settled) const;
    void Hang(bool hangs, TimeSpan after);
    void Place(float seconds);

    std::vector<Ref<HomeSlot>> _slots = Field("slots", &_slots);
    Ref<SceneObject> _paper = Field("paper", &_paper, Ref<SceneObject>());
    Ref<HomeRack> _above = Field("below", &_above, Ref<HomeRack>());
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Drop", "Pull"}};
    bool _hangs = false;
    Disposer _moving;
};

// The buttons beside the board. They come together when the board has come to rest, and leave together.
class HomeRacks final : public Component {
public:
    void Show(int level);  // what the player's level has; any number of times
    void Hide();
    void SetPawnInSight(bool inSight) { _pawnInSight = inSight; }  // who looks around sees the island
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void MakeRoom();
    void HopNext();

    std::vector<Ref<HomeRack>> _racks = Field("racks", &_racks);  // in the order in which they come
    std::vector<Ref<HomeSlot>> _slots = Field("slots", &_slots);  // the most important first
    int _demoLevel = Field("demoLevel", &_demoLevel, 0);          // shows all that this level has, without a board
    std::size_t _hopped = 0;
    bool _pawnInSight = true;
    Disposer _shown;
};

}  // namespace Vandrel::Board
