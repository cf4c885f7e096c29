// Hands out questions, unseen ones first, and remembers what each player was asked.
#include "core/text.h"
#include "features/levels/levels.h"
#include "features/questions/library.h"

#include <fstream>
#include <iterator>

namespace Vandrel::Server {

namespace {

// One row for each player and question, replaced whenever the question is sent or answered.
// Sending writes answered 0, answering writes 1, and both set the time.
const char* const Tables = R"(
    CREATE TABLE IF NOT EXISTS asked (
        user TEXT NOT NULL, question INTEGER NOT NULL, time INTEGER NOT NULL, answered INTEGER NOT NULL,
        PRIMARY KEY (user, question)) WITHOUT ROWID;
)";

constexpr int MostAtOnce = 50;
constexpr double Around = 0.05;  // a level's hardness
// A question that was sent this recently waits in the client; one that never came to be answered is fresh again.
constexpr std::int64_t TicksInClient = 3600 * TicksPerSecond;

struct Window {
    double from;
    double to;
    // 0 inside the window, otherwise the gap to the nearer end: for 0.35 to 0.45, a difficulty of
    // 0.5 is about 0.05 away.
    double DistanceOf(double difficulty) const { return std::max({0.0, from - difficulty, difficulty - to}); }
};

enum class Kind { Text, Picture, Any };
// Whatever is not "image" counts as text, a missing type included.
Kind KindOf(const std::string& type) { return type == "image" ? Kind::Picture : Kind::Text; }

// What a client asks for, in its address or in a body.
struct Wish {
    std::int64_t quantity = 1;
    std::string language, difficulty;
    std::set<std::string> known;  // ids of those that it has
};

// In this order questions are handed out.
enum Turn { New, Unanswered, Answered, InClient };

// Chooses questions for a player and puts them into words. What each player was asked lives in the
// database, so one object serves all requests; Choose both reads and writes it.
class Questions {
public:
    explicit Questions(const Registration& server) : _library(server), _levels(server) {}

    const QuestionLibrary& Library() const { return _library; }

    // As hard as the table says for the level that comes next; what has to be easy is half as hard.
    Window WindowFor(Call& call, const std::string& difficulty) const {
        // Stays on the last level once all are won, as the level after it would not be found.
        const double hardness = _levels.Find(std::min(Progress::HighestWon(call) + 1, _levels.Last()))->hardness;
        // With a hardness of 0.6 the easy window is 0 to 0.35 and the usual one 0.55 to 0.65.
        if (difficulty == "easiest") return {0, hardness / 2 + Around};
        return {hardness - Around, hardness + Around};
    }

