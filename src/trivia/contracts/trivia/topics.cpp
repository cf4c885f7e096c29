#include "trivia/topics.h"

#include "foundation/collections.h"

namespace Vandrel::Trivia {

void ReadField(QuestionCategory& to, const std::string& word, const FieldSource&) {
    to = ToQuestionCategory(word);
    if (!SameIgnoringCase(word, NameOf(to))) throw std::runtime_error("\"" + word + "\" is no category");
}

void TopicsConfiguration::OnLoaded() {
    for (const std::size_t count : {_tids.size(), _icons.size(), _categories.size()})
        if (count != _ids.size()) throw std::runtime_error("ids, tids, icons and categories differ in number");
}

TopicConfiguration TopicsConfiguration::GetTopicOrDefault(const std::string& id) const {
    constexpr std::size_t Language = 3;  // "_en"
    const auto found = id.size() < Language ? _ids.end() : std::find(_ids.begin(), _ids.end(), id.substr(0, id.size() - Language));
    if (found == _ids.end()) return {"", _defaultTid, _defaultIcon};
    const auto at = std::size_t(found - _ids.begin());
    return {id, _tids[at].empty() ? _defaultTid : _tids[at], _icons[at] ? _icons[at] : _defaultIcon, _categories[at]};
}

}  // namespace Vandrel::Trivia
