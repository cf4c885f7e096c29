#pragma once

#include "device/deep_links.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "notifications/reminders.h"
#include "shell/feedback.h"

namespace Vandrel::Device {

// The notification that the player opened last, until its place is shown.
class DeepLinkNotificationsService final : public IDeepLinkNotificationsService {
public:
    DeepLinkNotificationsService(std::shared_ptr<IDeeplinkService> links, std::string scheme)
        : _links(std::move(links)), _scheme(std::move(scheme)) {}
    void Open(const ScheduledNotification& notification) { _link = notification.Deeplink; }
    void PushMessageOpened(const std::string& content) override;
    void TryToMatchNotification(std::function<void()> fallback) override;
    std::string GetLaunchPayload() override { return _pushed.empty() ? _link : _pushed; }

private:
    std::shared_ptr<IDeeplinkService> _links;
    std::string _scheme, _link;  // the link is kept without it
    std::string _pushed;         // this one is whole, and comes first
};

// The card that tells it. All of it leads on.
class NoticeCard final : public Component, public Shell::FeedbackWidget {
public:
    void SetParent(const Ref<SceneObject>& parent) override { Object()->SetParent(parent); }
    void Show(const ScheduledNotification& notification);
    Observable<Unit> Chosen() const { return _card->Clicked().Merge(_arrow->Clicked()); }

private:
    Ref<Text> _title = Field("title", &_title);
    Ref<Text> _message = Field("message", &_message);
    Ref<Image> _disc = Field("disc", &_disc);
    Ref<Image> _picture = Field("picture", &_picture);
    Ref<Button> _card = Field("card", &_card);
    Ref<Button> _arrow = Field("arrow", &_arrow);
};

void ShowNotice(const std::shared_ptr<Shell::IFeatureFeedbackModule>& banner, const ScheduledNotification& notification, std::function<void()> open);

}  // namespace Vandrel::Device
