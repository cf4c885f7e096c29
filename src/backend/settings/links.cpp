#include "backend/links.h"

#include "backend/settings.h"

namespace Vandrel {

std::string WholeLink(const std::string& link) {
    if (!link.starts_with('/')) return link;
    const std::string backend = QlvSettings::GetStringOrDefault("BackendUrl");
    return backend.substr(0, backend.find('/', backend.find("://") + 3)) + link;
}

std::string AppPage() { return WholeLink(QlvSettings::GetStringOrDefault("AppPage")); }

}  // namespace Vandrel
