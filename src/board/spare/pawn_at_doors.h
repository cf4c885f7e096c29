#pragma once

#include "audio/audio.h"
#include "board/pawn.h"
#include "engine/graphics.h"
#include "trivia/random.h"

namespace Vandrel::Board {

// Brings tiles and the pawn into a spotlight above the board, and back to where they were.
class BringObjectToFocus {
public:
    BringObjectToFocus(std::vector<Ref<SceneObject>> objects, Ref<SceneObject> focusContainer)
        : _objects(std::move(objects)), _focusContainer(std::move(focusContainer)) {}
    Observable<Unit> ExecuteIn();
    Observable<Unit> ExecuteOut();  // throws unless they are in it

private:
    struct Place {
        Ref<SceneObject> object, parent;
        int siblingIndex;
        Vec2 position;
    };
    std::vector<Ref<SceneObject>> _objects;
    Ref<SceneObject> _focusContainer;
    std::shared_ptr<std::vector<Place>> _places = std::make_shared<std::vector<Place>>();  // while they are in it
};

// Two faces that make up a rolled number; with one die both slots show it.
class CalculateDiceSlotValues {
public:
    explicit CalculateDiceSlotValues(std::shared_ptr<Trivia::IRandomService> random) : _random(std::move(random)) {}
    std::pair<int, int> Execute(int roll, bool hasDoubleDiceActive);  // throws for sums that two dice can't have

private:
    std::shared_ptr<Trivia::IRandomService> _random;
};

// The pawn's way through a door. flip: 1 to the right, -1 to the left.
Observable<Unit> PlayerEnterDoorTile(const Ref<IPlayerView>& pawn, std::shared_ptr<Audio::IAudioContext> audio, int flip);
Observable<Unit> PlayerExitDoorTile(const Ref<IPlayerView>& pawn, int flip);

}  // namespace Vandrel::Board
