#pragma once

#include "engine/button.h"
#include "shell/view.h"
#include "temple_trial/visit.h"
#include "ui/tutorial_view.h"

namespace Vandrel {
class CanvasGroup;
namespace Shell {
class IFloatingFeedbackNavigator;
}
namespace Store {
class INotEnoughCoins;
}
}  // namespace Vandrel

namespace Vandrel::Modes::TempleTrial {

class TutorialView final : public Ui::TutorialViewBase {
private:
    EventPtr GetShowTutorialEvent() override;
    EventPtr GetCloseTutorialEvent() override;
};

// The mode itself, from its splash on. Each screen is made anew when it is shown.
class TempleTrialInitializer final : public Component, public ITempleNavigator {
public:
    void Play(VisitPtr visit);
    void NavigateToLobby() override;
    void NavigateToBoard(int levelId) override;
    Observable<Unit> NavigateToTutorial() override;
    void Leave() override;

private:
    void OnPaused(bool) override { SetReminders(); }
    void OnDestroyed() override { SetReminders(); }
    void SetReminders();
    Ref<SceneObject> Screen(const char* id);
    void FadeIn(const Ref<CanvasGroup>& screen);
    Ref<ITempleNavigator> Me() { return Ref<ITempleNavigator>(this, PulseMark()); }

    Ref<SceneObject> _screens = Field("screens", &_screens);
    Ref<Button> _splashView = Field("splash", &_splashView);  // a tap ends it
    VisitPtr _visit;
    Ref<SceneObject> _screen, _before;
    Disposer _fading;
    Ref<TutorialView> _tutorial;
};

// The mode's place among the game's screens.
class TempleTrialWrapperView final : public Shell::UnityView {
public:
    struct Parts {
        std::function<VisitPtr()> MakeVisit;
        std::shared_ptr<Shell::IFloatingFeedbackNavigator> TooLittle;  // says so
        std::shared_ptr<Store::INotEnoughCoins> NotEnoughCoins;
    };
    void Provide(Parts parts) { _parts = std::move(parts); }

protected:
    void DidAppear() override;

private:
    Parts _parts;
    bool _isPlaying = false;
};

}  // namespace Vandrel::Modes::TempleTrial
