#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "temple_trial/board/row_view.h"
#include "temple_trial/offers/second_chance.h"
#include "temple_trial/popups.h"
#include "temple_trial/questions/trivia_view.h"

namespace Vandrel::Modes::TempleTrial {

class BoardPresenter;

// Behind a door: five rows to find its code with.
class BoardView final : public Component {
public:
    BoardView();
    ~BoardView() override;
    void Show(const VisitPtr& visit, const Ref<ITempleNavigator>& navigator, int levelId);
    const Row& GetCode() const;  // for tours
    Ref<SceneObject> KeyOf(QuestionCategory gem) const { return _categoryButtons.at(std::size_t(gem) - 1)->Object(); }
    Ref<SceneObject> SendButton() const { return _sendButton->Object(); }

private:
    friend class BoardPresenter;
    void OnCreated() override;
    const Ref<RowView>& RowAt(int row) const { return _rows.at(std::size_t(row)); }
    void ShowBoard(int codeLength);
    Observable<Unit> ResetRowsAfterSecondChance(const Row& lastInput);  // it flies to the top; the others are empty
    void UpdateViewRowSelected(int row, int next);
    void EnableInput(bool keys, bool undo);
    void SetupRevealPowerUp(bool available, int price, bool mustShowVideo);
    void ShowRevealFeedback() { _torch->Play("Flare").Subscribe(_feedback); }
    void ShowInvalidWordFeedback(int row);

    Ref<SceneObject> _stage = Field("stage", &_stage);
    std::vector<Ref<RowView>> _rows = Field("rows", &_rows);
    Ref<SceneObject> _band = Field("band", &_band);  // behind the row that is being filled
    std::vector<Ref<Button>> _categoryButtons = Field("keys", &_categoryButtons);
    Ref<Button> _sendButton = Field("send", &_sendButton);
    Ref<Button> _undoButton = Field("undo", &_undoButton);
    Ref<Button> _buttonPowerUp = Field("hint", &_buttonPowerUp);
    Ref<Text> _powerUpCost = Field("hintCost", &_powerUpCost);
    Ref<Image> _powerUpCoin = Field("hintCoin", &_powerUpCoin);
    Ref<ClipPlayer> _torch = Field("torch", &_torch);
    Ref<Button> _quitButton = Field("quit", &_quitButton);
    Ref<Button> _tutorialButton = Field("tutorial", &_tutorialButton);
    Ref<Text> _levelHeader = Field("title", &_levelHeader);
    Ref<SceneObject> _invalidWordPopUp = Field("notFull", &_invalidWordPopUp);
    Ref<TriviaView> _triviaView = Field("questions", &_triviaView);
    Ref<ConfirmationPopup> _quitConfirmationPopup = Field("quitPopup", &_quitConfirmationPopup);
    Ref<WinPopUp> _correctWordPopup = Field("won", &_correctWordPopup);
    Ref<WinPopUp> _correctLastWordPopup = Field("wonAll", &_correctLastWordPopup);
    Ref<EndGamePopUpView> _endGamePopUp = Field("lost", &_endGamePopUp);
    Ref<SecondChanceView> _secondChance = Field("secondChance", &_secondChance);

    std::unique_ptr<BoardPresenter> _boardPresenter;
    Disposer _sliding, _feedback;
};

}  // namespace Vandrel::Modes::TempleTrial
