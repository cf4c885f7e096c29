#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "temple_trial/questions/question_view.h"
#include "temple_trial/visit.h"

namespace Vandrel::Modes::TempleTrial {

class QuestionPresenter;

// The room where each gem of a row is asked about. A gem tells something of the code only if its question is known.
class TriviaView final : public Component {
public:
    TriviaView();
    ~TriviaView() override;
    void Init(VisitPtr visit, int levelId);
    // One item, with an answer for each gem of the row. Those that aren't open count as right.
    Observable<std::vector<AnswerResult>> StartTrivia(const Row& row, const std::vector<int>& open);

private:
    void OnCreated() override;
    struct Asked {
        Trivia::QuestionPtr Question;
        Sprite Picture;
    };
    Observable<Asked> GetQuestionFor(QuestionCategory category, bool mayHavePicture) const;
    void ShowHeaderWith(const Row& gems);
    void SelectMainCategory(const Row& gems, int index);
    void ShowMood(bool right);

    Ref<QuestionView> _questionView = Field("question", &_questionView);
    Ref<Image> _wall = Field("wall", &_wall);
    Ref<Image> _ribbon = Field("ribbon", &_ribbon);
    Ref<Text> _title = Field("title", &_title);
    Ref<Image> _tray = Field("tray", &_tray);
    std::vector<Ref<Image>> _gems = Field("gems", &_gems);  // in the tray; below each: the hole that it leaves
    Ref<Image> _mainGem = Field("mainGem", &_mainGem);
    Ref<Image> _mainGemMark = Field("mainGemMark", &_mainGemMark);
    Ref<ClipPlayer> _mainGemClips = Field("mainGemClips", &_mainGemClips);
    std::vector<Ref<Image>> _facts = Field("facts", &_facts);  // the gem beside what it tells; around it, the ground
    Ref<Image> _guardian = Field("guardian", &_guardian);

    VisitPtr _visit;
    std::unique_ptr<QuestionPresenter> _presenter;
    Disposer _round;
};

}  // namespace Vandrel::Modes::TempleTrial
