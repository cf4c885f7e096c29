#include "features/pick_a_prize/prizes.h"

namespace Vandrel::Server {

namespace {

std::vector<PrizeTable::Prize> PrizesIn(const JsonValue& list) {
    std::vector<PrizeTable::Prize> prizes;
    for (const JsonValue& prize : list.Items()) {
        if (prize.Size() != 1 || prize.Members()[0].value.AsInteger() < 1) throw JsonError("each prize is one thing, with its amount");
        prizes.push_back({ResourceNamed(prize.Members()[0].key), prize.Members()[0].value.AsInteger()});
    }
    return prizes;
}

}  // namespace

PrizeTable::PrizeTable(const JsonValue& data)
    : _version(data.String("version")), _secondsToFree(data.Integer("secondsToFree")), _attempt(data.Integer("attempt")),
      _winsOfHundred(data.Integer("winsOfHundred")) {
    for (const JsonValue& row : data.At("stages").Items()) {
        try {
            Stage stage{row.String("type"), row.Integer("chance"), row.Bool("featured", false), PrizesIn(row.At("prizes")),
                        PrizesIn(row.At("others"))};
            if (stage.type != "NORMAL" && stage.type != "JACKPOT" && stage.type != "SUPERJACKPOT") throw JsonError("the type has an unknown name");
            if (stage.prizes.empty() || stage.others.size() < 3) throw JsonError("a stage needs a prize, and three others to show two of");
            _stages.push_back(std::move(stage));
        } catch (const std::exception& error) {
            throw std::runtime_error("Server/prizes.json: stage " + std::to_string(_stages.size() + 1) + ": " + error.what());
        }
    }
    if (_stages.empty()) throw std::runtime_error("Server/prizes.json has no stages");
}

PrizeTable::Drawn PrizeTable::Draw(int number, std::mt19937& chance) const {
    const Stage& stage = At(number);
    const auto below = [&chance](std::size_t count) { return std::uniform_int_distribution<std::size_t>(0, count - 1)(chance); };
    Drawn drawn{std::int64_t(below(100)) < _winsOfHundred, stage.prizes[below(stage.prizes.size())], {}};
    std::vector<Prize> others = stage.others;
    std::erase(others, drawn.prize);
    while (drawn.others.size() < 2) {
        const auto one = others.begin() + std::ptrdiff_t(below(others.size()));
        drawn.others.push_back(*one);
        others.erase(one);
    }
    return drawn;
}

}  // namespace Vandrel::Server
