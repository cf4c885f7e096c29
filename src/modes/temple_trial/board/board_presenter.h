#pragma once

#include "streams/lifetime.h"
#include "temple_trial/visit.h"

namespace Vandrel::Modes::TempleTrial {

class BoardView;

// One game behind one door. Gems can be placed, taken back and sent while the row is open; from there on everything
// waits for what comes next.
class BoardPresenter {
public:
    BoardPresenter(Ref<BoardView> view, VisitPtr visit, Ref<ITempleNavigator> navigator, int levelId)
        : _view(std::move(view)), _visit(std::move(visit)), _navigator(std::move(navigator)), _levelId(levelId) {}
    const Row& GetCode() const;

    void StartGame();
    void OnCategorySelected(QuestionCategory gem);
    void OnUndo();
    void OnSend();
    void RevealCategory();
    void AskToQuit();
    void ShowTutorial();

private:
    void Open();   // for input
    void Close();  // until the next Open
    void Update();
    void OpenRow();
    Maybe<int> CalculateRevealCategoryPosition() const;  // the next socket that isn't known; none: nothing is left to tell
    int PriceOfHint() const;
    void SetupRevealPowerUp();
    void RevealCategoryAt(int slot, int spentCoins);  // for a video if it cost none
    void OnQuestionsAnswered(const std::vector<AnswerResult>& answers);
    void ShowSecondChance();
    void GoOn();  // with the last row on top, and four more
    void ShowEndGame();
    void HandleWinLevel();
    void NotifyLevelFinished(bool win, int reward) const;
    void Quit();

    Ref<BoardView> _view;
    VisitPtr _visit;
    Ref<ITempleNavigator> _navigator;
    int _levelId;
    bool _isOpen = false;
    Row _currentInput;
    int _currentRow = 0;
    std::set<int> _known;                                // sockets whose gem was found or told in this game: their outlines come with each row
    std::set<int> _found;                                // those that the player found
    bool _hasShownVideo = false, _hintForVideo = false;  // in this row; as the button says
    std::vector<AnswerResult> _lastAnswers;
    int _correctAnswersCount = 0, _totalQuestionsShown = 0;
    Disposer _marks, _hint, _banner;
};

}  // namespace Vandrel::Modes::TempleTrial
