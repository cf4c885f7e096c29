#include "trivia/question_arrangement.h"

#include "engine/object.h"
#include "trivia/option_view.h"

namespace Vandrel::Trivia {
namespace {

constexpr Vec2 Whole{1072, 144}, Half{520, 144};  // sizes of an answer

void PlaceAt(const Ref<SceneObject>& object, float top) { object->SetAnchoredPosition({object->AnchoredPosition().x, -top}); }

}  // namespace

void QuestionArrangement::ArrangeFor(bool picture) {
    const auto of = [picture](Vec2 pair) { return picture ? pair.y : pair.x; };
    _imageContainer->SetActive(picture);
    _card->SetSize({_card->Size().x, of(_cardHeight)});
    _ask->SetSize(of(_askSize));
    const Ref<SceneObject> ask = _ask->Object();
    ask->SetOffsets(ask->OffsetMin(), {ask->OffsetMax().x, -of(_askTop)});
    PlaceAt(_streak, of(_streakTop));
    PlaceAt(_answers->Object(), of(_answersTop));
    if (_rate) PlaceAt(_rate, of(_rateTop));
    _answers->columns = picture ? 2 : 1;
    _answers->cell = picture ? Half : Whole;
    for (const Ref<QuestionOptionView>& option : _answers->Object()->AllInChildren<QuestionOptionView>(true)) option->SetCompact(picture);
}

}  // namespace Vandrel::Trivia
