#pragma once

#include "backend/feature.h"
#include "backend/game_settings.h"
#include "board/levels.h"
#include "board/player.h"
#include "hex/board_entry.h"
#include "shell/event_bus.h"

namespace Vandrel::Hex {

// The switches and figures of levels on a hexagon map, read anew on each call.
class HexGameConfig final : public IHexGameConfigGateway {
public:
    HexGameConfig(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<Board::ILevelService> levels,
                  std::shared_ptr<Board::IPlayerGateway> player)
        : _settings(std::move(settings)), _levels(std::move(levels)), _player(std::move(player)) {}

    bool IsPaywallEnabled() override { return Is(Feature::PaywallEnabled) && IsStarTilesEnabled() && IsHexLevelEnabled(); }
    // Stars stand on all levels, whether or not there are some on a hexagon map.
    bool IsStarTilesEnabled() override { return Is(Feature::LevelTileStarsEnabled); }
    bool IsHexLevelEnabled() { return Is(Feature::HexLevelEnabled); }

    // Of the level in play.
    Board::LevelType CurrentLevelType() { return _levels->GetLevelTypeForLevel(_player->Get().Level); }
    bool IsHexChainedEnabled() { return Is(Feature::HexChainedEnabled) && CurrentLevelType() == Board::LevelType::HexChained; }
    bool IsHexChainedRetriesEnabled() { return IsHexChainedEnabled() && Is(Feature::IsHexChainedRetriesEnabled); }

    // Kinds of tiles. One that is switched off is a question.
    bool IsTopicFeatureEnabled() { return Is(Feature::TileTopicEnabled); }
    bool IsCoinsFeatureEnabled() { return Is(Feature::TileCoinsEnabled); }
    bool IsTileBombEnabled() { return Is(Feature::TileBombEnabled); }
    bool IsTileRadialBombEnabled() { return Is(Feature::TileRadialBombEnabled); }
    bool IsKeyFeatureEnabled() { return Is(Feature::HexKeysEnabled); }

    bool AreSubLevelsFromApi() { return Is(Feature::SubLevelsFromApi); }
    bool IsUnfinishedSubLevelEnabled() { return Is(Feature::UnfinishedSubLevelAvailable); }
    bool IsNewPlayerMovementEnabled() { return Is(Feature::NewPlayerMovementEnabled); }  // the cat may walk to any completed tile
    bool IsFixQuestionTilesEnabled() { return Is(Feature::FixQuestionTilesEnabled); }    // blocked tiles can be bought back
    bool IsEnlightenTileEnabled() { return Is(Feature::EnlightenTileEnabled); }
    bool IsPostponeDBTUntilBlockedEnabled() { return Is(Feature::PostponeDBTUntilBlocked); }  // offers come a second after the planks
    bool IsLevelMapZoomEnabled() { return Is(Feature::LevelMapZoomEnabled); }
    bool IsSelectCategoryOnStarTileEnabled() { return Is(Feature::SelectCategoryOnStarTileEnabled); }
    bool IsCacheSelectedCategoryByStarEnabled() { return Is(Feature::CacheSelectedCategoryByStar); }
    bool IsCategoryOnFogEnabled() { return Is(Feature::CategoryOnFogEnabled); }
    bool IsHudCoinsFeatureEnabled() { return Is(Feature::HudCoinsEnabled); }
    bool IsHexLevelTimerEnabled() { return Is(Feature::HexTimerEnabled); }
    bool IsOnboardingEnabled() { return Is(Feature::OnboardingEnabled); }  // its lines tell what else the rules would

    bool IsMultiplyTileChestRewardEnabled() { return Is(Feature::MultiplyTileChestRewardEnabled); }
    bool IsNewQuestionServiceEnabled() { return Is(Feature::NewQuestionService); }  // from the supply with windows of difficulty
    // What a tile pays: set for all tiles from afar, or else the tile's own amount.
    int GetRewardAmountOf(const Shell::Reward& reward) {
        const int forAll = _settings->GetInt(reward.Type + "_amount", 0);
        return forAll > 0 ? forAll : reward.Amount;
    }

    // To keep a tile open. It may rise with each time that was bought in this level.
    int GetDontBlockTilePrice(int usedTimes) {
        const int base = _settings->GetInt("cart_another_chance_base_price", 50);
        return IsDontBlockTileInflationEnabled() ? base + GetDontBlockTileIncrementAmount() * usedTimes : base;
    }
    bool IsDontBlockTileInflationEnabled() { return Is(Feature::AnotherChanceInflationEnabled); }
    int GetDontBlockTileIncrementAmount() { return _settings->GetInt(Feature::AnotherChanceInflationAmountEnabled, 100); }
    int GetHexTimerAnotherChanceCoins() { return _settings->GetInt(Feature::HexTimerAnotherChanceCoins, 500); }

private:
    bool Is(const char* setting) { return _settings->GetBool(setting, false); }

    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Board::ILevelService> _levels;
    std::shared_ptr<Board::IPlayerGateway> _player;
};

}  // namespace Vandrel::Hex
