#include "screen/question_stage.h"

#include "engine/object.h"

namespace Vandrel::Trivia {
namespace {

// Stage units; y from the top of the screen, as the card hangs there.
struct Arrangement {
    float cardHeight, askSize, askTop, streakTop, answersTop, rateTop;
    Vec2 answer;
    int columns;
};
constexpr Arrangement Plain{440, 76, 92, 894, 1064, 1064, {1072, 144}, 1};
constexpr Arrangement WithPicture{842, 68, 596, 1296, 1456, 1272, {520, 144}, 2};
constexpr Vec2 HeadSize{460, 460}, CheerSize{520, 538};

void PlaceAt(const Ref<SceneObject>& object, float top) { object->SetAnchoredPosition({object->AnchoredPosition().x, -top}); }

}  // namespace

void QuestionStageView::Dress(QuestionCategory category) {
    _category = category;
    const std::string animal = LookOf(category).Animal;
    for (const Ref<Image>& paw : _paws) paw->SetPicture({"art/" + animal + "-paw"});
    for (std::size_t i = 0; i < _props.size(); ++i) _props[i]->SetActive(i + 1 == std::size_t(category));
    PaintCategory(Object(), category);
    ShowCalm();
}

void QuestionStageView::ShowHead(const char* mood, Vec2 size) {
    _head->SetPicture({std::string("art/") + LookOf(_category).Animal + mood});
    _head->Object()->SetSize(size);
}

void QuestionStageView::ShowCalm() {
    ShowHead("", HeadSize);
    _ribbon->SetActive(true);
    for (const Ref<SceneObject>& luck : {_praise, _rays, _cloud}) luck->SetActive(false);
}

void QuestionStageView::ShowPraise() {
    ShowHead("-cheer", CheerSize);
    _ribbon->SetActive(false);
    _praise->SetActive(true);
    _rays->SetActive(true);
}

void QuestionStageView::ShowConsolation() {
    ShowHead("-sad", HeadSize);
    _cloud->SetActive(true);
}

void QuestionStageView::ArrangeFor(bool picture) {
    const Arrangement& to = picture ? WithPicture : Plain;
    _card->SetSize({_card->Size().x, to.cardHeight});
    _ask->SetSize(to.askSize);
    const Ref<SceneObject> ask = _ask->Object();
    ask->SetOffsets(ask->OffsetMin(), {ask->OffsetMax().x, -to.askTop});
    PlaceAt(_streak, to.streakTop);
    PlaceAt(_answers->Object(), to.answersTop);
    PlaceAt(_rate, to.rateTop);
    _answers->columns = to.columns;
    _answers->cell = to.answer;
}

}  // namespace Vandrel::Trivia
