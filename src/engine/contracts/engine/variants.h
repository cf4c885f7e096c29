#pragma once

#include "engine/component.h"

namespace Vandrel {

class Text;

// A widget that comes in several looks, such as an answer that is open, right or wrong. A look is an object of the
// widget, known by its name; one at a time is active. Texts can change colours with it.
class Variants : public Component {
public:
    Variants();
    void Show(const std::string& look);  // throws if there is none of that name
    const std::string& Shown() const { return _show; }

private:
    void OnCreated() override;
    std::string _show = Field("show", &_show, "");  // empty: the first
    std::vector<Ref<SceneObject>> _looks = Field("looks", &_looks);
    std::vector<Ref<Text>> _texts = Field("texts", &_texts, std::vector<Ref<Text>>());
    std::vector<Colour> _colours = Field("colours", &_colours, std::vector<Colour>());  // one a look
    std::vector<Colour> _rings = Field("rings", &_rings, std::vector<Colour>());
};

}  // namespace Vandrel
