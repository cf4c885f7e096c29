/*
 * Turns the asset into stages, prices and worths, and draws the gifts of a stage from them. The
 * constructor refuses data that a draw could not serve, so Draw picks without checking for empty
 * lists or too few others. It keeps nothing of what it drew: the result belongs to the caller.
 */
#include "features/pick_a_prize/prizes.h"

namespace Vandrel::Server {

namespace {

constexpr std::size_t Others = 2;  // lie beside the prize

std::vector<PrizeTable::Prize> PrizesIn(const JsonValue& list) {
    std::vector<PrizeTable::Prize> prizes;
    for (const JsonValue& prize : list.Items()) {
        const std::vector<Change> things = ThingsIn(prize);
        if (things.size() != 1) throw prize.Wrong("each prize is one thing, with its amount");
        prizes.push_back({things[0].resource, things[0].amount});
    }
    return prizes;
}

}  // namespace

PrizeTable::PrizeTable(const JsonValue& data)
    : _version(data.String("version")), _secondsToFree(data.Integer("secondsToFree")), _attempt(data.Integer("attempt")),
      _winsOfHundred(data.Integer("winsOfHundred")) {
    // Read before the stages, whose prizes are looked up in it below.
    for (const JsonMember& one : data.At("worth").Members()) _worth[ResourceNamed(one.key)] = one.value.AsInteger();
    for (const JsonValue& row : data.At("stages").Items()) {
        Stage stage{row.String("type"), row.Integer("chance"), row.Bool("featured", false), PrizesIn(row.At("prizes")), PrizesIn(row.At("others"))};
        if (stage.type != "NORMAL" && stage.type != "JACKPOT" && stage.type != "SUPERJACKPOT") throw row.Wrong("the type has an unknown name");
        if (stage.prizes.empty() || stage.chance < 0) throw row.Wrong("a stage needs a prize, and no price is below 0");
        for (const Prize& prize : stage.prizes) {
            if (!_worth.contains(prize.resource)) throw data.At("worth").Wrong("it lacks something that can be won");
            // Draw takes the prize out of the others, so its equals do not count: three others
            // with one equal leave 3 - 1 = 2 and pass, two with one equal leave 1 and fail.
            if (stage.others.size() - std::size_t(std::count(stage.others.begin(), stage.others.end(), prize)) < Others)
                throw row.At("others").Wrong("beside each prize two others must be left to show");
        }
        _stages.push_back(std::move(stage));
    }
    if (_stages.empty()) throw data.Wrong("there are no stages");
    if (_attempt < 0) throw data.Wrong("no price is below 0");
}

std::int64_t PrizeTable::Worth(const Prize& prize) const {
    const auto known = _worth.find(prize.resource);  // a game may be older than the file
    return known == _worth.end() ? 0 : known->second * prize.amount;
}

PrizeTable::Drawn PrizeTable::Draw(int number, std::mt19937& chance) const {
    const Stage& stage = At(number);
    // Both bounds are included, hence count - 1. A count of 0 would wrap around; the constructor's
    // checks rule that out.
    const auto below = [&chance](std::size_t count) { return std::uniform_int_distribution<std::size_t>(0, count - 1)(chance); };
    // The roll is 0 to 99, so with 70 wins of a hundred 0 to 69 win. Braces are evaluated from
    // left to right: the win is rolled before the prize.
    Drawn drawn{std::int64_t(below(100)) < _winsOfHundred, stage.prizes[below(stage.prizes.size())], {}};
    std::vector<Prize> others = stage.others;
    std::erase(others, drawn.prize);
    while (drawn.others.size() < Others) {
        const auto one = others.begin() + std::ptrdiff_t(below(others.size()));
        drawn.others.push_back(*one);
        // An entry is taken out once shown, so it cannot be picked twice.
        others.erase(one);
    }
    return drawn;
}

}  // namespace Vandrel::Server