    // Gives each question of the stock a turn and a rank, takes the best of them and records them
    // as sent. Calling it again therefore gives other questions as long as there are fresh ones.
    std::vector<const Question*> Choose(Call& call, const Stock& stock, Kind kind, const Wish& wish) {
        const Window window = WindowFor(call, wish.difficulty);
        // A question's id is its stock's number times 1000 and its place: stock 3 has 3000 to
        // 3999.
        const std::int64_t first = stock.number * 1000;
        // By question id: when it was last sent or answered, and whether it was answered.
        std::map<std::int64_t, std::pair<std::int64_t, bool>> asked;
        for (auto& row : call.database.Rows("SELECT question, time, answered FROM asked WHERE user = ? AND question BETWEEN ? AND ?", call.user,
                                            first, first + 999)) {
            asked[row.Integer(0)] = {row.Integer(1), row.Integer(2) != 0};
        }

        struct Choice {
            Turn turn;
            double rank;  // within the turn
            const Question* question;
        };
        std::vector<Choice> choices;
        bool textsLeft = false;
        std::mt19937 chance = call.Chance(first);
        // Added to the distance, so that players do not get the best fit in a fixed order. A
        // question 0.05 outside the window may come before one inside, one that is 0.1 or more
        // outside may not.
        std::uniform_real_distribution<double> shuffle(0, 0.1);
        for (const Question& question : _library.Of(stock)) {
            const auto before = asked.find(question.id);
            const std::int64_t time = before == asked.end() ? 0 : before->second.first;
            // The hour is tested before the answer, so a question just answered also waits at the
            // end of the line. A time later than now, as after a clock was put back, does not
            // count as recent.
            const Turn turn = before == asked.end()                                 ? New
                              : call.now - time < TicksInClient && call.now >= time ? InClient
                              : before->second.second                               ? Answered
                                                                                    : Unanswered;
            // Relies on the order of Turn: New and Unanswered are both fresh.
            const bool isNew = turn <= Unanswered;
            // Stands before the filters on purpose: when pictures are asked for, the next line
            // skips the texts, and they would never be counted.
            textsLeft |= isNew && !question.picture;
            if (kind != Kind::Any && question.picture != (kind == Kind::Picture)) continue;
            if (wish.known.contains(std::to_string(question.id))) continue;
            // Fresh questions rank by how well they fit, the others by time, so that the oldest
            // comes first. The two scales are never compared, since the turn decides before the
            // rank.
            choices.push_back({turn, isNew ? window.DistanceOf(question.difficulty) + shuffle(chance) : static_cast<double>(time), &question});
        }
        // Pictures are few: once all were seen, the texts have their turn before any comes again.
        if (kind == Kind::Picture && textsLeft) std::erase_if(choices, [](const Choice& choice) { return choice.turn > Unanswered; });

        // May be 0, which gives an empty list. A negative quantity would turn into a huge one
        // here; Checked keeps it from coming this far.
        const auto wanted = std::min<std::size_t>(wish.quantity, choices.size());
        std::partial_sort(choices.begin(), choices.begin() + wanted, choices.end(),
                          [](const Choice& a, const Choice& b) { return std::tie(a.turn, a.rank) < std::tie(b.turn, b.rank); });

        std::vector<const Question*> chosen;
        for (std::size_t i = 0; i < wanted; ++i) {
            chosen.push_back(choices[i].question);
            // Clears an earlier answer too: a question sent again and left unanswered is fresh
            // once its hour is over.
            call.database.Run("INSERT OR REPLACE INTO asked (user, question, time, answered) VALUES (?, ?, ?, 0)", call.user, chosen.back()->id,
                              call.now);
        }
        return chosen;
    }

    JsonValue Describe(Call& call, const Question& question, const std::string& language) const {
        // Two small letters name the language, so "EN-us" is read as "en".
        const JsonValue text = question.In(LowerCase(language).substr(0, 2));
        // The right answer is the first in the library, so its new place is where 0 ends up: the
        // order 2, 0, 3, 1 makes rightAnswer 1.
        std::vector<int> order = {0, 1, 2, 3};
        std::shuffle(order.begin(), order.end(), call.Chance(question.id));
        JsonValue answers = JsonValue::Array();
        for (int index : order) answers.Append(text.At("a").At(index));
        return JsonValue::Object({
            {"id", std::to_string(question.id)},
            {"title", text.At("q")},
            {"rightAnswer", std::find(order.begin(), order.end(), 0) - order.begin()},
            {"answers", answers},
            {"type", question.picture ? "image" : "normal"},
            {"imageUrl", question.picture ? JsonValue("http://" + call.request.host + "/pictures/" + question.name + ".png") : JsonValue()},
            {"difficulty", question.difficulty},
        });
    }

