#pragma once

#include "core/records.h"
#include "engine/graphics.h"
#include "looks/configuration.h"
#include "texts/localized_text.h"
#include "widgets/life_cycle.h"

namespace Vandrel::PickAPrize {

class PickAPrizeGateway;

class UnityPickAPrizeStageItem final : public Component {
public:
    void Set(int stageNumber, const StageTypeRepresentation& look);
    void SetSelected(bool selected);

private:
    Ref<Text> _number = Field("number", &_number);
    Ref<Image> _background = Field("background", &_background);
    Ref<SceneObject> _selected = Field("selected", &_selected, Ref<SceneObject>());
    Ref<SceneObject> _special = Field("special", &_special, Ref<SceneObject>());
    bool _isSpecial = false;
};

// Says which special stage comes next, or that this is one.
class UnityStageLabel final : public Component {
public:
    void UpdateLabel(const Maybe<StageTypeRepresentation>& nextSpecialStage, bool isCurrentStage);

private:
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _label = Field("label", &_label);
    Ref<UnityPickAPrizeStageItem> _stageItem = Field("stageItem", &_stageItem);
};

enum class Easing { QUAD_OUT = 0, LINEAR = 1, CIRC_OUT = 2 };
void ReadField(Easing& to, const std::string& word, const FieldSource& source);
enum class HorizontalAnchor { LEFT = 0, CENTER = 1, RIGHT = 2 };
void ReadField(HorizontalAnchor& to, const std::string& word, const FieldSource& source);

// The strip of stages, which glides until the present one is in its middle, or at one of its ends.
class UnityPickAPrizeStagesWidget final : public Ui::SubscriptableView {
public:
    void SetStages(const std::vector<std::string>& stageTypes, int stageNumber);
    void SetCurrentStage(int stageNumber);

private:
    void Select(int stageNumber);
    float PlaceOf(int stageNumber) const;  // of the strip, when that is the present stage

    Ref<SceneObject> _stagesContainer = Field("stagesContainer", &_stagesContainer);
    TemplateRef _pickAPrizeStageItem = Field("pickAPrizeStageItem", &_pickAPrizeStageItem);
    Ref<UnityStageLabel> _unityStageLabel = Field("unityStageLabel", &_unityStageLabel);
    std::shared_ptr<StageTypeConfiguration> _configuration = Field("configuration", &_configuration);
    float _apart = Field("apart", &_apart);  // stage units from one to the next
    float _duration = Field("duration", &_duration, 1.0f);
    Easing _easing = Field("easing", &_easing, Easing::QUAD_OUT);
    HorizontalAnchor _horizontalAnchor = Field("horizontalAnchor", &_horizontalAnchor, HorizontalAnchor::CENTER);
    float _padding = Field("padding", &_padding, 0.0f);  // from that end
    std::vector<Ref<UnityPickAPrizeStageItem>> _stages;
    std::vector<std::string> _stageTypes;
    Disposer _gliding;
};

class PickAPrizeStagesWidgetPresenter final : public LifeCyclePresenter {
public:
    PickAPrizeStagesWidgetPresenter(const Ref<UnityPickAPrizeStagesWidget>& view, std::shared_ptr<PickAPrizeGateway> gateway)
        : LifeCyclePresenter(view), _view(view), _gateway(std::move(gateway)) {}

private:
    void Present(const Disposer& disposer) override;

    Ref<UnityPickAPrizeStagesWidget> _view;
    std::shared_ptr<PickAPrizeGateway> _gateway;
};

}  // namespace Vandrel::PickAPrize
