#include "settings/unreadable.h"

#include "engine/log.h"

namespace Vandrel {

void TellUnreadable(const std::string& key, const std::string& text) {
    static auto& told = *new std::set<std::pair<std::string, std::string>>;
    if (told.emplace(key, text).second) Log(Severity::Warning, "the setting " + key + " can't be read, its default counts: '" + text + "'");
}

}  // namespace Vandrel
