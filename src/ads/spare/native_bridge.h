#pragma once

#include "foundation/event.h"
#include "foundation/event_parameters.h"

// For back ends over a native advertisement library: in what form it takes players' ids, and how the texts are read that
// it hands over. See README.md.
namespace Vandrel::Ads {

// The same on every machine; over UTF-16 units, up to the first that is 0.
std::int32_t TextHash(const std::string& text);
std::string DeviceUserId(const std::string& deviceId);  // for a start without a player
// A decimal number for any account: numbers stay, UUIDs and other texts become one, no id is the device's.
std::string NormalizedUserId(const std::string& userId, const std::string& deviceId);

// Whatever can't be read is empty.
EventParameters ParseProperties(const std::string& json);
std::vector<std::string> ParseToggles(const std::string& json);

}  // namespace Vandrel::Ads
