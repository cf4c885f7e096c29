#include "features/missions/content.h"

namespace Vandrel::Server {

namespace {

constexpr std::string_view Resources[] = {"coins", "lives", "bombPowerUp", "rightAnswerPowerUp", "noAds"};
constexpr std::int64_t Medals[] = {10, 15, 20, 30};  // clients know no other sizes of a mission

template <class List, class T>
bool Contains(const List& list, const T& item) {
    return std::find(std::begin(list), std::end(list), item) != std::end(list);
}

// "levels/rescue_rush_enabled" is that switch of Server/configuration/levels.json.
bool IsOn(const Registration& server, const std::string& which) {
    const auto slash = which.find('/');
    return server.ReadAsset("Server/configuration/" + which.substr(0, slash) + ".json").Bool(which.substr(slash + 1), false);
}

std::int64_t ToTens(double amount) { return std::int64_t(amount / 10 + 0.5) * 10; }

}  // namespace

MissionContent::MissionContent(const Registration& server) : _data(server.ReadAsset("Server/missions.json")), _lastLevel(LevelTable(server).Last()) {
    for (const JsonMember& task : _data.At("tasks").Members()) {
        for (const char* text : {"text", "event"}) task.value.String(text);
        for (const char* text : {"go", "title"}) task.value.String(text, "");
        for (const char* flag : {"needsNewLevels", "single"}) task.value.Bool(flag, false);
        task.value.Integer("fromLevel", 1);
        if (const JsonValue* parameters = task.value.Find("parameters"))
            for (const JsonMember& parameter : parameters->Members()) parameters->String(parameter.key);
        if (const JsonValue* words = task.value.Find("words"))
            for (const JsonValue& word : words->Items()) word.AsString();
        if (const std::string needs = task.value.String("needs", ""); !needs.empty() && !IsOn(server, needs)) _off.insert(task.key);
    }
    Growth(_lastLevel);
    for (const JsonValue& row : _data.At("slots").Items()) ReadSlot(row);
}

void MissionContent::ReadSlot(const JsonValue& row) {
    Slot slot{row.String("id"), row.String("feature", "missions"), row.Integer("next", 0), row.Bool("once", false), {}};
    for (const JsonValue& one : row.At("missions").Items()) {
        const std::string task = one.String("do");
        if (!_data.At("tasks").Has(task)) throw one.Wrong("there is no task " + task);
        Mission mission{task + "_" + std::to_string(one.Integer("times")), _data.At("tasks").At(task), one.Integer("times"), {}};
        if (mission.quantity < (mission.task.Bool("single", false) ? 1 : 2))
            throw one.Wrong("this is too few: texts with a number in them have no singular");
        for (const JsonMember& pay : one.At("pays").Members()) {
            const std::int64_t amount = pay.value.AsInteger();
            const bool isKept = pay.key.starts_with("roulette-") || pay.key.starts_with("pawn_") || pay.key.starts_with("frame_");
            const bool fits = pay.key == "medals" ? Contains(Medals, amount) : amount > 0 && (isKept || Contains(Resources, pay.key));
            if (!fits) throw pay.value.Wrong("no mission pays " + std::to_string(amount) + " " + pay.key);
            mission.pays.emplace_back(pay.key, amount);
        }
        if (mission.pays.empty() || mission.pays.size() > 3) throw one.Wrong("a mission pays one to three things");
        slot.missions.push_back(std::move(mission));
    }
    if (slot.missions.empty()) throw row.Wrong("this slot has no missions");
    if (Find(slot.id)) throw row.Wrong("there are two slots of this id");
    _slots.push_back(std::move(slot));
}

const MissionContent::Slot* MissionContent::Find(const std::string& id) const {
    const auto found = std::find_if(_slots.begin(), _slots.end(), [&](const Slot& slot) { return slot.id == id; });
    return found == _slots.end() ? nullptr : &*found;
}

std::string MissionContent::Configuration(const std::string& feature) const {
    JsonValue slots = JsonValue::Array(), missions = JsonValue::Object();
    for (const Slot& slot : _slots) {
        if (slot.feature != feature) continue;
        slots.Append(JsonValue::Object({{"slotId", slot.id}, {"tags", JsonValue::Array({slot.id})}}));
        for (const Mission& mission : slot.missions) {
            const JsonValue* words = mission.task.Find("words");
            missions.Set(mission.name,
                         JsonValue::Object({{"tidParameters", words ? *words : JsonValue::Array()}, {"goAction", mission.task.String("go", "")}}));
        }
    }
    return JsonValue::Object({{"slots", slots}, {"missions", missions}}).ToText();
}

bool MissionContent::IsOpen(const Mission& mission, std::int64_t levelsWon) const {
    if (_off.contains(TaskOf(mission.name)) || levelsWon + 1 < mission.task.Integer("fromLevel", 1)) return false;
    return levelsWon < _lastLevel || !mission.task.Bool("needsNewLevels", false);
}

bool MissionContent::IsPossible(const Slot& slot, const std::string& name, std::int64_t levelsWon) const {
    return std::none_of(slot.missions.begin(), slot.missions.end(),
                        [&](const Mission& mission) { return mission.name == name && !IsOpen(mission, levelsWon); });
}

double MissionContent::Growth(std::int64_t levelsWon) const {
    double growth = 1;
    for (const JsonValue& step : _data.At("growth").Items())
        if (levelsWon >= step.Integer("fromLevel")) growth = step.Real("times");
    return growth;
}

std::string MissionContent::TaskOf(const std::string& mission) { return mission.substr(0, mission.rfind('_')); }

// All that asks for right answers on the board is of one kind, whatever they are about.
std::string MissionContent::KindOf(const std::string& mission) const {
    const JsonValue* task = _data.At("tasks").Find(TaskOf(mission));  // an older table may have had others
    const bool asks = task && task->String("event") == "question_answered";
    const JsonValue* parameters = asks ? task->Find("parameters") : nullptr;
    return asks && !(parameters && parameters->Has("game_mode")) ? "answers" : TaskOf(mission);
}

// In the clients' order: wheels stand first.
std::set<std::string> MissionContent::KindsBeside(const Slot& slot, const Asked& others) const {
    std::vector<const Slot*> shown;
    for (const Slot& one : _slots)
        if (one.id == slot.id || (one.feature == slot.feature && others.contains(one.id))) shown.push_back(&one);
    std::stable_partition(shown.begin(), shown.end(), [](const Slot* one) { return one->id.starts_with("roulettes"); });
    const auto place = std::find_if(shown.begin(), shown.end(), [&](const Slot* one) { return one->id == slot.id; });
    std::set<std::string> kinds;
    if (place != shown.begin()) kinds.insert(KindOf(others.at(place[-1]->id)));
    if (place + 1 != shown.end()) kinds.insert(KindOf(others.at(place[1]->id)));
    return kinds;
}

JsonValue MissionContent::Draw(const Slot& slot, std::int64_t levelsWon, const std::string& butNot, const Asked& others, std::mt19937& chance) const {
    std::vector<const Mission*> open;
    for (const Mission& mission : slot.missions)
        if (mission.name != butNot && IsOpen(mission, levelsWon)) open.push_back(&mission);
    if (open.empty()) open.push_back(&slot.missions.front());
    const auto prefer = [&open](auto fits) {
        std::vector<const Mission*> fitting;
        std::copy_if(open.begin(), open.end(), std::back_inserter(fitting), [&](const Mission* one) { return fits(one->name); });
        if (!fitting.empty()) open = fitting;
    };
    prefer([&, beside = KindsBeside(slot, others)](const std::string& name) { return !beside.contains(KindOf(name)); });
    prefer([&](const std::string& name) {
        return std::none_of(others.begin(), others.end(), [&](const auto& other) { return TaskOf(other.second) == TaskOf(name); });
    });
    const Mission& drawn = *open[butNot.empty() ? 0 : std::uniform_int_distribution<std::size_t>(0, open.size() - 1)(chance)];

    const double growth = slot.isOnce || drawn.quantity == 1 ? 1 : Growth(levelsWon);
    JsonValue rewards = JsonValue::Array();
    for (const auto& [type, amount] : drawn.pays)
        rewards.Append(JsonValue::Object({{"type", type}, {"amount", type == "coins" ? ToTens(double(amount) * growth) : amount}}));
    const JsonValue* parameters = drawn.task.Find("parameters");
    return JsonValue::Object({{"id", drawn.name},
                              {"title", drawn.task.String("title", slot.id)},
                              {"description", drawn.task.String("text")},
                              {"name", drawn.name},
                              {"tags", JsonValue::Array({slot.id})},
                              {"rewards", rewards},
                              {"cooldown", slot.cooldown},
                              {"isDisposable", false},
                              {"task", JsonValue::Object({{"eventId", drawn.task.String("event")},
                                                          {"parameters", parameters ? *parameters : JsonValue::Object()},
                                                          {"quantity", std::int64_t(double(drawn.quantity) * growth)}})}});
}

}  // namespace Vandrel::Server
