#pragma once

#include "collectibles/pawn_skin.h"
#include "collectibles/preview.h"
#include "engine/animator.h"
#include "engine/graphics.h"

namespace Vandrel::Collectibles {

// What players have from the start.
inline constexpr const char *DefaultPawn = "pawn_pemrick_default", *DefaultFrame = "frame_default";

// A piece of the album, as it stands in Collectibles/ID: on the board, around a face, on a page.
class CollectibleWidget : public Component, public ICollectibleWidget {
public:
    std::string DisplayName() const override { return _displayName; }
    const std::string& Says() const { return _says; }            // key of what it says for itself
    virtual void Load(const std::string& userId, bool enabled);  // locked ones are tinted
    void Cheer() { _animator->SetTrigger("cheer"); }
    void Breathe(float from) { _animator->Play("Idle", from); }  // so that many don't breathe in step
    void OnEnabled() override { _animator->SetBool("enabled", _isEnabled); }

private:
    std::string _displayName = Field("displayName", &_displayName);
    std::string _says = Field("says", &_says);
    Ref<Animator> _animator = Field("animator", &_animator);
    bool _isEnabled = true;
};

// The frame that follows its wearer through the leagues.
class RankingLeaguesFrameWidget final : public CollectibleWidget {
public:
    using LeagueOf = std::function<Maybe<int>(const std::string& userId)>;  // its PrefabId
    void Follow(LeagueOf leagueOf) { _leagueOf = std::move(leagueOf); }

    static constexpr int NoLeague = -1;
    std::string DisplayName() const override { return CollectibleWidget::DisplayName() + "_" + std::to_string(_leagueIndex); }
    void Load(const std::string& userId, bool enabled) override;

private:
    Ref<Image> _picture = Field("picture", &_picture);
    std::vector<Sprite> _looks = Field("looks", &_looks);  // wood, silver, gold, diamond
    LeagueOf _leagueOf;
    int _leagueIndex = NoLeague;
};

class CollectibleWidgetFetchException : public std::runtime_error {
public:
    explicit CollectibleWidgetFetchException(const std::string& address)
        : std::runtime_error("Collectible Widget for collectible '" + address + "' cannot be loaded. Reason: there is no such piece") {}
};

class CollectibleWidgetProvider final : public ICollectibleWidgetProvider {
public:
    Observable<Ref<SceneObject>> InstantiateWidget(const std::string& id, const std::string& fallbackId = "") override;
};

}  // namespace Vandrel::Collectibles
