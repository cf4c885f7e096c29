/*
 * Answers the board flows' questions by passing them to the economy, the settings, the paywalls
 * and the message broker. A life is paid for in two steps: entering a level notes a debt in the
 * prefs, and a later answer from the user resources settles it. Two prefs keys carry that state
 * between calls, one for the debt and one for whether the level is free, and giving a life back
 * depends on the second. Most other methods pass a call on, some reading the player first.
 */
#include "adapters/board_gateways.h"

#include "backend/game_settings.h"
#include "backend/http_errors.h"
#include "backend/player_prefs.h"
#include "board/player.h"
#include "board/stars.h"
#include "board/switches.h"
#include "board/tracker.h"
#include "economy/lives.h"
#include "economy/user_resources.h"
#include "hex/paywall.h"
#include "hex/switches.h"
#include "streams/broker.h"
#include "streams/lifetime.h"

namespace Vandrel::Gameplay {
namespace {
constexpr const char* LifeIsDueKey = "LifeIsDue";  // of the level that was entered last, until it is paid
}

Observable<int> FlowUserResourceAdapter::GetNoAdsPurchasedAmount() {
    // Captures the service and not the adapter, because the stream below runs it again after each
    // change, maybe when the adapter is gone.
    const auto read = [resources = _userResources] {
        return resources->GetUserResources()
            .Select([](const std::vector<Economy::QlvUserResource>& all) { return int(Economy::FindResource(all, "noAds").Amount); })
            .OrLog();
    };
    // Deferred, so that each subscriber drops the cache and reads anew, and not just the first
    // call. The stream gives the amount now and then once more after each change to noAds.
    return Observable<int>::Defer([resources = _userResources, read] {
        resources->ResetCache();  // it runs out by itself
        return read().Merge(resources->OnUserResourcesModified({"noAds"}).SelectMany(read));
    });
}

void FlowUserResourceAdapter::ConsumeLife(const std::string& referral, const std::string& source, const std::string&, int) {
    const bool isFree = _hasInfiniteLives->Execute();
    // Written in both cases, so that the answer for an earlier level never stays behind for
    // ReturnLife.
    _prefs->Set(Economy::LevelIsFreeKey, isFree);
    // A free level also cancels a debt that an earlier level left unpaid.
    if (isFree) return _prefs->Delete(LifeIsDueKey);
    // Noted before anything is asked, so that the debt outlasts a request that doesn't finish;
    // ConsumeLifeStillDue can then be called again. It is a flag and not a count: two unpaid
    // levels cost one life.
    _prefs->Set(LifeIsDueKey, true);
    ConsumeLifeStillDue(referral, source);
}

void FlowUserResourceAdapter::ConsumeLifeStillDue(const std::string& referral, const std::string& source) {
    if (!_prefs->HasKey(LifeIsDueKey)) return;
    const auto hasOne = [](const std::vector<Economy::QlvUserResource>& all) { return Economy::FindResource(all, "lives").Amount > 0; };
    _userResources->GetUserResources()
        .SelectMany([resources = _userResources, hasOne](const std::vector<Economy::QlvUserResource>& known) {
            // Only a known zero is worth a second look. With 2 lives known, the answer is true at
            // once and the cache stays.
            if (hasOne(known)) return Observable<bool>::Return(true);
            resources->ResetCache();  // one may have come since the last look, and let the player in
            return resources->GetUserResources().Select(hasOne);
        })
        .Catch(Observable<bool>::Return(true))  // without a connection it is taken later
        .Subscribe(ForTheProcess, [resources = _userResources, prefs = _prefs, referral, source](bool has) {
            // Asked again because the answer may come late: two calls can both be waiting, and the
            // first to get here takes the debt. Deleting the key before the change keeps the
            // second from taking another life.
            if (!prefs->HasKey(LifeIsDueKey)) return;
            prefs->Delete(LifeIsDueKey);
            // With no life left even after the second look, the level becomes free, so that
            // ReturnLife doesn't hand out a life that was never taken.
            if (has) resources->ModifyResource({{{"lives", 1, Nothing}}, Economy::ResourceEventOperation::Decrement, source, referral});
            else prefs->Set(Economy::LevelIsFreeKey, true);
        });
}

void FlowUserResourceAdapter::ReturnLife(const std::string& referral, const std::string& source) {
    // A free level took no life, so none comes back. If the key was never written, the level
    // counts as paid.
    if (_prefs->GetBool(Economy::LevelIsFreeKey, false)) return;
    _userResources->ModifyResource({{{"lives", 1, Nothing}}, Economy::ResourceEventOperation::Increment, source, referral});
}

// Nobody buys a life while one that a win gives back is still on its way. While nothing can be kept, nobody plays on for
// nothing: the last win waits for that, too.
Observable<bool> ValidateLivesAdapter::Invoke(int boardNumber, int levelNumber) {
    return _wonLevels->SendWhatIsLeft()
        .Catch([](const std::exception& error) {
            // Null for errors that aren't an HTTP answer, such as a lost connection; those are
            // logged like other statuses.
            const auto* const answer = dynamic_cast<const HttpWebResponseError*>(&error);
            // Keeps the error with its own type, which only works while it is being handled, so it
            // can't move into a later callback.
            const auto failed = Observable<Unit>::Throw(std::current_exception());
            // 507 is the status for insufficient storage. It goes on as an error, so the gate
            // isn't asked and the caller gets no true or false.
            return answer && answer->StatusCode == 507 ? failed : failed.OrLog();
        })
        .ContinueWith([=, gate = _tryToPurchaseLives] { return gate->Execute(boardNumber, levelNumber); });
}

// Off unless the settings say otherwise, as with the other keys read here directly.
bool GameplayFeatureCheckerAdapter::IsReplayLevelEnabled() { return _settings->GetBool("replay_level_enabled", false); }
bool GameplayFeatureCheckerAdapter::IsHexLevelEnabled() { return Switches::HexLevels(*_settings); }
bool GameplayFeatureCheckerAdapter::IsBonusLevelEnabled() { return Switches::BonusLevels(*_settings); }
bool GameplayFeatureCheckerAdapter::IsFirstTimeAutomaticLevelEntry() { return _settings->GetBool("first_time_automatic_level_entry_enabled", false); }
bool GameplayFeatureCheckerAdapter::IsInterstitialOnLevelLostEnabled() { return _settings->GetBool("interstitial_on_level_lost_enabled", false); }

void FlowCoreGameplayAdapter::PublishMapRefreshed() { MessageBroker::Default().Publish(Board::MapRefreshedEvent{}); }
void FlowCoreGameplayAdapter::PublishUnlockPaywall(int lastLevel) { MessageBroker::Default().Publish(Hex::UnlockPaywallEvent{lastLevel}); }
Observable<Unit> FlowCoreGameplayAdapter::ListenToPaywallUnlockedEvent() {
    return MessageBroker::Default().Receive<Hex::UnlockPaywallFinishedEvent>().AsUnit();
}
void FlowCoreGameplayAdapter::UpdateLevelStarsAndReplays(int starsCollected) {
    // Read once, so that level and map number belong together. The level isn't passed in, so this
    // has to run before the player moves on to another.
    const Board::Player player = _playerGateway->Get();
    _levelTimesPlayed->Increment(player.Level);
    _levelStarsService->SaveStarsFor(player.Level, starsCollected, player.MapNumber());
}

Observable<bool> FlowPaywallAdapter::CanMoveToTileLevel(int level) { return _paywalls->CanMoveToTile(level); }
Observable<bool> FlowPaywallAdapter::ShouldUnlockNextPaywall() { return _paywalls->VerifyPaywallOnPlayerNextMovement(); }
Observable<int> FlowPaywallAdapter::GetNextPaywallLevel() {
    // The level is read on subscribing, so a stream kept for a while still asks about the player's
    // present level. Where no paywall comes, no number does either.
    return Observable<int>::Defer([paywalls = _paywalls, player = _player] {
        return paywalls->GetPaywallForLevel(player->Get().Level).Select([](const Hex::Paywall& paywall) { return paywall.AtLevel; });
    });
}
Observable<Unit> FlowPaywallAdapter::ShowPaywallFeedbackWith(bool isCompleted, int paywallLevel) {
    return _paywalls->ShowPaywallFeedbackWith(isCompleted, paywallLevel);
}
Observable<bool> FlowPaywallAdapter::IsNextPaywallUnlocked() {
    return Observable<bool>::Defer([paywalls = _paywalls, player = _player] {
        // Goes by the highest level completed and not by the present one, which differs when an
        // old level is replayed. No paywall there counts as unlocked.
        return paywalls->GetPaywallForLevel(player->Get().HighestLevelCompleted)
            .Select([](const Hex::Paywall& paywall) { return paywall.IsCompleted(); })
            .DefaultIfEmpty(true);
    });
}

}  // namespace Vandrel::Gameplay
