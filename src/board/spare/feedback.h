#pragma once

#include "streams/observable.h"
#include "trivia/question.h"

namespace Vandrel::Board {

// The banners that the board calls out over itself. Each begins when it is subscribed to and is done when it has gone.
class IFeedbackView {
public:
    virtual ~IFeedbackView() = default;
    virtual Observable<Unit> ShowFirstSpinFeedback() = 0;
    virtual Observable<Unit> ShowOwnTileFeedback() = 0;
    virtual Observable<Unit> ShowHoleFeedback() = 0;
    virtual Observable<Unit> ShowOpponentTileFeedback() = 0;
    virtual Observable<Unit> ShowUnlockCharacterFeedback(Trivia::QuestionCategory category) = 0;
    virtual Observable<Unit> ShowUnlockedCharacterFeedback(Trivia::QuestionCategory category) = 0;
    virtual Observable<Unit> ShowFirstSpinForestFeedback(int maximumMushrooms) = 0;
    virtual Observable<Unit> ShowStartChallengeFeedback() = 0;
    virtual Observable<Unit> ShowChallengeLostFeedback() = 0;
    virtual Observable<Unit> ShowUnlockedMushroomsFeedback() = 0;
    virtual Observable<Unit> ShowSpinAgainFeedback() = 0;
};

}  // namespace Vandrel::Board
