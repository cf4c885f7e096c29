#include "notifications/notice.h"

#include "engine/log.h"
#include "engine/template.h"
#include "streams/scheduler.h"
#include "texts/translator.h"

namespace Vandrel::Device {
namespace {

class NoticePresenter final : public Shell::FeedbackPresenter {
public:
    NoticePresenter(std::shared_ptr<Shell::IFeatureFeedbackModule> banner, Notification notification, std::function<void()> open)
        : _banner(std::move(banner)), _notification(std::move(notification)), _open(std::move(open)) {}

    Ref<Shell::FeedbackWidget> Show() override {
        const Ref<NoticeCard> card = InstantiateAs<NoticeCard>(Template<"Prefabs/Notice">, Ref<SceneObject>());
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
    Notification _notification;
    std::function<void()> _open;
    Subject<Unit> _chosen;
    bool _isChosen = false;
    Lifetime _life;
};

}  // namespace

Maybe<std::string> DeepLinkNotificationsService::NextLink() {
    if (const auto message = _notifications->ConsumeNotification()) return message->Deeplink();
    const auto opened = _notifications->RetrieveLocalNotification();
    if (!opened || opened->Id == _lastLocalNotification) return {};
    _lastLocalNotification = opened->Id;
    return PushNotificationMessage{{opened->Payload.begin(), opened->Payload.end()}, true}.Deeplink();
}

void DeepLinkNotificationsService::TryToMatchNotification(std::function<void()> fallback) {
    const Maybe<std::string> link = NextLink();
    if (!link || link->empty()) return fallback();
    try {
        _links->ExecuteActionFor(*link, true);
    } catch (const std::exception& error) {
        Log(Severity::Error, "the notification's link " + *link + ": " + error.what());
        fallback();
    }
}

void NoticeCard::Show(const Notification& notification) {
    _title->SetValue(Translation::Translate(notification.Title));
    _message->SetValue(Translation::Translate(notification.Message));
    _disc->SetPicture({"ui/toast-disc-" + notification.Payload.at("colour")});
    _picture->SetPicture({notification.LargeImageName});
    _arrow->Object()->SetActive(notification.Payload.contains("deeplink"));
}

void ShowNotice(const std::shared_ptr<Shell::IFeatureFeedbackModule>& banner, const Notification& notification, std::function<void()> open) {
    banner->Enable(Shell::FeatureId::Notices);
    banner->ShowFeedback({std::make_shared<NoticePresenter>(banner, notification, std::move(open))});
}

}  // namespace Vandrel::Device
