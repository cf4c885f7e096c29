#pragma once

#include "json/value.h"

namespace Vandrel {

// What an event carries by name: {{"amount", 5}, {"source", "chest"}}.
class EventParameters : public std::map<std::string, JsonValue> {
public:
    using map::map;
};

}  // namespace Vandrel
