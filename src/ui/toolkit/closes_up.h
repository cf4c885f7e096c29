#pragma once

#include "engine/object.h"

namespace Vandrel::Ui {

// Beside a column of which some rows may stay away: what stands below moves up, and the panel around it all gets shorter.
class ClosesUp final : public Component {
public:
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    float Height() const;  // of the rows that are there
    Ref<SceneObject> _panel = Field("panel", &_panel);
    std::vector<Ref<SceneObject>> _below = Field("below", &_below);
    float _spacing = Field("spacing", &_spacing, 0.0f);
    float _closed = 0;  // so far
};

}  // namespace Vandrel::Ui
