#include "temple_trial/wrapper.h"

#include "audio/audio.h"
#include "audio/clip_names.h"
#include "engine/application.h"
#include "engine/graphics.h"
#include "engine/template.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "modes/temple_trial.h"
#include "shell/floating_feedback.h"
#include "shell/transitions.h"
#include "store/mini_shop.h"
#include "temple_trial/board/board_view.h"
#include "temple_trial/doors/lobby_view.h"
#include "temple_trial/events.h"
#include "temple_trial/rules/days.h"
#include "temple_trial/rules/levels.h"
#include "temple_trial/rules/reminders.h"
#include "trivia/question_service.h"

namespace Vandrel::Modes::TempleTrial {

constexpr float fades = 0.2f;  // seconds

EventPtr TutorialView::GetShowTutorialEvent() { return TempleTrialEventProvider::ShowTutorial(); }
EventPtr TutorialView::GetCloseTutorialEvent() { return TempleTrialEventProvider::CloseTutorial(GetCurrentPage()); }

void TempleTrialInitializer::Play(VisitPtr visit) {
    _visit = std::move(visit);
    using enum QuestionCategory;
    for (const QuestionCategory gem : {History, Geography, Art, Sport, Entertainment, Science})
        _visit->Questions->Prepare({gem, Trivia::QuestionDifficulty::XLevel});
    _visit->Audio->PlaySfx(Audio::ClipNames::TEMPLE_SPLASH, 0.9f);
    _splashView->Object()->SetActive(true);
    Race(Timer(TimeSpan::FromSeconds(3)), _splashView->Clicked()).Take(1).Subscribe(*this, [this] {
        NavigateToLobby();
        const Ref<CanvasGroup> splash = _splashView->Object()->GetOrAdd<CanvasGroup>();
        RxTween::Make(1, 0, fades, Easings::Linear)
            .Subscribe(
                *this, [splash](float alpha) { splash->SetAlpha(alpha); }, {}, [splash] { splash->Object()->SetActive(false); });
    });
    Application::Quitting().Subscribe(*this, [this] { SetReminders(); });
    _visit->Tell(TempleTrialEventProvider::PlayTempleTrial(!_visit->Levels->IsComplete() || _visit->Days->IsNewDayChallenge()));
}

Ref<SceneObject> TempleTrialInitializer::Screen(const char* id) {
    SetReminders();
    _fading.Clear();
    if (_before) _before->Destroy();
    _before = _screen;
    _screen = Instantiate(std::string("TempleTrial/Screens/") + id, _screens);
    if (_before) FadeIn(_screen->GetOrAdd<CanvasGroup>());
    return _screen;
}

// Over the screen before it, which stays until then.
void TempleTrialInitializer::FadeIn(const Ref<CanvasGroup>& screen) {
    screen->SetAlpha(0);
    _before->GetOrAdd<CanvasGroup>()->SetAdmitsInput(false);
    RxTween::Make(0, 1, fades, Easings::Linear)
        .Subscribe(
            _fading, [screen](float alpha) { screen->SetAlpha(alpha); }, {}, [this] { _before->Destroy(); });
}

void TempleTrialInitializer::NavigateToLobby() { Screen("LobbyView")->Get<LobbyView>()->Show(_visit, Me()); }
void TempleTrialInitializer::NavigateToBoard(int levelId) { Screen("GameplayView")->Get<BoardView>()->Show(_visit, Me(), levelId); }

Observable<Unit> TempleTrialInitializer::NavigateToTutorial() {
    return Observable<Unit>::Defer([this] {
               if (_tutorial) return Observable<Unit>::Empty();
               _tutorial = InstantiateAs<TutorialView>(Template<"TempleTrial/Screens/TutorialView">, Object());
               _tutorial->OnLoad(_visit->NotifyEvent);
               return _tutorial->Show(true).SelectMany([tutorial = _tutorial] { return tutorial->Close(); }).Finally([tutorial = _tutorial] {
                   if (tutorial) tutorial->Object()->Destroy();
               });
           })
        .BoundTo(*this);
}

void TempleTrialInitializer::Leave() { _visit->Tell(std::make_shared<TempleTrialExitEvent>()); }

// What is due while the player is away is known before the system asks, whoever hears of a pause first.
void TempleTrialInitializer::SetReminders() {
    if (_visit) _visit->Reminders->Schedule();
}

void TempleTrialWrapperView::DidAppear() {
    if (std::exchange(_isPlaying, true)) return;
    EventsProvider::On<TempleTrialExitEvent>().Subscribe(*this, [this] { GoBack(std::make_shared<Shell::TransitionAlpha>(fades)); });
    EventsProvider::On<NotEnoughCurrencyForPowerUpEvent>().Subscribe(*this, [this] { _parts.TooLittle->Show(); });
    EventsProvider::On<ShowMiniShopEvent>().Subscribe(*this, [this](const std::shared_ptr<const ShowMiniShopEvent>& event) {
        _parts.NotEnoughCoins->Execute(event->Referral()).OrLog().Subscribe(*this);
    });
    InstantiateAs<TempleTrialInitializer>(Template<"Carts/TempleTrial">, Object())->Play(_parts.MakeVisit());
}

}  // namespace Vandrel::Modes::TempleTrial
