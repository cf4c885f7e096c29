#pragma once

#include "engine/graphics.h"

namespace Vandrel {

// The blinking line in a text that is being written.
class Caret : public MeshGraphic {
public:
    void Build(Mesh& mesh) override;
};

}  // namespace Vandrel
