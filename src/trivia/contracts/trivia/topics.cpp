#include "trivia/topics.h"

namespace Vandrel::Trivia {

void TopicsConfiguration::OnLoaded() {
    if (_ids.size() != _tids.size() || _ids.size() != _icons.size()) throw std::runtime_error("ids, tids and icons differ in number");
}

TopicConfiguration TopicsConfiguration::GetTopicOrDefault(const std::string& id) const {
    constexpr std::size_t Language = 3;  // "_en"
    const auto found = id.size() < Language ? _ids.end() : std::find(_ids.begin(), _ids.end(), id.substr(0, id.size() - Language));
    if (found == _ids.end()) return {"", _defaultTid, _defaultIcon};
    const auto at = std::size_t(found - _ids.begin());
    return {id, _tids[at].empty() ? _defaultTid : _tids[at], _icons[at] ? _icons[at] : _defaultIcon};
}

}  // namespace Vandrel::Trivia
