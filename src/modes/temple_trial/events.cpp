/*
 * Builds the events the mode reports and returns them; telling them is left to the caller. Most go
 * through Told, which adds the game mode and wraps them as an AnalyticEvent of a given type.
 * Others are made directly as the mode's own event classes and carry just what is put in by hand.
 * Ended and Seen gather the figures that two events have in common, so a key added there reaches
 * both.
 */
#include "temple_trial/events.h"

#include "backend/settings.h"
#include "foundation/analytic_event.h"
#include "foundation/event_parameters.h"
#include "modes/temple_trial.h"

namespace Vandrel::Modes::TempleTrial {
namespace {

using enum AnalyticType;

// Takes the parameters by value, so it can add to them and move them on without touching the
// caller's. A game_mode already in them is overwritten.
EventPtr Told(AnalyticType type, const char* id, EventParameters parameters) {
    parameters["game_mode"] = "temple_trial";
    return AnalyticEvent::With(type, id, false, std::move(parameters));
}

// Shared by answers and level ends, so both use the same two words.
const char* Result(bool win) { return win ? "win" : "lose"; }

// Holds neither the trial's id nor the game mode; whoever needs them adds them.
EventParameters Ended(const TempleTrialEventProvider::LevelEnd& end) {
    return {{"level", end.Level},
            {"result", Result(end.Win)},
            {"reward", end.Reward},
            {"tries", end.Tries},
            {"correct_answers", end.CorrectAnswersCount},
            {"total_questions", end.TotalQuestionsShown}};
}

// Brings its own game_mode, because ShowVideoReward doesn't pass through Told. That clicked is
// true and tries is 0 is fixed here, whatever was seen.
EventParameters Seen(const TempleTrialEventProvider::VideoSeen& seen) {
    return {{"clicked", true}, {"coins", seen.Coins}, {"finished", seen.Finished}, {"placement", seen.Placement}, {"game_mode", "temple_trial"},
            {"tries", 0}};
}

}  // namespace

EventPtr TempleTrialEventProvider::PlayTempleTrial(bool isAvailable) {
    // Made without Told, so this one carries is_available and no game_mode.
    return AnalyticEvent::With(Conversion, "temple_trial_lobby", false, {{"is_available", isAvailable}});
}
EventPtr TempleTrialEventProvider::ModeLobby() { return Told(Conversion, "challenge_mode_lobby", {}); }
EventPtr TempleTrialEventProvider::StartNewChallenge(const std::string& challengeId) {
    return Told(Gameplay, "challenge_mode_start", {{"challengeid", challengeId}});
}
// The level is reported as given. The lobby passes LevelId + 1, so its first door is told as 1.
EventPtr TempleTrialEventProvider::NewLevel(int level, const std::string& challengeId) {
    return Told(Gameplay, "challenge_level_start", {{"level", level}, {"challengeid", challengeId}});
}
// The powerup_type is fixed, so uses of this help are found under "reveal_letter" and not under
// the method's name.
EventPtr TempleTrialEventProvider::RevealCategory(int coins, int level, const std::string& challengeId, int uses, bool isVideo) {
    return Told(
        Gameplay, "powerup_consumed",
        {{"is_video", isVideo}, {"coins", coins}, {"challengeid", challengeId}, {"powerup_type", "reveal_letter"}, {"level", level}, {"uses", uses}});
}
EventPtr TempleTrialEventProvider::Answer(const AnswerSent& answer) {
    // The trial's id goes under challenge_id here, and under challengeid in the other events that
    // carry it. The win flag becomes "win" or "lose", and the category is sent by name instead of
    // by number.
    return Told(Gameplay, "answer_sent",
                {{"level", answer.Level},
                 {"challenge_id", answer.ChallengeId},
                 {"result", Result(answer.Win)},
                 {"question_id", answer.QuestionId},
                 {"category", NameOf(answer.Category)},
                 {"is_rightanswer_pu", answer.IsRightAnswerPowerUp},
                 {"is_bomb_pu", answer.IsBombPowerUp},
                 {"timeleft", answer.TimeLeft},
                 {"timeout", answer.TimeOut},
                 {"is_image", answer.IsImage}});
}
EventPtr TempleTrialEventProvider::FinishLevel(const LevelEnd& end) {
    EventParameters parameters = Ended(end);
    // Added to the six shared figures; with the game mode from Told the event has eight
    // parameters.
    parameters["challengeid"] = end.ChallengeId;
    return Told(Gameplay, "challenge_level_finish", std::move(parameters));
}
// The same level end without the id and the game mode: six parameters, in a class of its own.
EventPtr TempleTrialEventProvider::FinishedGame(const LevelEnd& end) { return std::make_shared<TempleTrialFinishedGameEvent>(Ended(end)); }
// Sent as Navigation, unlike the Gameplay and Conversion events around it. The level goes out
// exactly as passed in, with nothing added.
EventPtr TempleTrialEventProvider::UnlockLevel(bool isVideoReward, int amount, const std::string& challengeId, int levelId, const std::string& type) {
    return Told(Navigation, "unlock_level",
                {{"amount", amount}, {"challengeid", challengeId}, {"is_video_reward", isVideoReward}, {"type", type}, {"level", levelId}});
}
EventPtr TempleTrialEventProvider::NavigateToSecondChance(int amount, const std::string& challengeId, const std::string& placement, int timesShow,
                                                          const std::string& type) {
    return Told(Gameplay, "another_chance",
                {{"amount", amount}, {"challengeid", challengeId}, {"placement", placement}, {"times_show", timesShow}, {"type", type}});
}
// The coins are reported under "amount", the key that UnlockLevel and NavigateToSecondChance use
// too.
EventPtr TempleTrialEventProvider::PayAnotherChance(const std::string& challengeId, int coins, const std::string& placement) {
    return Told(Conversion, "get_another_chance", {{"amount", coins}, {"placement", placement}, {"challengeid", challengeId}});
}
// Shares its id and parameters with ShowVideoReward below; Told sets game_mode to the value it
// already has. What differs is the event class that is returned.
EventPtr TempleTrialEventProvider::ShowVideoRewardAnalyticEvent(const VideoSeen& seen) { return Told(Gameplay, "rewarded_impression", Seen(seen)); }
EventPtr TempleTrialEventProvider::ShowVideoReward(const VideoSeen& seen) {
    return std::make_shared<TempleTrialEvent>("rewarded_impression", Seen(seen));
}
EventPtr TempleTrialEventProvider::ShowTutorial() { return Told(Gameplay, "show_tutorial", {}); }
EventPtr TempleTrialEventProvider::CloseTutorial(int page) { return Told(Gameplay, "close_tutorial", {{"page", page}}); }
// The lobby tells this when the player quits, but not when it closes after a finished trial.
EventPtr TempleTrialEventProvider::ResignChallenge(int levelsCompleted, const std::string& challengeId) {
    return Told(Gameplay, "challenge_mode_resign", {{"completed_levels", levelsCompleted}, {"challengeid", challengeId}});
}
EventPtr TempleTrialEventProvider::ResignLevel(int level, const std::string& challengeId) {
    return Told(Gameplay, "challenge_level_resign", {{"level", level}, {"challengeid", challengeId}});
}
EventPtr TempleTrialEventProvider::InterstitialImpression() {
    // EventParameters is named because make_shared can't deduce a type from bare braces. The
    // placement is put together at each call from the platform's name, and the game mode is added
    // by hand as Told isn't used.
    return std::make_shared<TempleTrialEvent>(
        "interstitial_impression", EventParameters{{"placement", "interstitial-" + MarketSettings::MainPlatform()}, {"game_mode", "temple_trial"}});
}
EventPtr TempleTrialEventProvider::Error(const std::exception_ptr& exception) {
    // Just the text of the exception is kept, so the event doesn't hold on to the exception
    // itself.
    return std::make_shared<TempleTrialErrorEvent>(EventParameters{{"exception", TextOf(exception)}});
}

}  // namespace Vandrel::Modes::TempleTrial
