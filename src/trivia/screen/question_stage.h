#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "engine/layout.h"
#include "trivia/category_look.h"

namespace Vandrel::Trivia {

// The scene in which a question is asked: its category's colours and animal, who shares the player's luck, and where things
// lie with and without a picture.
class QuestionStageView final : public Component {
public:
    void Dress(QuestionCategory category);
    void ShowCalm();
    void ShowPraise();       // the gold ribbon
    void ShowConsolation();  // a cloud and rain
    void ArrangeFor(bool picture);

private:
    void ShowHead(const char* mood, Vec2 size);
    Ref<Image> _head = Field("head", &_head);
    std::vector<Ref<Image>> _paws = Field("paws", &_paws);
    std::vector<Ref<SceneObject>> _props = Field("props", &_props);  // one a category
    Ref<SceneObject> _ribbon = Field("ribbon", &_ribbon);
    Ref<SceneObject> _praise = Field("praise", &_praise);
    Ref<SceneObject> _rays = Field("rays", &_rays);
    Ref<SceneObject> _cloud = Field("cloud", &_cloud);
    Ref<SceneObject> _card = Field("card", &_card);
    Ref<Text> _ask = Field("ask", &_ask);
    Ref<SceneObject> _streak = Field("streak", &_streak);
    Ref<LayoutGroup> _answers = Field("answers", &_answers);
    Ref<SceneObject> _rate = Field("rate", &_rate);
    QuestionCategory _category = QuestionCategory::Geography;
};

}  // namespace Vandrel::Trivia
