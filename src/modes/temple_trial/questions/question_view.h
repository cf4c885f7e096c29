#pragma once

#include "economy/power_up.h"
#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "rescue_rush/rush_widgets.h"
#include "trivia/option_view.h"
#include "trivia/power_up_button.h"
#include "trivia/question_arrangement.h"

namespace Vandrel::Modes::TempleTrial {

// The card with a gem's question. It shows what it is told and reports presses.
class QuestionView final : public Component {
public:
    Observable<int> OnOption() const { return _onOption.AsObservable(); }
    Observable<Unit> OnCheat() const { return _cheat->Clicked(); }  // developers want the right answer
    Observable<Unit> OnPowerUp(Economy::PowerUpId powerUp) const { return ButtonOf(powerUp)->Clicked(); }

    void Write(const std::string& ask, const std::vector<std::string>& options, int right, const Sprite& picture);
    void Paint(Trivia::QuestionCategory category);
    void Wait() { Play("Wait").Subscribe(*this); }  // out of sight, until there is a question
    Observable<Unit> ShowIntro() { return Play("In"); }
    Observable<Unit> Hide() { return Play(_wasRight ? "CorrectOut" : "IncorrectOut"); }
    void EnableOptions(bool on);
    void SetTimer(int seconds, int of);
    void SetupPowerUp(Economy::PowerUpId powerUp, int price, std::int64_t stock);
    void EnablePowerUpButton(Economy::PowerUpId powerUp, bool on) { ButtonOf(powerUp)->SetInteractable(on); }
    void LowTimePowerUpAnimation();
    void DiscardOptions(const std::vector<int>& options);
    void ShowAnswerFeedback(int chosen, int right);  // chosen: −1 if the time was up
    // What the gem says now; one item when the player has read it.
    Observable<Unit> ShowCorrect();
    Observable<Unit> ShowIncorrect(bool timeout);
    void ShowNote(const char* tid);  // why a power-up can't be had

private:
    void OnCreated() override;
    Observable<Unit> Play(const char* clip) { return _clips->Play(clip); }
    const Ref<Button>& ButtonOf(Economy::PowerUpId powerUp) const { return powerUp == Economy::PowerUpId::Bomb ? _bombButton : _magicButton; }

    Ref<ClipPlayer> _clips = Field("clips", &_clips);
    Ref<Text> _ask = Field("ask", &_ask);
    Ref<Image> _picture = Field("picture", &_picture);
    Ref<Trivia::QuestionArrangement> _arrangement = Field("arrangement", &_arrangement);
    std::vector<Ref<Trivia::QuestionOptionView>> _options = Field("options", &_options);
    Ref<RescueRush::TimerView> _timer = Field("timer", &_timer);
    Ref<Button> _bombButton = Field("bombButton", &_bombButton);
    Ref<Button> _magicButton = Field("magicButton", &_magicButton);
    Ref<Trivia::PowerUpButtonView> _bomb = Field("bomb", &_bomb);
    Ref<Trivia::PowerUpButtonView> _magic = Field("magic", &_magic);
    std::vector<Ref<Animator>> _powerUpAnimators = Field("powerUpAnimators", &_powerUpAnimators);
    Ref<Text> _praise = Field("praise", &_praise);
    Ref<Text> _consolation = Field("consolation", &_consolation);
    Ref<Animator> _notes = Field("notes", &_notes);
    Ref<Text> _note = Field("note", &_note);
    Ref<Button> _cheat = Field("cheat", &_cheat);

    Subject<int> _onOption;
    bool _wasRight = false;
};

}  // namespace Vandrel::Modes::TempleTrial
