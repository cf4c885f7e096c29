#pragma once

#include "foundation/event.h"
#include "temple_trial/trial.h"

namespace Vandrel::Modes::TempleTrial {

// What the mode tells the statistics. Levels count from 1 there, but in UnlockLevel.
struct TempleTrialEventProvider {
    struct AnswerSent {
        QuestionCategory Category;
        std::string ChallengeId;
        bool Win;
        std::string QuestionId;
        bool IsRightAnswerPowerUp, IsBombPowerUp;
        int TimeLeft;
        bool TimeOut, IsImage;
        int Level;
    };
    struct LevelEnd {
        int Level;
        std::string ChallengeId;
        bool Win;
        int Reward, Tries, CorrectAnswersCount, TotalQuestionsShown;
    };
    struct VideoSeen {
        bool Finished;
        int Coins;
        std::string Placement;
    };
    static EventPtr PlayTempleTrial(bool isAvailable);
    static EventPtr ModeLobby();
    static EventPtr StartNewChallenge(const std::string& challengeId);
    static EventPtr NewLevel(int level, const std::string& challengeId);
    static EventPtr RevealCategory(int coins, int level, const std::string& challengeId, int uses, bool isVideo);
    static EventPtr Answer(const AnswerSent& answer);
    static EventPtr FinishLevel(const LevelEnd& end);
    static EventPtr FinishedGame(const LevelEnd& end);  // the same for the game around
    static EventPtr UnlockLevel(bool isVideoReward, int amount, const std::string& challengeId, int levelId, const std::string& type);
    static EventPtr NavigateToSecondChance(int amount, const std::string& challengeId, const std::string& placement, int timesShow,
                                           const std::string& type);
    static EventPtr PayAnotherChance(const std::string& challengeId, int coins, const std::string& placement);
    static EventPtr ShowVideoRewardAnalyticEvent(const VideoSeen& seen);  // for a hint
    static EventPtr ShowVideoReward(const VideoSeen& seen);               // for a door
    static EventPtr ShowTutorial();
    static EventPtr CloseTutorial(int page);
    static EventPtr ResignChallenge(int levelsCompleted, const std::string& challengeId);
    static EventPtr ResignLevel(int level, const std::string& challengeId);
    static EventPtr InterstitialImpression();
    static EventPtr Error(const std::exception_ptr& exception);  // for the game around
};

}  // namespace Vandrel::Modes::TempleTrial
