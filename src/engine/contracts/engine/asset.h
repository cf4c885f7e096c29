#pragma once

#include "engine/field.h"

namespace Vandrel {

// A data asset: a text file whose first line names its class and whose other lines set its fields, as for a component
// of a template. One object an asset: all who load it share it.
class Asset : public Described {
public:
    virtual ~Asset() = default;
    virtual void OnLoaded() {}  // its fields are bound; what it throws is an error of the file
};

}  // namespace Vandrel
