/*
 * Adds tour commands that judge what a player would see and what analytics were told, and watches
 * for clicks without a sound. The commands look at the scene or the analytics file when a step
 * asks; the watcher collects clicks and goes through them at every update. The analytics file is
 * read piece by piece, with a position shared by the watcher's start and the later questions.
 */
#include <fstream>
#include <regex>

#include "commands.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/log.h"
#include "engine/program.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "engine/sound.h"
#include "engine/toggle.h"
#include "engine/tour.h"
#include "foundation/numbers.h"
#include "start.h"
#include "streams/scheduler.h"
#include "trivia/option_view.h"

using namespace Vandrel;

namespace {

const std::string Languages = "Translator/Languages/";

// All texts of a language, each as what it may look like on screen.
std::vector<std::regex> TextsOf(const std::string& language) {
    // Placeholders are looked for after escaping, hence the backslashes around the braces: "Hi
    // {name}, @%1 left" first becomes "Hi \{name\}, @%1 left", then each placeholder becomes a
    // pattern for any text.
    static const std::regex special(R"([.*+?^$()|\[\]{}\\])"), placeholder(R"(@%\d+|\\\{[^ ]+?\\\})");
    std::vector<std::regex> texts;
    for (const std::string& file : Resources::Below(Languages + language)) {
        for (const std::string& line : Split(Resources::Text(file).ValueOr(""), '\n')) {
            // Keeps what follows the first comma. A line without one gives an empty text, and so
            // does an empty line, where size() - 1 wraps round and adding 1 brings it back to 0.
            std::string text = line.substr(std::min(line.find(','), line.size() - 1) + 1);
            if (text.starts_with('"') && text.ends_with('"')) text = text.substr(1, text.size() - 2);
            text = std::regex_replace(ReplacedAll(text, "\\n", "\n"), special, R"(\$&)");
            const std::string fixed = std::regex_replace(text, placeholder, "");
            // A text with hardly any letters of its own, such as "@%1/@%2", would match almost
            // everything shown. Bytes above 127 count as letters, for scripts other than Latin.
            if (std::count_if(fixed.begin(), fixed.end(), [](unsigned char c) { return std::isalpha(c) || c > 127; }) > 2)
                texts.emplace_back(std::regex_replace(text, placeholder, "[\\s\\S]*"));
        }
    }
    if (texts.empty()) throw std::invalid_argument("there are no texts in " + language);
    return texts;
}

// A film called “Cars” is the same in both.
bool IsAnswer(Ref<SceneObject> object) {
    while (object && !object->Get<Trivia::QuestionOptionView>()) object = object->Parent();
    return bool(object);
}

// Whether nothing that is shown stayed English, covered or not.
bool Speaks(const std::vector<std::string>& words) {
    const std::vector<std::regex> english = TextsOf("en"), own = TextsOf(words.at(1));
    std::string left;
    for (const Ref<Text>& text : FindAllInScene<Text>()) {
        const auto is = [shown = text->Value()](const std::regex& one) { return std::regex_match(shown, one); };
        if (!IsAnswer(text->Object()) && std::any_of(english.begin(), english.end(), is) && std::none_of(own.begin(), own.end(), is))
            left += "\n  " + text->Object()->Name() + ": " + text->Value();
    }
    if (!left.empty()) throw std::runtime_error("still in English:" + left);
    return true;
}

// What analytics services were told since the program began, a line each.
std::string TakeTold() {
    // Each call starts where the last one stopped, so every piece is given out once.
    static std::streamoff from = 0;
    std::ifstream file(Program::Started().data + "/analytics.jsonl");
    file.seekg(from);
    const std::string told(std::istreambuf_iterator<char>(file), {});
    from += std::streamoff(told.size());
    return told;
}

// Whether one of those lines holds all these words.
bool Told(const std::vector<std::string>& words) {
    // Kept over all calls, since a line is read only once but later questions may ask for it
    // again.
    static std::vector<std::string> lines;
    for (const std::string& line : Split(TakeTold(), '\n')) lines.push_back(line);
    return std::any_of(lines.begin(), lines.end(), [&](const std::string& line) {
        return std::all_of(words.begin() + 1, words.end(), [&](const std::string& word) { return line.find(word) != std::string::npos; });
    });
}

struct Click {
    std::string control;
    TimeSpan at;
};

bool IsHeard(const Click& click) {
    const double passed = (Clock::Now() - click.at).TotalSeconds();
    // A sound that began with the click can't be much further on than the time since then. After
    // 0.2 s the limit is 0.31 s, so music at 40 s doesn't count.
    for (const Ref<SoundSource>& source : FindAllInScene<SoundSource>())
        if (source->Playing() && source->Position() <= passed * 1.5 + 0.01) return true;
    return false;
}

}  // namespace

void AddWitnessCommands() {
    Tour::AddCommand("speaks", Speaks);
    Tour::AddCommand("told", Told);
    Tour::AddCommand("untold", [](const std::vector<std::string>& words) { return !Told(words); });
}

void WatchTheTour() {
    TakeTold();  // by an earlier run on the same data
    static std::vector<Click> clicks;
    const auto remember = [](const auto& control) {
        // The name is put together now, because the control may be gone when a missing sound is
        // logged.
        const Ref<SceneObject> object = control->Object(), parent = object->Parent();
        clicks.push_back({(parent ? parent->Name() + "/" : "") + object->Name(), Clock::Now()});
    };
    Button::AnyClicked().Subscribe(ForTheProcess, remember);
    Toggle::AnyClicked().Subscribe(ForTheProcess, remember);
    EveryUpdate().Subscribe(ForTheProcess, [] {
        // Heard clicks go first, so that one whose sound is found in the same update in which it
        // grows too old isn't logged.
        std::erase_if(clicks, IsHeard);
        std::erase_if(clicks, [](const Click& click) {
            const bool late = (Clock::Now() - click.at).TotalSeconds() > 0.5;
            if (late) LogMissing("sound of a click on", click.control);
            return late;
        });
    });
}
