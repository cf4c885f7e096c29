// Hands out questions, unseen ones first, and remembers what each player was asked.
#include "core/text.h"
#include "features/levels/levels.h"
#include "features/questions/library.h"

#include <fstream>
#include <iterator>

namespace Vandrel::Server {

namespace {

const char* const Tables = R"(
    CREATE TABLE IF NOT EXISTS asked (
        user TEXT NOT NULL, question INTEGER NOT NULL, time INTEGER NOT NULL, answered INTEGER NOT NULL,
        PRIMARY KEY (user, question)) WITHOUT ROWID;
)";

constexpr int MostAtOnce = 50;
constexpr double EasyLimit = 0.3;
constexpr double WindowWidth = 0.4;
// A question that was sent this recently waits in the client; one that never came to be answered is fresh again.
constexpr std::int64_t TicksInClient = 3600 * TicksPerSecond;

struct Window {
    double from;
    double to;
    double DistanceOf(double difficulty) const { return std::max({0.0, from - difficulty, difficulty - to}); }
};

constexpr Window EasyWindow{0, EasyLimit};

class Questions {
public:
    explicit Questions(const Registration& server)
        : _library(server.Assets() + "/questions"), _lastLevel(static_cast<double>(LevelTable(server).Last())) {}

    // Harder with every level that was won.
    Window WindowFor(Call& call, const std::string& difficulty) const {
        if (difficulty == "easiest") return EasyWindow;
        const double from = (1 - WindowWidth) * static_cast<double>(Progress::HighestWon(call)) / _lastLevel;
        return {from, from + WindowWidth};
    }

    std::vector<const Question*> Choose(Call& call, Category category, bool pictures, int count, Window window) {
        const std::int64_t first = static_cast<std::int64_t>(category) * 1000;
        std::map<std::int64_t, std::pair<std::int64_t, bool>> asked;
        for (auto& row : call.database.Rows("SELECT question, time, answered FROM asked WHERE user = ? AND question BETWEEN ? AND ?", call.user,
                                            first, first + 999)) {
            asked[row.Integer(0)] = {row.Integer(1), row.Integer(2) != 0};
        }

        struct Choice {
            int turn;     // 0: fresh, 1: answered before, 2: still in the client
            double rank;  // within the turn
            const Question* question;
        };
        std::vector<Choice> choices;
        std::mt19937 chance = call.Chance(first);
        std::uniform_real_distribution<double> shuffle(0, 0.1);
        for (const Question& question : _library.Of(category)) {
            if (question.picture != pictures) continue;
            auto before = asked.find(question.id);
            const std::int64_t time = before == asked.end() ? 0 : before->second.first;
            const int turn = before == asked.end() ? 0 : call.now - time < TicksInClient && call.now >= time ? 2 : before->second.second ? 1 : 0;
            choices.push_back({turn, turn == 0 ? window.DistanceOf(question.difficulty) + shuffle(chance) : static_cast<double>(time), &question});
        }
        const auto wanted = std::min<std::size_t>(count, choices.size());
        std::partial_sort(choices.begin(), choices.begin() + wanted, choices.end(),
                          [](const Choice& a, const Choice& b) { return std::tie(a.turn, a.rank) < std::tie(b.turn, b.rank); });

        std::vector<const Question*> chosen;
        for (std::size_t i = 0; i < wanted; ++i) {
            chosen.push_back(choices[i].question);
            call.database.Run("INSERT OR REPLACE INTO asked (user, question, time, answered) VALUES (?, ?, ?, 0)", call.user, chosen.back()->id,
                              call.now);
        }
        return chosen;
    }

    JsonValue Describe(Call& call, const Question& question) const {
        const std::string language = LowerCase(call.Query("language", "en")).substr(0, 2);
        const QuestionText& text = language == "es" ? question.spanish : question.english;
        std::vector<int> order = {0, 1, 2, 3};
        std::shuffle(order.begin(), order.end(), call.Chance(question.id));
        JsonValue answers = JsonValue::Array();
        for (int index : order) answers.Append(text.answers[index]);
        const std::string number = std::to_string(question.id);
        return JsonValue::Object({
            {"id", number},
            {"title", text.question},
            {"rightAnswer", std::find(order.begin(), order.end(), 0) - order.begin()},
            {"answers", answers},
            {"type", question.picture ? "image" : "normal"},
            {"imageUrl", question.picture ? JsonValue("http://" + call.request.host + "/pictures/" + number + ".png") : JsonValue()},
            {"difficulty", question.difficulty},
        });
    }

