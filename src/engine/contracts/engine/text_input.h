#pragma once

#include "engine/control.h"
#include "streams/observable.h"

namespace Vandrel {

enum class Key;

// One line of text. Fields: text (a Text; by default the first one below), hint (an object shown while it is empty),
// hidden, centred, limit (characters; 0: 1000).
class TextInput : public Control {
public:
    TextInput();
    ~TextInput() override;
    const std::string& Value() const;
    void SetValue(const std::string& text);  // raises Changed when it differs
    void SetQuietly(const std::string& text);
    Observable<std::string> Changed() const;
    Observable<std::string> Ended() const;      // Enter, or the focus left
    Observable<std::string> Submitted() const;  // Enter
    void Focus();
    bool Focused() const;

private:
    friend class Hands;
    void OnCreated() override;
    void OnDisabled() override;
    void OnUpdate() override;
    void PointerClicked(const Pointer& at) override;
    void FocusChanged(bool focused);
    void Insert(const std::string& text);
    void Press(Key key);
    void Edit(std::string text, std::size_t caret);
    void ShowValue(bool selected = false);
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Vandrel