    bool Has(const Stock& stock, std::int64_t id) {
        // Whole division gives the stock: 3042 / 1000 is 3. Ids of other stocks are turned away
        // without a search.
        if (id / 1000 != stock.number) return false;
        const auto& questions = _library.Of(stock);
        return std::any_of(questions.begin(), questions.end(), [id](const Question& question) { return question.id == id; });
    }

private:
    QuestionLibrary _library;
    LevelTable _levels;
};

// The result points into the vector that was passed, which has to outlive it.
const Stock& Named(const std::vector<Stock>& stocks, const std::string& name, const char* what) {
    const auto found = std::find_if(stocks.begin(), stocks.end(), [&](const Stock& stock) { return stock.name == name; });
    if (found == stocks.end()) throw BadInput(std::string("there is no such ") + what);
    return *found;
}

const Stock& CategoryNamed(const QuestionLibrary& library, const std::string& text) {
    return Named(library.Categories(), LowerCase(text), "category");
}

// "pop_music_en": a topic, then its language, which the request says again.
const Stock& TopicNamed(const QuestionLibrary& library, const std::string& id) {
    // In "pop_music_en" the character at 12 - 3 = 9 is the underscore, so the first 9,
    // "pop_music", are the name. The size test keeps the index in range. Case counts here, unlike
    // for categories.
    const bool fits = id.size() > 3 && id[id.size() - 3] == '_';
    return Named(library.Topics(), fits ? id.substr(0, id.size() - 3) : "", "topic");
}

// Wishes from the address and from a body both pass through here, which Choose relies on.
Wish Checked(Wish wish) {
    if (wish.quantity < 1 || wish.quantity > MostAtOnce) throw BadInput("\"quantity\" must be 1 to 50");
    return wish;
}

Wish FromAddress(Call& call) {
    const std::string text = call.Query("quantity", "1");
    // At most three digits, so stoi cannot overflow. Anything else, such as "12a", becomes 0 and
    // is refused by Checked.
    const bool isNumber = text.size() <= 3 && text.find_first_not_of("0123456789") == text.npos && !text.empty();
    return Checked({isNumber ? std::stoi(text) : 0, call.Query("language", "en"), call.Query("difficulty"), {}});
}

// Takes no difficulty from the body, so the usual window applies. Known ids come in this way only;
// they are compared as text.
Wish FromBody(const JsonValue& data) {
    Wish wish{data.Integer("quantity"), data.String("language"), "", {}};
    if (data.Has("ignoreQuestionsByIds"))
        for (const JsonValue& id : data.At("ignoreQuestionsByIds").Items()) wish.known.insert(id.AsString());
    return Checked(wish);
}

Reply List(Call& call, Questions& questions, const Stock& stock, Kind kind, const Wish& wish) {
    JsonValue list = JsonValue::Array();
    for (const Question* question : questions.Choose(call, stock, kind, wish)) list.Append(questions.Describe(call, *question, wish.language));
    return Reply::Json(JsonValue::Object({{"questions", list}}));
}

// The other question path: no category is asked for, and the client looks for the one it needs, so it gets some of each.
Reply ListOfEach(Call& call, Questions& questions) {
    // Found by the category's number less 1, so the library's categories must be numbered 1 to 6
    // in this order.
    static constexpr const char* names[] = {"GEOGRAPHY", "SCIENCE", "HISTORY", "SPORTS", "ARTS", "ENTERTAINMENT"};
    const bool pictures = LowerCase(call.Query("type")) == "image";
    // One question for each category; a category without any of the wanted kind is left out of the
    // list.
    const Wish wish{1, call.Query("language", "en"), call.Query("difficulty"), {}};
    JsonValue list = JsonValue::Array();
    for (const Stock& category : questions.Library().Categories()) {
        for (const Question* question : questions.Choose(call, category, pictures ? Kind::Picture : Kind::Text, wish)) {
            JsonValue described = questions.Describe(call, *question, wish.language);
            described.Set("category", names[category.number - 1]);
            // This path says IMAGE and TEXT where Describe says image and normal.
            described.Set("type", pictures ? "IMAGE" : "TEXT");
            described.Set("likability", 0);
            described.Set("votes", 0);
            list.Append(described);
        }
    }
    return Reply::Json(JsonValue::Object({{"questions", list}}));
}

// The client has a name and a picture for each topic, so that they follow its language.
Reply Topics(Call& call, const QuestionLibrary& library) {
    const std::string language = call.Query("language", "en");
    // TopicNamed cuts off an underscore and two letters, so an id made with a longer language
    // could not be taken apart again.
    if (language.size() != 2) throw BadInput("\"language\" must have two letters");
    JsonValue list = JsonValue::Array();
    for (const Stock& topic : library.Topics()) {
        list.Append(JsonValue::Object({{"id", topic.name + "_" + language}, {"familyId", topic.family}, {"name", ""}, {"language", language}}));
    }
    return Reply::Json(JsonValue::Object({{"topics", list}}));
}

// The stocks say which questions may be answered: every category, or the one topic named in the
// request.
Reply RecordAnswer(Call& call, Questions& questions, const std::vector<Stock>& stocks) {
    const JsonValue& data = call.Body().At("data");
    const JsonValue& id = data.At("questionId");
    const std::string text = id.IsString() ? id.AsString() : std::to_string(id.AsInteger());
    // Six digits at most, so stol cannot overflow. Malformed and negative ids become 0 and are
    // meant to fail the search below.
    const std::int64_t number = text.empty() || text.size() > 6 || text.find_first_not_of("0123456789") != text.npos ? 0 : std::stol(text);
    if (std::none_of(stocks.begin(), stocks.end(), [&](const Stock& stock) { return questions.Has(stock, number); })) {
        throw BadInput("there is no such question");
    }
    // Read but not kept: the table knows that a question was answered, not how.
    data.Bool("correct");
    // Sets the time anew, so the question waits another hour before it counts as answered. This
    // also adds a row for a question that was never handed out.
    call.database.Run("INSERT OR REPLACE INTO asked (user, question, time, answered) VALUES (?, ?, ?, 1)", call.user, number, call.now);
    return {};
}

Reply Picture(Call& call, const std::string& folder) {
    const std::string& name = call.Path("file");
    // The first character outside the list must be the dot of ".png". "a.b.png" fails at its first
    // dot, "../a.png" at its very first character. Such names get the same 404 as a picture that
    // is not there.
    const bool fits = name.ends_with(".png") && name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_-") == name.size() - 4;
    std::ifstream file(fits ? folder + "/" + name : std::string(), std::ios::binary);
    if (!file) throw Refusal(404, "there is no such picture");
    return {200, "image/png", std::string{std::istreambuf_iterator<char>(file), {}}, false};
}

}  // namespace

