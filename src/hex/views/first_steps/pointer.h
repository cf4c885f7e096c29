#pragma once

#include "engine/component.h"
#include "engine/object.h"
#include "logic/turn/tiles_interactability.h"
#include "logic/turn/turn.h"
#include "streams/broker.h"

namespace Vandrel::Hex {

// A line of the first steps that speaks of the map: in sight only while the map waits for the player, with a pointer over
// what it speaks of.
class HexPointer final : public Component {
public:
    const std::string& Target() const { return _target; }
    void Show(bool shown) { _line->SetActive(shown); }
    void PointAt(const Ref<SceneObject>& what) { _what = what; }
    void OnLateUpdate() override;

private:
    Ref<SceneObject> _line = Field("line", &_line);
    Ref<SceneObject> _pointer = Field("pointer", &_pointer);
    std::string _target = Field("target", &_target, "");  // hint, star, gate, bomb, key, chain, tasks; empty: nothing
    Ref<SceneObject> _what;
};

class HexPointerPresenter {
public:
    HexPointerPresenter(Ref<HexPointer> view, std::shared_ptr<LevelInPlay> level, std::shared_ptr<TryToEnlightenTile> hint,
                        std::shared_ptr<TilesInteractabilityService> touches, MessageBroker eventBus);

private:
    void Update();
    Ref<SceneObject> FindTarget() const;
    Maybe<Coordinates> FindTile() const;

    Ref<HexPointer> _view;
    std::shared_ptr<LevelInPlay> _level;
    std::shared_ptr<TryToEnlightenTile> _hint;
    std::shared_ptr<TilesInteractabilityService> _touches;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
