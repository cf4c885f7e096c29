#include "notifications/notice.h"

#include "engine/log.h"
#include "engine/scene.h"
#include "localisation_audio_ui/translator.h"
#include "streams/scheduler.h"

namespace Vandrel::Device {
namespace {

class NoticePresenter final : public Shell::FeedbackPresenter {
public:
    NoticePresenter(std::shared_ptr<Shell::IFeatureFeedbackModule> banner, ScheduledNotification notification, std::function<void()> open)
        : _banner(std::move(banner)), _notification(std::move(notification)), _open(std::move(open)) {}

    Ref<Shell::FeedbackWidget> Show() override {
        const Ref<NoticeCard> card = InstantiateAs<NoticeCard>("Prefabs/Notice", Ref<SceneObject>());
        card->Show(_notification);
        card->Chosen().Take(1).Subscribe(_life, [this] {
            _isChosen = true;
            _chosen.OnNext();
            _open();
        });
        return card;
    }
    // A tap while the card still slides in counts, too.
    Observable<Unit> Update() override {
        if (_isChosen) return Observable<Unit>::Return(Unit());
        return _chosen.AsObservable().Merge(Timer(TimeSpan::FromSeconds(4))).Take(1);
    }
    void DisplayFinished() override { _banner->Disable(Shell::FeatureId::Notices); }

private:
    std::shared_ptr<Shell::IFeatureFeedbackModule> _banner;
    ScheduledNotification _notification;
    std::function<void()> _open;
    Subject<Unit> _chosen;
    bool _isChosen = false;
    Lifetime _life;
};

}  // namespace

void DeepLinkNotificationsService::PushMessageOpened(const std::string& content) {
    const auto data = FromJson<std::map<std::string, std::string>>(content);
    _pushed.clear();
    for (const char* key : {"deeplink", "Deeplink", "deepLink", "DeepLink"}) {
        const auto found = data.find(key);
        if (found == data.end()) continue;
        _pushed = found->second;
        return;
    }
}

void DeepLinkNotificationsService::TryToMatchNotification(std::function<void()> fallback) {
    std::string link = std::exchange(_pushed, "");
    if (link.empty() && !_link.empty()) link = _scheme + std::exchange(_link, "");
    if (link.empty()) return fallback();
    try {
        _links->ExecuteActionFor(link, true);
    } catch (const std::exception& error) {
        Log(Severity::Error, "the notification's link " + link + ": " + error.what());
        fallback();
    }
}

void NoticeCard::Show(const ScheduledNotification& notification) {
    const auto translator = Translation::TranslatorProvider::GetTranslator();
    _title->SetValue(translator->Translate(notification.Title));
    _message->SetValue(translator->Translate(notification.Message));
    _disc->SetPicture({"ui/toast-disc-" + notification.Colour});
    _picture->SetPicture({notification.LargeImageName});
}

void ShowNotice(const std::shared_ptr<Shell::IFeatureFeedbackModule>& banner, const ScheduledNotification& notification, std::function<void()> open) {
    banner->Enable(Shell::FeatureId::Notices);
    banner->ShowFeedback({std::make_shared<NoticePresenter>(banner, notification, std::move(open))});
}

}  // namespace Vandrel::Device
