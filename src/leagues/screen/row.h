#pragma once

#include "data/records.h"
#include "engine/graphics.h"
#include "engine/variants.h"
#include "texts/localized_text.h"
#include "users/avatar.h"

namespace Vandrel {
class IGameSettingsService;
}
namespace Vandrel::Users {
class IProfilePictureService;
}

namespace Vandrel::Leagues {

// A sailor in the ranking.
class CurrentLeagueUserItem final : public Component {
public:
    void Provide(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<Users::IProfilePictureService> pictures);
    void Load(const Platform::UserPosition& position, const Platform::UserLeague& league, bool isCurrentUser);
    void Rise(float delay);  // into its place from below
    void Swell();            // draws the eye
    void SetVisible(bool visible) { _body->Object()->SetActive(visible); }

private:
    void ShowFace(const Platform::UserPosition& position, bool isCurrentUser);

    Ref<CanvasGroup> _body = Field("body", &_body);
    Ref<Variants> _background = Field("background", &_background);  // Up, Stay, Down, Me
    Ref<Text> _txtPosition = Field("position", &_txtPosition);
    Ref<Text> _txtUserName = Field("name", &_txtUserName);
    Ref<Text> _txtScore = Field("score", &_txtScore);
    Ref<Image> _medal = Field("medal", &_medal);
    Ref<SceneObject> _you = Field("you", &_you, Ref<SceneObject>());
    Ref<Image> _face = Field("face", &_face);
    Ref<Image> _frame = Field("frame", &_frame);
    Ref<SceneObject> _avatar = Field("avatar", &_avatar);  // in place of both: the player's own, as everywhere
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Users::IProfilePictureService> _pictures;
    Disposer _loading, _moving;
};

// The line between those who rise or fall and the others.
class PromotionSeparator final : public Component {
public:
    void SetLeague(int prefabId);

private:
    Ref<Translation::ParameterizedLocalizedText> _txtPromotion = Field("text", &_txtPromotion);
    Ref<Image> _emblem = Field("emblem", &_emblem);
};

}  // namespace Vandrel::Leagues
