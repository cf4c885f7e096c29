#pragma once

#include "engine/object.h"
#include "streams/subject.h"
#include "streams/time.h"

// Small widgets that screens of other features speak to. Templates name their classes.
namespace Vandrel::Ui {

// `CountdownWidget text=Left`: the time left, down to zero. Begun again, it starts anew.
class ICountdownWidget {
public:
    virtual ~ICountdownWidget() = default;
    virtual void Begin(double remainingSeconds) = 0;
    // The same as a stream: one unit once it is over.
    virtual Observable<Unit> StartCountDown(double remainingSeconds) = 0;
};

// `NoAdsTimerWidget content=... unlimited=... timer=...`: for how long there are no advertisements. It hides by itself
// when the time is up.
class INoAdsTimerWidget {
public:
    virtual ~INoAdsTimerWidget() = default;
    virtual void ShowTimer(TimeSpan timeSpan) = 0;
    virtual void Hide() = 0;
};

// The base of views whose presenter works only while they are visible.
class SubscriptableView : public Component {
public:
    Observable<Unit> OnViewEnable() const { return _enabled.AsObservable(); }
    Observable<Unit> OnViewDisable() const { return _disabled.AsObservable(); }
    void OnEnabled() override { _enabled.OnNext(); }
    void OnDisabled() override { _disabled.OnNext(); }

private:
    Subject<Unit> _enabled, _disabled;
};

}  // namespace Vandrel::Ui
