#pragma once

#include "texts/localized_text.h"

// Small components that templates of the board attach to their objects.
namespace Vandrel::Board {

// Whether any of the object's height is on the screen, or nearly.
bool IsInVisibleBand(const Ref<SceneObject>& container);

// Its own object is there only while the container is in sight.
class DisableGameObjectOnHide final : public Component {
public:
    void OnCreated() override;

private:
    Ref<SceneObject> _container = Field("container", &_container);
};

// Tells the board's number, where boards come at random.
class BoardNumberView final : public Component {
public:
    void Show(bool useRandomBoards, const std::string& boardId);

private:
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _label = Field("label", &_label);
};

}  // namespace Vandrel::Board
