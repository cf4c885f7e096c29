#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "streams/subject.h"
#include "temple_trial/visit.h"
#include "ui/loader_view.h"

namespace Vandrel::Modes::TempleTrial {

class SecondChancePresenter;

// To go on in a game that is lost, or to open a lost door: for coins, for a video, or not.
class SecondChanceView : public Component {
public:
    SecondChanceView();
    ~SecondChanceView() override;
    // One item, when the offer has gone. Never Invalid. Nothing while there is one already.
    Observable<PayLevelAction> Show(const VisitPtr& visit, int levelId, bool inGame);

private:
    friend class SecondChancePresenter;
    void OnCreated() override;
    void OpenPopUp(bool video, bool coins, int price);
    void Enable(bool on);
    void ShowTime(TimeSpan left);
    Observable<Unit> Hide();

    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Hide"}};
    Ref<SceneObject> _box = Field("box", &_box);  // closes up where only one of the buttons is
    Ref<Button> _videoButton = Field("video", &_videoButton);
    Ref<Button> _coinButton = Field("coins", &_coinButton);
    Ref<Button> _closeButton = Field("close", &_closeButton);
    Ref<Ui::LoaderView> _loader = Field("loader", &_loader);
    Ref<Text> _priceLabel = Field("price", &_priceLabel);
    Ref<Text> _timerLabel = Field("timer", &_timerLabel, Ref<Text>());
    struct Places {
        Vec2 Box, First, Second;
    };
    Maybe<Places> _places;  // as the template has them
    std::unique_ptr<SecondChancePresenter> _presenter;
};

}  // namespace Vandrel::Modes::TempleTrial
