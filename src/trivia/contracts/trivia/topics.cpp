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
    for (std::size_t i = 0; i < _ids.size(); ++i) _configurations.push_back({_ids[i], _tids[i], _icons[i], _categories[i]});
    _defaultConfiguration = {"", _defaultTid, _defaultIcon};
}

TopicConfiguration TopicsConfiguration::GetTopicOrDefault(const std::string& id) const {
    constexpr std::size_t Language = 3;  // "_en"
    const std::string key = id.size() < Language ? "" : id.substr(0, id.size() - Language);
    const int found = key.empty() ? -1 : IndexOf(_configurations, [&](const TopicConfiguration& one) { return one.Id == key; });
    if (found < 0) return _defaultConfiguration;
    TopicConfiguration topic = _configurations[std::size_t(found)];
    topic.Id = id;
    if (topic.Tid.empty()) topic.Tid = _defaultConfiguration.Tid;
    if (!topic.Icon) topic.Icon = _defaultConfiguration.Icon;
    return topic;
}

}  // namespace Vandrel::Trivia
