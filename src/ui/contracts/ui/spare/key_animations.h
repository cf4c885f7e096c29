#pragma once

#include "ui/spare/keyboard.h"

// What moves the keys of the game's own keyboard.
namespace Vandrel::Keyboards {

// Keys go down and up with the fingers, as long as the component is enabled.
class EmbeddedInGameKeyHighlighter final : public Component {
private:
    void OnEnabled() override;
    void OnDisabled() override { _highlighting.Clear(); }
    Ref<EmbeddedInGameKeyboard> _keyboard = Field("keyboard", &_keyboard);
    std::string _animatorParameterName = Field("parameter", &_animatorParameterName, "highlighted");
    Disposer _highlighting;
};

// Each gives the key when its animation has ended, and fails where there is no such key.
class EmbeddedInGameKeyAnimationBool final : public Component {
public:
    Observable<Ref<Key>> Set(int code, bool value);
    Observable<Ref<Key>> Clear();  // all keys, as they end

private:
    std::string _parameterName = Field("parameter", &_parameterName);
    Ref<EmbeddedInGameKeyboard> _keyboard = Field("keyboard", &_keyboard);
};

class EmbeddedInGameKeyAnimationTrigger final : public Component {
public:
    Observable<Ref<Key>> Trigger(int code);

private:
    std::string _triggerName = Field("trigger", &_triggerName);
    Ref<EmbeddedInGameKeyboard> _keyboard = Field("keyboard", &_keyboard);
};

}  // namespace Vandrel::Keyboards
