#include "engine/variants.h"

#include "engine/graphics.h"
#include "engine/object.h"

namespace Vandrel {

Variants::Variants() = default;

void Variants::OnCreated() {
    if (!_looks.empty()) Show(_show.empty() ? _looks.front()->Name() : _show);
}

void Variants::Show(const std::string& look) {
    const auto found = std::find_if(_looks.begin(), _looks.end(), [&](const Ref<SceneObject>& o) { return o && o->Name() == look; });
    if (found == _looks.end()) throw std::runtime_error("no look '" + look + "'");
    _show = look;
    const std::size_t index = std::size_t(found - _looks.begin());
    for (std::size_t i = 0; i < _looks.size(); ++i)
        if (_looks[i]) _looks[i]->SetActive(i == index);
    for (const Ref<Text>& text : _texts) {
        if (!text) continue;
        if (index < _colours.size()) text->SetTextColour(_colours[index]);
        if (index < _rings.size()) text->SetRing(_rings[index]);
    }
}

}  // namespace Vandrel
