#pragma once

#include "audio/audio.h"
#include "engine/field.h"
#include "json/value.h"
#include "streams/maybe.h"
#include "streams/observable.h"

// What a game mode may ask of the application that plays it.
namespace Vandrel::Board {

enum class OpponentType { random = 0, bot = 1, friend_ = 2, facebook_friend = 3 };

struct CartridgeMatchStatus {
    std::string MatchId, UserId;
    bool IsMyTurn = false, HasBot = false;
    std::int64_t UpdatedDate = 0;
    bool Rematch = false, IsClaimed = false, IsFinished = false;
    std::string OpponentId;  // empty: none yet
    int UserScore = 0, OpponentScore = 0;
    int Round = 1;
    std::string Language;
    Board::OpponentType OpponentType = Board::OpponentType::random;
    std::map<std::string, std::string> Metadata;
    bool operator==(const CartridgeMatchStatus&) const = default;
};

struct CartridgeUser {
    std::string Id;
    int ActiveGames = 0, Lives = 0;
    std::string Name;
    Sprite AvatarSprite;
    bool operator==(const CartridgeUser&) const = default;
};

// For what a host doesn't offer.
class NotOfferedByHost : public std::logic_error {
public:
    NotOfferedByHost() : std::logic_error("Method being called by gameplay") {}
};

class CartridgeMetadata {
public:
    virtual ~CartridgeMetadata() = default;
    virtual Observable<CartridgeUser> GetUser(const std::string&) { return Observable<CartridgeUser>::Throw(NotOfferedByHost()); }
    virtual void UpdateEconomy(int /*xp*/, int /*coinsWon*/, int /*coinsLost*/) { throw NotOfferedByHost(); }
    virtual std::string GetLanguage() { throw NotOfferedByHost(); }
    virtual std::map<std::string, JsonValue> GetMatchMetadata(const std::string& /*matchId*/) { throw NotOfferedByHost(); }
};

class ICartridgeHost {
public:
    virtual ~ICartridgeHost() = default;
    struct SecondChance {
        std::function<void(std::int64_t amount)> OnUsed;
        std::function<void()> OnSkipped;
        std::int64_t PlayerCoins = 0;
        std::string TitleTid = "secondchance_title", DescriptionTid = "secondchance_text", Placement;
    };
    virtual void ShowSecondChance(const SecondChance& offer) = 0;
    virtual Observable<CartridgeUser> GetUser(const std::string& userId) = 0;
    virtual void UpdateEconomy(int xp, int coinsWon, int coinsLost) = 0;
    virtual std::string GetLanguage() = 0;
    virtual std::map<std::string, JsonValue> GetMatchMetadata(const std::string& matchId, const Maybe<std::string>& opponentId) = 0;
    virtual Observable<bool> ShowBanner() = 0;
    virtual void HideBanner() = 0;
};

struct CartridgeAudioSettings {
    float Volume = 1, Pitch = 1;
    bool Loop = false;
};
class CartridgeAudio {
public:
    virtual ~CartridgeAudio() = default;
    virtual void PlayFx(const Audio::AudioClip&, float /*volume*/, float /*pitch*/) { throw NotOfferedByHost(); }
    virtual std::string PlayFx(const Audio::AudioClip&, const CartridgeAudioSettings&) { throw NotOfferedByHost(); }  // its id, to stop it
    virtual void StopFx(const std::string& /*audioClipId*/) { throw NotOfferedByHost(); }
    virtual void PlayMusic(const Audio::AudioClip&, float /*volume*/) { throw NotOfferedByHost(); }
    virtual void StopMusic() { throw NotOfferedByHost(); }
};
class ICartridgeHostAudio {
public:
    virtual ~ICartridgeHostAudio() = default;
    virtual void PlayFx(const Audio::AudioClip& clip, float volume = 1, float pitch = 1) = 0;
    virtual void PlayMusic(const Audio::AudioClip& clip, float volume = 1) = 0;
    virtual void StopMusic() = 0;
    virtual bool IsPlayingMusic() = 0;
    virtual bool IsPlayingFx() = 0;
};

enum class AdType { INTERSTITIAL = 0, VIDEO_REWARD = 1 };
class CartridgeAds {
public:
    virtual ~CartridgeAds() = default;
    virtual void Show(AdType, std::function<void()> /*onSuccess*/, std::function<void()> /*onCancel*/) { throw NotOfferedByHost(); }
    virtual bool HasAvailable(AdType) { throw NotOfferedByHost(); }
};

}  // namespace Vandrel::Board
