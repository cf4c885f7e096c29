#pragma once

namespace Vandrel {

// The item of streams that only tell that something happened.
struct Unit {
    bool operator==(const Unit&) const = default;
};

}  // namespace Vandrel
