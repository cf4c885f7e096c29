#pragma once

#include "package/question_view.h"

namespace Vandrel::Trivia {

// What differs from the board's questions: the tile that asks.
class QlvQuestionPresenter final : public QuestionPresenter {
public:
    QlvQuestionPresenter(const Ref<QlvQuestionUnityView>& view, QuestionScreenParts parts)
        : QuestionPresenter(view, std::move(parts)), _tileView(view) {}
    void SetTile(const QuestionTile& tile) { _tile = tile; }

private:
    bool HasTimeLimit() const override { return !_tile.IsForOnboarding; }
    void EnableOptions() override;
    std::string Referral() const override { return Board::NameOf(LevelType()); }
    void AddPlace(Board::GameEventProvider::SentAnswer& answer) const override;
    Observable<Unit> ShowQuestionRateView(const QuestionPtr& question, bool correct) override;

    Ref<QlvQuestionUnityView> _tileView;
    QuestionTile _tile;
};

}  // namespace Vandrel::Trivia
