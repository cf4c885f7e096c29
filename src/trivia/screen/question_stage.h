#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "trivia/category_look.h"

namespace Vandrel::Trivia {

// The scene in which a question is asked: its category's colours and animal, who shares the player's luck.
class QuestionStageView final : public Component {
public:
    void Dress(QuestionCategory category);
    void ShowCalm();
    void ShowPraise();       // the gold ribbon
    void ShowConsolation();  // a cloud and rain

private:
    void ShowHead(const char* mood, Vec2 size);
    Ref<Image> _head = Field("head", &_head);
    std::vector<Ref<Image>> _paws = Field("paws", &_paws);
    std::vector<Ref<SceneObject>> _props = Field("props", &_props);  // one a category
    Ref<SceneObject> _ribbon = Field("ribbon", &_ribbon);
    Ref<SceneObject> _praise = Field("praise", &_praise);
    Ref<SceneObject> _rays = Field("rays", &_rays);
    Ref<SceneObject> _cloud = Field("cloud", &_cloud);
    QuestionCategory _category = QuestionCategory::Geography;
};

}  // namespace Vandrel::Trivia
