#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/variants.h"
#include "streams/subject.h"
#include "ui/bay.h"
#include "ui/widgets.h"

namespace Vandrel::Ui {

class Bay final : public Component, public IBay {
public:
    Observable<Unit> Tapped() const override { return _button->Clicked(); }
    void ShowPlain() override { Show("Plain"); }
    void ShowFree(bool forAVideo) override { Show(forAVideo ? "Video" : "Free"); }
    Observable<Unit> ShowWaiting(TimeSpan left) override { return Count("Waiting", left); }
    Observable<Unit> ShowOffer(TimeSpan left) override { return Count("Left", left); }
    bool IsReady() const override;
    void Hop(int times) override { _motion->Play(times > 1 ? "HopTwice" : "Hop"); }

private:
    void Show(const std::string& pill);
    Observable<Unit> Count(const std::string& pill, TimeSpan left);

    Ref<Button> _button = Field("button", &_button);
    Ref<Image> _picture = Field("picture", &_picture);
    Ref<Animator> _motion = Field("motion", &_motion);
    Ref<Variants> _pill = Field("pill", &_pill, Ref<Variants>());  // none: ready as long as it is there
    Subject<Unit> _changed;
};

}  // namespace Vandrel::Ui
