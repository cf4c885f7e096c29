#include "spare/rescue_header.h"

#include "texts/translator.h"
#include "trivia/category_look.h"

namespace Vandrel::Modes::RescueRush {

void RushQuestionStreakView::Initialize(int totalQuestions) {
    _totalQuestions = totalQuestions;
    _progress = 0;
}

void RushQuestionStreakView::UpdateStreak() {
    ++_progress;
    if (!_animator->Object()->ActiveInScene()) return;
    _animator->SetTrigger("correct");
    _streakText->SetValue(std::to_string(_progress) + " / " + std::to_string(_totalQuestions));
}

void RushQuestionHeaderView::Show(const Trivia::QuestionQuery& query) {
    const Trivia::CategoryLook& look = Trivia::LookOf(query.Category);
    _titleLabel->SetValue(Translation::Translate(look.Tid));
    _headerAnimator->SetTrigger(look.Colour);
}

void RushQuestionViewHud::ShowHeader(const Trivia::QuestionQuery& query) {
    _headerView->Object()->SetActive(true);
    _headerView->Show(query);
}

}  // namespace Vandrel::Modes::RescueRush
