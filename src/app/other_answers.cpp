/*
 * Lets a tour change what the program hears from its server. AnswerOtherwise puts Hear between the
 * program and Http, then turns the words of a command into a new Rule, the removal of rules, or
 * the forgetful switch. Hear gets a call together with the answer that is due, and HearByRules
 * hands both to the newest rule that fits, or else passes the answer on untouched. The rules and
 * the switch are shared by the whole process.
 */
#include "engine/http.h"
#include "engine/tour.h"
#include "foundation/numbers.h"
#include "start.h"

namespace {

using namespace Vandrel;

// How another server would answer what is sent to such an address; later rules come first.
struct Rule {
    std::string address;  // a part of it, perhaps with the method: "POST /missions"
    std::function<Observable<HttpAnswer>(const HttpCall& call, const Observable<HttpAnswer>& answer)> hear;
};
std::vector<Rule> rules;
bool isForgetful = false;

// Takes the message by value, so the caller's own keeps its headers; Hear compares the two.
template <class T>
T Without(T message, const char* header) {
    std::erase_if(message.headers, [header](const auto& one) { return one.first == header; });
    return message;
}

Observable<HttpAnswer> HearByRules(const HttpCall& call, const Observable<HttpAnswer>& answer) {
    const std::string asked = call.method + " " + call.url;
    // From the newest to the oldest: a second rule for the same address covers the first until "as
    // ever" removes both.
    for (auto rule = rules.rbegin(); rule != rules.rend(); ++rule) {
        // For "POST /missions" blank is 4: the method has to be POST, and "/missions" is looked
        // for. Without a blank it is npos, and npos + 1 wraps round to 0, so the whole address is
        // looked for.
        const std::size_t blank = rule->address.find(' ');
        const bool fits = blank == std::string::npos || call.method == rule->address.substr(0, blank);
        if (fits && asked.find(rule->address.substr(blank + 1)) != std::string::npos) return rule->hear(call, answer);
    }
    return answer;
}

Observable<HttpAnswer> Hear(const HttpCall& call, const Observable<HttpAnswer>& answer) {
    if (!isForgetful) return HearByRules(call, answer);
    const HttpCall nameless = Without(call, "Jxv-Request-Id");
    // The call sent anew lacks the header, so on its second way through here the sizes are equal
    // and it goes on to the rules. Without that comparison it would go round for ever.
    if (nameless.headers.size() < call.headers.size()) return Http::Send(nameless);  // which comes here again
    return HearByRules(call, answer).Select([](const HttpAnswer& one) { return Without(one, "Jxv-Repeated-Requests"); });
}

HttpAnswer Json(int status, std::string body) { return {status, {{"Content-Type", "application/json"}}, std::move(body)}; }

double Number(const std::string& word) {
    const Maybe<double> number = ParseDouble(word);
    if (!number) throw std::invalid_argument("'" + word + "' is no number");
    return *number;
}

Rule RuleOf(const std::vector<std::string>& words) {
    const std::string& how = words.at(2);
    const std::string with = words.size() > 3 ? words[3] : "", then = words.size() > 4 ? words[4] : "";
    if (how == "refuses") {
        const HttpAnswer refusal = Json(with.empty() ? 400 : int(Number(with)), then);
        return {words[1], [refusal](auto&, auto&) { return Observable<HttpAnswer>::Return(refusal); }};
    }
    if (how == "says") return {words[1], [said = Json(200, with)](auto&, auto&) { return Observable<HttpAnswer>::Return(said); }};
    if (how == "writes")
        return {words[1], [with, then](auto&, const Observable<HttpAnswer>& answer) {
                    return answer.Select([=](HttpAnswer one) {
                        one.body = ReplacedAll(one.body, with, then);
                        return one;
                    });
                }};
    if (how == "fails") return {words[1], [](auto&, const Observable<HttpAnswer>& answer) { return answer.Select([] { return Json(500, ""); }); }};
    if (how == "late")
        return {words[1], [time = TimeSpan::FromSeconds(Number(with))](const HttpCall& call, const Observable<HttpAnswer>& answer) {
                    return answer.SelectMany([time, longest = call.timeout](const HttpAnswer& one) {
                        // Counted from when ours has answered: "late 6" brings the answer 6 s
                        // later if the call's limit is 10 s, but with a limit of 5 s it fails
                        // after 5 s.
                        if (time < longest) return Timer(time).Select([one] { return one; });
                        return Timer(longest).SelectMany([] { return Observable<HttpAnswer>::Throw(TransferError("no answer in time")); });
                    });
                }};
    throw std::invalid_argument("write: server ADDRESS refuses|says|writes|fails|late ...");
}

}  // namespace

bool AnswerOtherwise(const std::vector<std::string>& words) {
    Http::PutBetween(Hear);
    // Two words mean "server forgetful"; nothing here switches it off again.
    if (words.size() == 2) isForgetful = true;
    else if (words.size() == 4 && words[2] == "as" && words[3] == "ever") std::erase_if(rules, [&](const Rule& rule) { return rule.address == words[1]; });
    else rules.push_back(RuleOf(words));
    return true;
}
