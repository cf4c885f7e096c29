#include "screen/question_stage.h"

#include "engine/object.h"

namespace Vandrel::Trivia {
namespace {

constexpr Vec2 HeadSize{460, 460}, CheerSize{520, 538};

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

}  // namespace Vandrel::Trivia
