#pragma once

namespace Vandrel {

// A data asset: a text file that names its class and sets its fields, like a component of a template. One object an
// asset: all who load it share it.
class Asset {
public:
    virtual ~Asset() = default;
};

}  // namespace Vandrel
