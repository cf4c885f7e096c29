#include "analytics/event_tagger.h"
#include "audio/audio.h"
#include "backend/accessors.h"
#include "device/app_rater.h"
#include "leagues/trophies.h"
#include "logic/flow/visit.h"
#include "logic/levels/player_start.h"
#include "logic/register_parts.h"
#include "missions/feedback.h"
#include "modes/another_chance.h"
#include "modes/roulette_skins.h"
#include "shell/error_popup.h"
#include "shell/feedback.h"
#include "ui/level_end.h"
#include "views/movement/movements.h"

namespace Vandrel::Board {

BoardSurroundings BoardSurroundings::OfTheGame() {
    BoardSurroundings s;
    s.player = ServiceProvider::PlayerGateway();
    s.tiles = RepositoryProvider::TileRepository();
    s.currentTile = ServiceProvider::CurrentTileService();
    s.tracker = ServiceProvider::GameplayTracker();
    s.levels = ServiceProvider::LevelService();
    s.config = ServiceProvider::GetConfig();
    s.mapStarted = StartedMaps();
    s.finishLevel = WonLevels();
    s.questionReward = ChestsOfLevels();
    s.currentState = CurrentState();
    s.jumps = std::make_shared<JumpPlayerMovementFactory>(RepositoryProvider::PlayerViewRepository(), AroundThePawn());

    s.levelTutorial = ActionsProvider::LevelTutorial();
    s.levelEndPopUp = ActionsProvider::ShowLevelEndPopUp();
    s.showEarnedTrophies = ActionsProvider::ShowEarnedTrophies();
    s.validateLives = LivesCheck();
    s.userResources = TurnResources();
    s.featureChecker = TurnSwitches();
    s.coreGameplay = PlayedLevels();
    s.paywall = StarGates();
    s.atRest = ServiceProvider::AtRest();
    s.settings = ServiceProvider::GameSettings();
    s.notifyEvent = EventsProvider::NotifyEvent();
    s.eventBus = MessageBroker::Default();
    s.errorPopup = ServiceProvider::ErrorPopupProvider();
    s.ads = ServiceProvider::AdsProvider();
    s.audio = ServiceProvider::AudioContext();
    s.tagger = ServiceProvider::GetEventTagger();
    s.economyEvents = EventProvider::EconomyEventsProvider();
    s.userAccount = ServiceProvider::PlatformUserAccountServiceAdapter();
    s.userLives = ServiceProvider::UserLiveService();
    s.resetAnotherChance = ActionsProvider::ResetAnotherChance();
    s.shouldOpenOffer = ActionsProvider::ShouldOpenProgressiveIapPopUp();
    s.isLastKnownLevel = [maps = ServiceProvider::MapService()](int level) { return level >= maps->GetLastLevel(); };
    s.isAway = [place = PlayersPlace()] { return place->IsAway(); };
    s.bringBack = [place = PlayersPlace()] { return place->BringBack(); };
    s.appRater = ServiceProvider::AppRaterService();
    s.grantLevelTrophies = ActionsProvider::GrantLevelCompletedTrophies();
    s.missionsFeedback = ServiceProvider::GetClassicMissionFeedback();
    s.pendingMission = RepositoryProvider::MissionFeedbackRepository();
    s.banners = ServiceProvider::GetFeatureFeedbackModule();
    s.hexNavigation = ServiceProvider::HexMainViewNavigation();
    s.hexCreateGrid = ServiceProvider::HexCreateGrid();
    s.hexCreateUnfinishedGrid = ServiceProvider::HexCreateUnfinishedGrid();
    s.hexShouldPlayUnfinishedLevel = ServiceProvider::HexShouldPlayUnfinishedLevel();
    s.hexUnfinishedLevel = RepositoryProvider::UnfinishedLevelRepository();
    s.hexConfig = ServiceProvider::HexGameConfig();
    s.loadRoulettes = [] { ActionsProvider::LoadRoulettes()->Execute(); };
    return s;
}

}  // namespace Vandrel::Board
