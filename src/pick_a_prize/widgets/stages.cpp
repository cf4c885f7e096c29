#include "widgets/stages.h"

#include "core/events.h"
#include "core/gateway.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::PickAPrize {
namespace {

template <class E>
void ReadName(E& to, const std::string& word, std::initializer_list<const char*> names) {
    const auto found = std::find(names.begin(), names.end(), word);
    if (found == names.end()) throw std::runtime_error("'" + word + "' is none of its names");
    to = E(found - names.begin());
}

float (*CurveOf(Easing easing))(float) {
    return easing == Easing::LINEAR ? Easings::Linear : easing == Easing::CIRC_OUT ? Easings::CircOut : Easings::QuadOut;
}

constexpr float plain = 0.74f, special = 0.94f, present = 0.98f;  // sizes of stages in the strip

}  // namespace

void ReadField(Easing& to, const std::string& word, const FieldSource&) { ReadName(to, word, {"QUAD_OUT", "LINEAR", "CIRC_OUT"}); }
void ReadField(HorizontalAnchor& to, const std::string& word, const FieldSource&) { ReadName(to, word, {"LEFT", "CENTER", "RIGHT"}); }

void UnityPickAPrizeStageItem::Set(int stageNumber, const StageTypeRepresentation& look) {
    _isSpecial = look.IsSpecial();
    _number->SetValue(std::to_string(stageNumber));
    _number->Object()->SetAnchoredPosition({0, look.NumberHeight});
    _number->SetRing(Resources::PaletteColour(look.Ring + ".edge"));
    _background->SetPicture(look.Sprite);
    if (_special) _special->SetActive(_isSpecial);
}

void UnityPickAPrizeStageItem::SetSelected(bool selected) {
    if (_selected) _selected->SetActive(selected);
    const float size = selected ? present : _isSpecial ? special : plain;
    Object()->SetScale({size, size});
}

void UnityStageLabel::UpdateLabel(const Maybe<StageTypeRepresentation>& next, bool isCurrentStage) {
    Object()->SetActive(next.HasValue());
    if (!next) return;
    _label->RefreshByPositionWithKey(isCurrentStage ? next->CurrentStageLabelTID : next->IncomingStageLabelTID, {});
    _stageItem->Set(next->StageNumber, *next);
}

float UnityPickAPrizeStagesWidget::PlaceOf(int stageNumber) const {
    const float inTheMiddle = -_apart * float(stageNumber - 1);
    if (_horizontalAnchor == HorizontalAnchor::CENTER || _stages.empty()) return inTheMiddle;
    const float toItsEnd = (_stagesContainer->Parent()->Size().x - _stages.front()->Object()->Size().x) / 2 - _padding;
    return _horizontalAnchor == HorizontalAnchor::LEFT ? inTheMiddle - toItsEnd : inTheMiddle + toItsEnd;
}

void UnityPickAPrizeStagesWidget::SetStages(const std::vector<std::string>& stageTypes, int stageNumber) {
    _gliding.Clear();
    _stageTypes = stageTypes;
    _stages.clear();
    _stagesContainer->DestroyChildren();
    for (int number = 1; number <= int(stageTypes.size()); ++number) {
        const Ref<SceneObject> item = Instantiate(_pickAPrizeStageItem, _stagesContainer);
        item->SetAnchoredPosition({_apart * float(number - 1), 0});
        _stages.push_back(item->Get<UnityPickAPrizeStageItem>());
        _stages.back()->Set(number, _configuration->Get(stageTypes[number - 1]));
    }
    _stagesContainer->SetAnchoredPosition({PlaceOf(stageNumber), _stagesContainer->AnchoredPosition().y});
    Select(stageNumber);
}

void UnityPickAPrizeStagesWidget::SetCurrentStage(int stageNumber) {
    Select(stageNumber);
    _gliding.Clear();
    const Vec2 from = _stagesContainer->AnchoredPosition();
    RxTween::Make(from, Vec2{PlaceOf(stageNumber), from.y}, _duration, CurveOf(_easing)).Subscribe(_gliding, [this](Vec2 at) {
        _stagesContainer->SetAnchoredPosition(at);
    });
}

void UnityPickAPrizeStagesWidget::Select(int stageNumber) {
    for (std::size_t i = 0; i < _stages.size(); ++i) _stages[i]->SetSelected(int(i) + 1 == stageNumber);
    const auto next = _configuration->GetNextSpecialStage(_stageTypes, stageNumber);
    _unityStageLabel->UpdateLabel(next, next && next->StageNumber == stageNumber);
}

void PickAPrizeStagesWidgetPresenter::Present(const Disposer& disposer) {
    _gateway->RetrieveGame().Subscribe(disposer, [this](const Maybe<Game>& game) {
        if (game) _view->SetStages(game->StageTypes, game->CurrentStage.Id);
    });
    Receive<StageAdvanced>().SelectMany([this] { return _gateway->RetrieveCurrentStage(); }).Subscribe(disposer, [this](const Stage& stage) {
        _view->SetCurrentStage(stage.Id);
    });
}

}  // namespace Vandrel::PickAPrize