void QuestionsFeature(Registration& server) {
    server.Tables(Tables);
    // The check reads a library of its own. It holds the server by reference, so the server must
    // still exist when it runs.
    server.OnCheck([&server](const auto& wrong) { QuestionLibrary(server).Check(wrong); });
    // One object for all the handlers below; each holds a share of it, so it lives as long as they
    // do.
    auto questions = std::make_shared<Questions>(server);

    // Levels and the temple ask on addresses of their own; the last one is for older clients.
    const std::string player = "/backend/quendale/games/:game/users/:user";
    for (const char* ask : {"/questionsV3", "/questionsQX"})
        server.Get((player + ask).c_str(), Access::Owner, [questions](Call& call) {
            return List(call, *questions, CategoryNamed(questions->Library(), call.Query("category")), KindOf(call.Query("type")), FromAddress(call));
        });
    // The same as above, but with everything asked for in the body's data, where ids to leave out
    // can be given too.
    server.Post((player + "/questionsV2").c_str(), Access::Owner, [questions](Call& call) {
        const JsonValue& data = call.Body().At("data");
        return List(call, *questions, CategoryNamed(questions->Library(), data.String("category")), KindOf(data.String("type")), FromBody(data));
    });
    for (const char* answer : {"/questions/answerV3", "/questions/answerQX", "/questions/answer"})
        server.Post((player + answer).c_str(), Access::Owner,
                    [questions](Call& call) { return RecordAnswer(call, *questions, questions->Library().Categories()); });
    server.Get("/backend/users/:user/questionsV4", Access::Owner, [questions](Call& call) { return ListOfEach(call, *questions); });

    server.Get("/backend/quendale/topics/v2", Access::Player, [questions](Call& call) { return Topics(call, questions->Library()); });
    // Clients always ask for pictures here, and mean both kinds.
    server.Get("/backend/quendale/games/:game/users/:user/topics/questions", Access::Owner, [questions](Call& call) {
        // The topic's id carries a language, but the texts follow the one in the address.
        return List(call, *questions, TopicNamed(questions->Library(), call.Query("topic")), Kind::Any, FromAddress(call));
    });
    server.Post("/backend/quendale/games/:game/users/:user/topics/answer", Access::Owner, [questions](Call& call) {
        // Allows just the questions of the named topic. The vector is a temporary, which lasts
        // until RecordAnswer has returned.
        return RecordAnswer(call, *questions, std::vector<Stock>{TopicNamed(questions->Library(), call.Body().At("data").String("topicId"))});
    });
    // The folder is copied into the handler, so nothing of the server is needed later.
    server.Get("/pictures/:file", Access::Open, [folder = server.Pictures()](Call& call) { return Picture(call, folder); });
}

}  // namespace Vandrel::Server
