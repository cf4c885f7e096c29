#include "views/screen/board_popups.h"

#include "backend/event_sender.h"
#include "board/dusk.h"
#include "device/vibration.h"
#include "engine/application.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "localisation_audio_ui/audio.h"
#include "streams/lifetime.h"
#include "trivia/board_questions.h"

namespace Vandrel::Board {
namespace {

using namespace Modes;

const Observable<Unit> done = Observable<Unit>::Return({});

struct NoGoals final : Component, Ui::IGoalPopupViewsContainer {
    Observable<bool> Initialize(std::shared_ptr<INotifyEvent>, std::function<std::string(const std::string&)>, const Ui::GoalPopupData&, int,
                                const Ui::FeaturesParams&, const Ui::AdsParams&, std::function<void(int)>, std::function<int()>) override {
        return Observable<bool>::Return(true);
    }
};
struct NoRushIntro final : Component, RescueRush::IRushIntroAnimationContainerViews {
    Observable<Unit> Show(Trivia::QuestionCategory, int, int) override { return done; }
    Observable<Unit> ChangeView(int, int) override { return done; }
};
struct NoRushEnd final : Component, RescueRush::IRushIntroAndEndAnimationView {
    Observable<Unit> Show(Trivia::QuestionCategory) override { return done; }
    Observable<Unit> ChangeView() override { return done; }
};
struct NoBossScene final : Component, RescueRush::IBossLosseCutScenesViews {
    Observable<Unit> Show(Trivia::QuestionCategory, int) override { return done; }
    Observable<Unit> ChangeView(int) override { return done; }
};
struct NoLastLevel final : Component, Ui::ILastLevelPopUpView {
    Observable<bool> ShowAndWaitForUserToAcknowledge() override { return Observable<bool>::Return(false); }
};

// The wheel's sounds through the game's channels.
class RouletteAudio final : public Roulettes::IRouletteAudioHandler {
public:
    void PlayMusic() override {}  // the board's goes on
    void StopMusic() override {}
    void PlaySfx(const std::string& clipName, float volume, float pitch) override { Audio::PlaySfx(clipName, volume, pitch); }
};
struct RouletteVibratorHandler final : Roulettes::IRouletteVibratorHandler {
    void VibrateTick() override { Device::VibrationService::Vibrate(Device::VibrationType::VIBRATION_IMPACT); }
};

}  // namespace

void GameplayPopupAndViews::OnCreated() {
    MessageBroker::Default().Receive<ScreenFollowsEvent>().Subscribe(*this, [this] { StayDark(); });
    MessageBroker::Default().Receive<ScreenDarkensEvent>().Subscribe(*this, [this] { GrowLight(); });
}

void GameplayPopupAndViews::StayDark() {
    constexpr float falls = 0.12f, stays = 0.45f;  // seconds
    if (!_dusk) {
        _dusk = InstantiateAs<CanvasGroup>("Board/Dusk", Object());
        _dusk->Object()->SetAsFirstSibling();
        _dusk->SetAlpha(0);
    }
    _dusk->Object()->SetActive(true);
    _darkness.Dispose();
    RxTween::Make(_dusk->Alpha(), 1, falls, Easings::Linear)
        .Concat(RxTween::BeginWith(1.0f, stays))
        .Subscribe(
            _darkness, [dusk = _dusk](float alpha) { dusk->SetAlpha(alpha); }, {}, [this] { GrowLight(); });
}

void GameplayPopupAndViews::GrowLight() {
    if (!_dusk || !_dusk->Object()->ActiveSelf()) return;
    _darkness.Clear();
    RxTween::Make(_dusk->Alpha(), 0, 0.25f, Easings::Linear)
        .Subscribe(
            _darkness, [dusk = _dusk](float alpha) { dusk->SetAlpha(alpha); }, {}, [dusk = _dusk] { dusk->Object()->SetActive(false); });
}

template <class I, class StandIn>
Ref<I> GameplayPopupAndViews::Get(Ref<I>& instance, const char* viewName) {
    if (instance) return instance;
    const std::string path = std::string("Views/") + viewName;
    instance =
        Resources::HasTemplate(path) ? InstantiateAs<I>(path, Object()) : Ref<I>(SceneObject::Create(viewName, Object())->template Add<StandIn>());
    return instance;
}

Ref<Trivia::IQuestionView> GameplayPopupAndViews::QuestionViewInstance() {
    if (!_question)
        _question =
            ServiceProvider::BoardQuestions()->CreateView(Object(), {.CenterCamera = _centerCamera, .HideRoulette = [this] { HideRoulette(); }});
    return _question;
}
Ref<Ui::IGoalPopupViewsContainer> GameplayPopupAndViews::GoalPopupViewsInstance() {
    return Get<Ui::IGoalPopupViewsContainer, NoGoals>(_goals, "GoalPopupViewsContainer");
}
Ref<RescueRush::IRushIntroAnimationContainerViews> GameplayPopupAndViews::RushIntroAnimationContainerInstance() {
    return Get<RescueRush::IRushIntroAnimationContainerViews, NoRushIntro>(_rushIntro, "RushIntroAnimationContainer");
}
Ref<RescueRush::IRushIntroAndEndAnimationView> GameplayPopupAndViews::RushWinAnimationInstance() {
    return Get<RescueRush::IRushIntroAndEndAnimationView, NoRushEnd>(_rushWin, "RushWin");
}
Ref<RescueRush::IRushIntroAndEndAnimationView> GameplayPopupAndViews::RushLoseAnimationInstance() {
    return Get<RescueRush::IRushIntroAndEndAnimationView, NoRushEnd>(_rushLose, "RushLose");
}
Ref<RescueRush::IBossLosseCutScenesViews> GameplayPopupAndViews::BossLosseCutScenesViewsInstance() {
    return Get<RescueRush::IBossLosseCutScenesViews, NoBossScene>(_bossLost, "BossLosseCutScenes");
}
Ref<Ui::ILastLevelPopUpView> GameplayPopupAndViews::LastLevelPopUpInstance() {
    return Get<Ui::ILastLevelPopUpView, NoLastLevel>(_lastLevel, "LastLevelPopUp");
}

void GameplayPopupAndViews::ShowRoulette(const std::shared_ptr<IEventSender>& events, const TemplateRef& background) {
    const char* wheel = "Views/RouletteView";
    if (!_roulette && !Resources::HasTemplate(wheel)) {  // chance decides without a wheel
        const auto slot = Roulettes::RouletteSlot(Random::Between(1, 7));
        NextFrame().Subscribe(*this, [events, slot] {
            events->Send(Roulettes::RouletteEventProvider::CategorySelected(slot));
            events->Send(Roulettes::RouletteEventProvider::SpinFinished(slot, 0));
        });
        return;
    }
    if (!_roulette) _roulette = InstantiateAs<Roulettes::IRouletteView>(wheel, Object());
    _roulette->Init(events, std::make_shared<RouletteVibratorHandler>(), std::make_shared<RouletteAudio>(), background,
                    *ServiceProvider::RouletteServices());
}

void GameplayPopupAndViews::HideRoulette() {
    if (_roulette) _roulette->Hide();
}

Ref<Collectibles::ITopicSelectionView> GameplayPopupAndViews::TopicSelectionInstance() {
    constexpr const char* path = "Topics/TopicSelection";
    if (_topics || !Resources::HasTemplate(path)) return _topics;
    const Ref<SceneObject> layer = SceneObject::Create("Topics", Object());
    layer->StretchOverParent();
    layer->Add<Canvas>()->SetOrder(40);  // over the question that opens while it leaves
    const Ref<SceneObject> view = Instantiate(path, layer);
    _topics = view->InChildren<Collectibles::ITopicSelectionView>(true);
    view->SetActive(false);
    return _topics;
}

}  // namespace Vandrel::Board
