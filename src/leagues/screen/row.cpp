/*
 * Fills one row of the ranking and moves it, and dresses the separator with the look of a league.
 * Provide has to come before Load, which reads the settings for the medal. Load ends in ShowFace,
 * which shows either the player's avatar or a face and frame worked out from the user id, until a
 * picture of the sailor's own arrives.
 */
#include "screen/row.h"

#include "backend/game_settings.h"
#include "data/looks.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "leagues/switches.h"
#include "screen/rise.h"
#include "users/avatar.h"
#include "users/profiles.h"

namespace Vandrel::Leagues {
namespace {

using namespace Platform;

constexpr int Faces = 12;
constexpr std::array Frames = {"art/frame-gold", "art/frame-rope", "art/frame-sea", "art/frame-leaf", "art/frame-star", "art/frame-crown"};

// The same sailor has the same face and frame each week.
unsigned NumberOf(const std::string& userId) {
    // Digits are read as a decimal number and other characters are mixed in by 31: "27" gives 27,
    // "ab" gives 97 * 31 + 98 = 3105. Long ids wrap around, which is well defined for unsigned.
    // Another formula would give sailors other faces.
    unsigned number = 0;
    for (const unsigned char c : userId) number = c >= '0' && c <= '9' ? number * 10 + (c - '0') : number * 31 + c;
    return number;
}
Sprite FaceOf(const std::string& userId) {
    // For "27" the remainder is 3, so the face is number 4 and the picture "art/league-face-04".
    const unsigned number = NumberOf(userId) % Faces + 1;
    return {"art/league-face-" + std::string(number < 10 ? "0" : "") + std::to_string(number)};
}

const char* BackgroundOf(PromotionStatus status) {
    return status == PromotionStatus::ASCENDS ? "Up" : status == PromotionStatus::DESCENDS ? "Down" : "Stay";
}

}  // namespace

void CurrentLeagueUserItem::Provide(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<Users::IProfilePictureService> pictures) {
    _settings = std::move(settings);
    _pictures = std::move(pictures);
}

void CurrentLeagueUserItem::Load(const UserPosition& position, const UserLeague& league, bool isCurrentUser) {
    _txtPosition->SetValue((position.Position < 10 ? "0" : "") + std::to_string(position.Position));
    _txtUserName->SetValue(Users::ShownName(position.UserName));
    _txtScore->SetValue(std::to_string(position.Score));
    _background->Show(isCurrentUser ? "Me" : BackgroundOf(league.GetPromotionStatus(position.UserId)));
    _medal->SetPicture(MedalOf(position.Position, Switches::PrizePlaces(*_settings)));
    if (_you) _you->SetActive(isCurrentUser);
    ShowFace(position, isCurrentUser);
}

void CurrentLeagueUserItem::ShowFace(const UserPosition& position, bool isCurrentUser) {
    // A picture still loading for the sailor this row showed before must not land on the new one.
    _loading.Clear();
    _avatar->SetActive(isCurrentUser);
    _face->Object()->SetActive(!isCurrentUser);
    _frame->Object()->SetActive(!isCurrentUser);
    if (isCurrentUser) {
        _avatar->Get<Users::IAvatarWidget>()->Load(position.UserId);
        return;
    }
    const Sprite face = FaceOf(position.UserId);
    _face->SetPicture(face);
    // The quotient picks the frame, as the remainder has picked the face, so sailors with the same
    // face can differ in frame: 27 / 12 = 2 gives "art/frame-sea".
    _frame->SetPicture({Frames[NumberOf(position.UserId) / Faces % Frames.size()]});
    if (position.PictureUrl.empty()) return;
    _pictures->Get(position.PictureUrl, position.UserId, face).Subscribe(_loading, [this](const Sprite& picture) { _face->SetPicture(picture); });
}

void CurrentLeagueUserItem::Rise(float delay) {
    // Ends an earlier rise, and a swell too, since both are kept in _moving.
    _moving.Clear();
    Leagues::Rise(_body, delay).Subscribe(_moving);
}

void CurrentLeagueUserItem::Swell() {
    RxTween::Make(0.0f, 1.0f, 0.22f, Easings::Linear).Subscribe(_moving, [this](float t) {
        // t * (1 - t) is 0 at both ends and 0.25 halfway, so the row grows to 1.04 and comes back
        // to exactly 1.
        const float scale = 1 + 0.16f * t * (1 - t);
        _body->Object()->SetScale({scale, scale});
    });
}

void PromotionSeparator::SetLeague(int prefabId) {
    const LeagueData* league = InMemoryScriptableLeagueDataRepository::Load()->GetLeagueDataBy(prefabId);
    // An id without league data hides the whole separator.
    Object()->SetActive(league);
    if (!league) return;
    _txtPromotion->RefreshByPosition({Translation::Translate(league->TranslationId)});
    _emblem->SetPicture(league->Emblem);
}

}  // namespace Vandrel::Leagues
