#pragma once

#include "streams/maybe.h"

namespace Vandrel::Trivia {

enum class QuestionCategory { None = 0, Geography = 1, Science = 2, History = 3, Sport = 4, Art = 5, Entertainment = 6 };
enum class QuestionDifficulty { XLevel = 0, Easiest = 1, Range = 2 };
enum class TriviaType { Normal = 0, Image = 1 };

const char* NameOf(QuestionCategory category);
const char* NameOf(QuestionDifficulty difficulty);
QuestionCategory ToQuestionCategory(const std::string& text);  // as questions spell it: "ARTS", "SPORTS"
Maybe<std::string> Serialize(QuestionDifficulty difficulty);
QuestionDifficulty ToQuestionDifficulty(const std::string& text);
TriviaType ToTriviaType(const std::string& text);
std::string ToApiString(TriviaType type);

struct TriviaClue {
    std::string Text;
};

struct TriviaMetaData {
    std::string Language;
    std::vector<std::string> ExtraAnswers;  // the wrong ones
    float Difficulty = 0;
    QuestionCategory Category = QuestionCategory::None;  // where none was asked for
};

class IQuestion {
public:
    virtual ~IQuestion() = default;
    virtual std::string Id() const = 0;
    virtual std::string Definition() const = 0;
    virtual std::string Solution() const = 0;
    virtual float Difficulty() const = 0;
    virtual Maybe<std::string> ImageUrl() const = 0;
    virtual bool HasImage() const = 0;
    virtual bool IsInvalid() const = 0;
    virtual bool CheckAnswer(const std::string& text) const = 0;  // case and accents don't matter
    virtual std::vector<std::string> Shuffle() const = 0;
};

// Never changed after it is built, and shared. Equal by id.
class Question final : public IQuestion {
public:
    Question(Maybe<std::string> id, Maybe<std::string> solution, Maybe<TriviaClue> clue, Maybe<TriviaMetaData> metaData, Maybe<std::string> type,
             Maybe<std::string> imageUrl);
    static std::shared_ptr<const Question> Invalid();

    std::string Id() const override { return _id.ValueOr(""); }
    std::string Definition() const override;
    std::string Solution() const override { return _solution.ValueOr(""); }
    float Difficulty() const override;
    Maybe<std::string> ImageUrl() const override { return _imageUrl; }
    bool HasImage() const override;
    bool IsInvalid() const override;
    bool CheckAnswer(const std::string& text) const override;
    std::vector<std::string> Shuffle() const override;

    TriviaClue Clue() const { return _clue.ValueOr({}); }
    const Maybe<TriviaMetaData>& MetaData() const { return _metaData; }
    bool IsPictureQuestion() const;  // by its type, whether or not it has an address
    bool operator==(const Question& other) const { return _id == other._id; }

private:
    Maybe<std::string> _id, _solution;
    Maybe<TriviaClue> _clue;
    Maybe<TriviaMetaData> _metaData;
    Maybe<std::string> _type, _imageUrl;
};
using QuestionPtr = std::shared_ptr<const Question>;
using IQuestionPtr = std::shared_ptr<const IQuestion>;

// How hard questions may be, and how much each answer moves that: for the server, which knows what was answered before.
struct QlvDifficultyConfig {
    QuestionDifficulty Difficulty = QuestionDifficulty::XLevel;
    float CorrectAnswerFactor = 1, IncorrectAnswerFactor = 1, MinDifficultyRange = 1, MaxDifficultyRange = 1;
    bool operator==(const QlvDifficultyConfig&) const = default;
};

// Which question to fetch: of a category, or of a topic. The difficulty takes no part in equality.
struct QuestionQuery {
    QuestionCategory Category = QuestionCategory::None;
    QuestionDifficulty Difficulty = QuestionDifficulty::XLevel;
    bool IsTopic = false;
    std::string Topic;
    Maybe<QlvDifficultyConfig> Window;  // from the supply that has such windows

    QuestionQuery() = default;
    QuestionQuery(QuestionCategory category, QuestionDifficulty difficulty) : Category(category), Difficulty(difficulty) {}
    explicit QuestionQuery(std::string topic) : IsTopic(true), Topic(std::move(topic)) {}
    QuestionQuery CloneWithDifficulty(QuestionDifficulty difficulty) const;
    std::string ToString() const;
    bool operator==(const QuestionQuery& o) const { return Category == o.Category && IsTopic == o.IsTopic && Topic == o.Topic; }
};

}  // namespace Vandrel::Trivia
