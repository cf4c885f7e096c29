/*
 * Turns the words that senders use into categories, difficulties and types and back, and holds the
 * rules for a question that can be asked. Unknown words never fail but fall back to a default. A
 * question may lack any of its parts, so the methods here check for them before use. IsInvalid
 * tells whether enough is there to ask it; Shuffle and CheckAnswer then serve the asking itself.
 */
#include "trivia/question.h"
#include "trivia/question_options.h"

#include "engine/application.h"
#include "foundation/collections.h"
#include "foundation/text.h"

namespace Vandrel::Trivia {

const char* NameOf(QuestionCategory category) {
    switch (category) {
        case QuestionCategory::Geography: return "Geography";
        case QuestionCategory::Science: return "Science";
        case QuestionCategory::History: return "History";
        case QuestionCategory::Sport: return "Sport";
        case QuestionCategory::Art: return "Art";
        case QuestionCategory::Entertainment: return "Entertainment";
        case QuestionCategory::None: break;
    }
    // Reached for None, and for a number cast to the enum that names no category.
    return "0";
}

const char* NameOf(QuestionDifficulty difficulty) {
    switch (difficulty) {
        case QuestionDifficulty::Easiest: return "Easiest";
        case QuestionDifficulty::Range: return "Range";
        case QuestionDifficulty::XLevel: break;
    }
    return "XLevel";
}

QuestionCategory ToQuestionCategory(const std::string& text) {
    // Both "ARTS" and "Art": senders differ.
    for (int i = 2; i <= 6; ++i) {
        const std::string name = NameOf(QuestionCategory(i));
        if (SameIgnoringCase(text, name) || SameIgnoringCase(text, name + "s")) return QuestionCategory(i);
    }
    // Text that matches nothing becomes Geography, never None, so callers cannot tell an unknown
    // category from a real one.
    return QuestionCategory::Geography;
}

// XLevel has no word of its own and gives Nothing; the other two read back unchanged through
// ToQuestionDifficulty.
Maybe<std::string> Serialize(QuestionDifficulty difficulty) {
    if (difficulty == QuestionDifficulty::Easiest) return std::string("easiest");
    if (difficulty == QuestionDifficulty::Range) return std::string("range");
    return Nothing;
}

QuestionDifficulty ToQuestionDifficulty(const std::string& text) {
    if (SameIgnoringCase(text, "easiest")) return QuestionDifficulty::Easiest;
    return SameIgnoringCase(text, "range") ? QuestionDifficulty::Range : QuestionDifficulty::XLevel;
}

TriviaType ToTriviaType(const std::string& text) { return SameIgnoringCase(text, "image") ? TriviaType::Image : TriviaType::Normal; }
// "TEXT" is not a word that ToTriviaType looks for, but it reads back as Normal because everything
// except "image" does.
std::string ToApiString(TriviaType type) { return type == TriviaType::Image ? "IMAGE" : "TEXT"; }

Question::Question(Maybe<std::string> id, Maybe<std::string> solution, Maybe<TriviaClue> clue, Maybe<TriviaMetaData> metaData,
                   Maybe<std::string> type, Maybe<std::string> imageUrl)
    : _id(std::move(id)), _solution(std::move(solution)), _clue(std::move(clue)), _metaData(std::move(metaData)), _type(std::move(type)),
      _imageUrl(std::move(imageUrl)) {}

// Having no id, it fails the first test of IsInvalid.
QuestionPtr Question::Invalid() { return std::make_shared<const Question>(Nothing, Nothing, Nothing, Nothing, Nothing, Nothing); }

std::string Question::Definition() const { return Clue().Text; }
float Question::Difficulty() const { return _metaData ? _metaData->Difficulty : 0; }
bool Question::IsPictureQuestion() const { return _type && SameIgnoringCase(*_type, "image"); }
// The type alone is not enough: a picture question may come without an address for its picture.
bool Question::HasImage() const { return IsPictureQuestion() && _imageUrl && !_imageUrl->empty(); }

bool Question::IsInvalid() const { return !_id || OptionsAreInvalid(*this); }

// One without a wrong answer is nothing to ask.
bool OptionsAreInvalid(const Question& question) {
    const Maybe<TriviaMetaData>& about = question.MetaData();
    if (!about || about->ExtraAnswers.empty()) return true;
    // A solution that is also listed as a wrong answer would appear twice among the options, once
    // right and once wrong.
    return std::find(about->ExtraAnswers.begin(), about->ExtraAnswers.end(), question.Solution()) != about->ExtraAnswers.end();
}

// Without a solution no text is right, not even an empty one.
bool Question::CheckAnswer(const std::string& text) const { return _solution && EqualsIgnoringDiacritics(text, *_solution); }

std::vector<std::string> Question::Shuffle() const {
    // Works on a copy, so the question stays unchanged and each call mixes anew. Three wrong
    // answers and the solution give four options; without meta data only the solution is left.
    std::vector<std::string> options = _metaData ? _metaData->ExtraAnswers : std::vector<std::string>();
    options.push_back(Solution());
    // The qualifier is needed, as the member of the same name hides the free function.
    Vandrel::Shuffle(options);
    return options;
}

QuestionQuery QuestionQuery::CloneWithDifficulty(QuestionDifficulty difficulty) const {
    // The query itself stays as it was, so one can serve as the pattern for several difficulties.
    QuestionQuery clone = *this;
    clone.Difficulty = difficulty;
    return clone;
}

std::string QuestionQuery::ToString() const {
    return std::string("[Category: ") + NameOf(Category) + ", Difficulty: " + NameOf(Difficulty) + ", IsTopic: " + (IsTopic ? "True" : "False") +
           ", Topic: " + Topic + "]";
}

}  // namespace Vandrel::Trivia
