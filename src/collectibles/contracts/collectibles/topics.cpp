#include "collectibles/topics.h"

namespace Vandrel::Collectibles {

std::string TopicDefinition::IdWithoutLanguage() const {
    const std::string ending = "_" + Language;
    return Id.ends_with(ending) ? Id.substr(0, Id.size() - ending.size()) : Id;
}

}  // namespace Vandrel::Collectibles
