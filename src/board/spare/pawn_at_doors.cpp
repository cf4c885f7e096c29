#include "spare/pawn_at_doors.h"

#include "audio/clip_names.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Board {
namespace {

constexpr float FadeSeconds = 0.25f;

Observable<Unit> Fade(const Ref<SceneObject>& container, float from, float to) {
    const Ref<CanvasGroup> group = container->InChildren<CanvasGroup>(true);
    return RxTween::Make(from, to, FadeSeconds, Easings::Linear).Do([group](float alpha) { group->SetAlpha(alpha); }).AsUnit();
}

}  // namespace

Observable<Unit> BringObjectToFocus::ExecuteIn() {
    return Observable<Unit>::Defer([places = _places, objects = _objects, container = _focusContainer] {
        places->clear();
        for (const Ref<SceneObject>& object : objects)
            places->push_back({object, object->Parent(), object->SiblingIndex(), object->AnchoredPosition()});
        for (const Ref<SceneObject>& object : objects) object->SetParent(container);
        container->SetActive(true);
        return Fade(container, 0, 1);
    });
}

Observable<Unit> BringObjectToFocus::ExecuteOut() {
    return Observable<Unit>::Defer([places = _places, container = _focusContainer] {
        if (places->empty()) throw std::logic_error("nothing is in the spotlight");
        return Fade(container, 1, 0).DoOnCompleted([places, container] {
            // Lower places first, or a neighbour would push the others on.
            std::vector<Place> back = std::exchange(*places, {});
            std::stable_sort(back.begin(), back.end(), [](const Place& a, const Place& b) { return a.siblingIndex < b.siblingIndex; });
            for (const Place& place : back) {
                if (!place.object || !place.parent) continue;
                place.object->SetParent(place.parent);
                place.object->SetSiblingIndex(place.siblingIndex);
                place.object->SetAnchoredPosition(place.position);
            }
            container->SetActive(false);
        });
    });
}

std::pair<int, int> CalculateDiceSlotValues::Execute(int roll, bool hasDoubleDiceActive) {
    if (!hasDoubleDiceActive) return {roll, roll};
    static const std::map<int, std::vector<std::pair<int, int>>> faces = {{2, {{1, 1}}},
                                                                          {3, {{1, 2}}},
                                                                          {4, {{2, 2}, {1, 3}}},
                                                                          {5, {{2, 3}, {1, 4}}},
                                                                          {6, {{3, 3}, {1, 5}, {2, 4}}},
                                                                          {7, {{3, 4}, {2, 5}, {1, 6}}},
                                                                          {8, {{4, 4}, {3, 5}, {2, 6}}},
                                                                          {9, {{6, 3}, {5, 4}}},
                                                                          {10, {{5, 5}, {6, 4}}},
                                                                          {11, {{5, 6}}},
                                                                          {12, {{6, 6}}}};
    const auto& pairs = faces.at(roll);
    const auto [first, second] = pairs[static_cast<std::size_t>(_random->GetRandomNumber(0, static_cast<int>(pairs.size()) - 1))];
    if (first != second && _random->GetRandomNumber() == 1) return {second, first};
    return {first, second};
}

Observable<Unit> PlayerEnterDoorTile(const Ref<IPlayerView>& pawn, std::shared_ptr<Audio::IAudioContext> audio, int flip) {
    return pawn->EnterDoor().DoOnSubscribe([pawn, audio = std::move(audio), flip] {
        audio->PlaySfx(Audio::ClipNames::ENTER_DOOR_SFX);
        pawn->SetFlip(flip);
    });
}
Observable<Unit> PlayerExitDoorTile(const Ref<IPlayerView>& pawn, int flip) {
    return pawn->ExitDoor().DoOnSubscribe([pawn, flip] { pawn->SetFlip(flip); });
}

}  // namespace Vandrel::Board
