#pragma once

#include "device/deep_links.h"
#include "device/notifications.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "shell/feedback.h"

namespace Vandrel::Device {

// Leads to the place of a notification that the player opened: a message from outside first, then a planned one, each once.
class DeepLinkNotificationsService final : public IDeepLinkNotificationsService {
public:
    DeepLinkNotificationsService(std::shared_ptr<IDeeplinkService> links, std::shared_ptr<INotificationService> notifications)
        : _links(std::move(links)), _notifications(std::move(notifications)) {}
    void TryToMatchNotification(std::function<void()> fallback) override;

private:
    Maybe<std::string> NextLink();
    std::shared_ptr<IDeeplinkService> _links;
    std::shared_ptr<INotificationService> _notifications;
    std::string _lastLocalNotification;
};

// The card that tells one. All of it leads on, if the notification leads anywhere.
class NoticeCard final : public Component, public Shell::FeedbackWidget {
public:
    void SetParent(const Ref<SceneObject>& parent) override { Object()->SetParent(parent); }
    void Show(const Notification& notification);
    Observable<Unit> Chosen() const { return _card->Clicked().Merge(_arrow->Clicked()); }

private:
    Ref<Text> _title = Field("title", &_title);
    Ref<Text> _message = Field("message", &_message);
    Ref<Image> _disc = Field("disc", &_disc);
    Ref<Image> _picture = Field("picture", &_picture);
    Ref<Button> _card = Field("card", &_card);
    Ref<Button> _arrow = Field("arrow", &_arrow);
};

void ShowNotice(const std::shared_ptr<Shell::IFeatureFeedbackModule>& banner, const Notification& notification, std::function<void()> open);

}  // namespace Vandrel::Device