    bool Knows(std::int64_t id) const {
        const std::int64_t category = id / 1000;
        if (category < 1 || category > QuestionLibrary::Categories) return false;
        const auto& questions = _library.Of(static_cast<Category>(category));
        return std::any_of(questions.begin(), questions.end(), [id](const Question& question) { return question.id == id; });
    }

private:
    QuestionLibrary _library;
    double _lastLevel;
};

// A category, or a topic that is named after one ("sport_es").
Category CategoryNamed(const std::string& text) {
    static constexpr const char* names[] = {"geography", "science", "history", "sport", "art", "entertainment"};
    const std::string name = LowerCase(text.substr(0, text.find('_')));
    for (int i = 0; i < QuestionLibrary::Categories; ++i) {
        if (name == names[i]) return static_cast<Category>(i + 1);
    }
    throw BadInput("there is no such category");
}

int Quantity(Call& call) {
    const std::string text = call.Query("quantity", "1");
    const int quantity = text.size() <= 3 && text.find_first_not_of("0123456789") == text.npos && !text.empty() ? std::stoi(text) : 0;
    if (quantity < 1 || quantity > MostAtOnce) throw BadInput("\"quantity\" must be 1 to 50");
    return quantity;
}

Reply List(Call& call, Questions& questions, Category category, bool pictures) {
    JsonValue list = JsonValue::Array();
    for (const Question* question : questions.Choose(call, category, pictures, Quantity(call), questions.WindowFor(call, call.Query("difficulty")))) {
        list.Append(questions.Describe(call, *question));
    }
    return Reply::Json(JsonValue::Object({{"questions", list}}));
}

// The other question path: no category is asked for, and the client looks for the one it needs, so it gets some of each.
Reply ListOfEach(Call& call, Questions& questions) {
    static constexpr const char* names[] = {"GEOGRAPHY", "SCIENCE", "HISTORY", "SPORTS", "ARTS", "ENTERTAINMENT"};
    const bool pictures = LowerCase(call.Query("type")) == "image";
    const Window window = questions.WindowFor(call, call.Query("difficulty"));
    JsonValue list = JsonValue::Array();
    for (int i = 0; i < QuestionLibrary::Categories; ++i) {
        for (const Question* question : questions.Choose(call, static_cast<Category>(i + 1), pictures, 1, window)) {
            JsonValue described = questions.Describe(call, *question);
            described.Set("category", names[i]);
            described.Set("type", pictures ? "IMAGE" : "TEXT");
            described.Set("likability", 0);
            described.Set("votes", 0);
            list.Append(described);
        }
    }
    return Reply::Json(JsonValue::Object({{"questions", list}}));
}

Reply Answered(Call& call, const Questions& questions) {
    const JsonValue& data = call.Body().At("data");
    const JsonValue& id = data.At("questionId");
    const std::string text = id.IsString() ? id.AsString() : std::to_string(id.AsInteger());
    if (text.empty() || text.size() > 6 || text.find_first_not_of("0123456789") != text.npos || !questions.Knows(std::stol(text))) {
        throw BadInput("there is no such question");
    }
    data.Bool("correct");
    call.database.Run("INSERT OR REPLACE INTO asked (user, question, time, answered) VALUES (?, ?, ?, 1)", call.user, std::stol(text), call.now);
    return {};
}

Reply Picture(Call& call, const std::string& folder) {
    const std::string& name = call.Path("file");
    const bool fits = name.size() == 8 && name.ends_with(".png") && name.find_first_not_of("0123456789") == 4;
    std::ifstream file(fits ? folder + "/" + name : std::string(), std::ios::binary);
    if (!file) throw Refusal(404, "there is no such picture");
    return {200, "image/png", std::string{std::istreambuf_iterator<char>(file), {}}, false};
}

}  // namespace

void QuestionsFeature(Registration& server) {
    server.Tables(Tables);
    auto questions = std::make_shared<Questions>(server);

    server.Get("/backend/quendale/games/:game/users/:user/questionsV3", Access::Owner,
               [questions](Call& call) { return List(call, *questions, CategoryNamed(call.Query("category")), call.Query("type") == "image"); });
    server.Get("/backend/quendale/games/:game/users/:user/topics/questions", Access::Owner, [questions](Call& call) {
        return List(call, *questions, CategoryNamed(call.Query("topic")), call.Query("type", "image") == "image");
    });
    server.Get("/backend/users/:user/questionsV4", Access::Owner, [questions](Call& call) { return ListOfEach(call, *questions); });
    for (const char* path :
         {"/backend/quendale/games/:game/users/:user/questions/answerV3", "/backend/quendale/games/:game/users/:user/topics/answer"}) {
        server.Post(path, Access::Owner, [questions](Call& call) { return Answered(call, *questions); });
    }
    server.Get("/pictures/:file", Access::Open, [folder = server.Pictures()](Call& call) { return Picture(call, folder); });
}

}  // namespace Vandrel::Server
