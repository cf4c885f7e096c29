#pragma once

#include "engine/graphics.h"
#include "engine/layout.h"

namespace Vandrel::Trivia {

// Where the parts of a question lie. A picture takes the room of two answers: they stand in two columns then.
// Pairs are without and with a picture; heights and tops in stage units, from the top of what holds each.
class QuestionArrangement final : public Component {
public:
    void ArrangeFor(bool picture);

private:
    Ref<SceneObject> _card = Field("card", &_card);
    Ref<SceneObject> _imageContainer = Field("imageContainer", &_imageContainer);
    Ref<Text> _ask = Field("ask", &_ask);
    Ref<SceneObject> _streak = Field("streak", &_streak);
    Ref<LayoutGroup> _answers = Field("answers", &_answers);
    Vec2 _cardHeight = Field("cardHeight", &_cardHeight);
    Vec2 _askSize = Field("askSize", &_askSize);
    Vec2 _askTop = Field("askTop", &_askTop);
    Vec2 _streakTop = Field("streakTop", &_streakTop);
    Vec2 _answersTop = Field("answersTop", &_answersTop);
    Ref<SceneObject> _rate = Field("rate", &_rate, Ref<SceneObject>{});  // asks what the player thought of the question
    Vec2 _rateTop = Field("rateTop", &_rateTop, Vec2{});
};

}  // namespace Vandrel::Trivia
