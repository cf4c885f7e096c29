/*
 * Declares three ways to show typed text, and a component that sets up two of them. The line and
 * the box-per-letter display share one interface: Init takes the length, SetText replaces the
 * text, and Clear is SetText with an empty string. The selectable line stands apart as a Control
 * with its own selection, and tells others through streams when its selection or text changes. All
 * three refer to a keyboard and keep a _typing disposer that is cleared when they are destroyed.
 */
#pragma once

#include "engine/object.h"
#include "ui/spare/keyboard.h"

// What shows the text that players type on the game's own keyboard.
namespace Vandrel::Keyboards {

class IInGameKeyboardDisplay {
public:
    virtual ~IInGameKeyboardDisplay() = default;
    virtual Ref<EmbeddedInGameKeyboard> Keyboard() const = 0;
    virtual std::string Text() const = 0;
    virtual void SetText(const std::string& text) = 0;
    virtual int MaxLength() const = 0;
    virtual void Init(int maxLetters) = 0;
    virtual void Clear() = 0;
};

// A line with a placeholder and a caret.
class EmbeddedInGameKeyboardTmProDisplay final : public Component, public IInGameKeyboardDisplay {
public:
    Ref<EmbeddedInGameKeyboard> Keyboard() const override { return _keyboard; }
    std::string Text() const override { return _text->Value(); }
    void SetText(const std::string& text) override;
    int MaxLength() const override { return _maxWordLength; }
    // The default of 10 applies only to calls made on this class, since default arguments follow
    // the static type and the interface declares none. Until something sets the length, MaxLength
    // reports 8.
    void Init(int maxWordLength = 10) override;
    void Clear() override { SetText(""); }
    void Set(const std::string& word);

private:
    // Keeps where the caret stood at creation. _caret is used unchecked, so the scene has to
    // supply it.
    void OnCreated() override { _caretStart = _caret->AnchoredPosition(); }
    void OnEnabled() override;
    // Disabling ends only what _blinking holds; _typing stays until OnDestroyed.
    void OnDisabled() override { _blinking.Clear(); }
    void OnDestroyed() override { _typing.Clear(); }
    void ShowText(bool on);

    Ref<EmbeddedInGameKeyboard> _keyboard = Field("keyboard", &_keyboard);
    Ref<Vandrel::Text> _text = Field("text", &_text);
    Ref<SceneObject> _placeHolder = Field("placeHolder", &_placeHolder);
    Ref<SceneObject> _caret = Field("caret", &_caret);
    Ref<Button> _focusButton = Field("focus", &_focusButton);
    int _maxWordLength = 8;
    bool _begun = false;
    Vec2 _caretStart;
    Disposer _typing, _blinking;
};

// A box a letter.
class EmbeddedInGameKeyboardTmProDisplayPerLetter final : public Component, public IInGameKeyboardDisplay {
public:
    Ref<EmbeddedInGameKeyboard> Keyboard() const override { return _keyboard; }
    std::string Text() const override;
    void SetText(const std::string& text) override;
    int MaxLength() const override { return _maxLength; }
    void Init(int maxLetters) override;  // as many as there are boxes at most
    void Clear() override { SetText(""); }
    std::string PlaceHolder() const;
    void SetPlaceHolder(const std::string& text);
    // The index counts from 0. One outside the boxes makes at() throw std::out_of_range, and so
    // does a negative one, because the cast turns -1 into the largest std::size_t.
    void SetPlaceHolder(int index, const std::string& text) { _displaySlots.at(std::size_t(index))->SetPlaceHolder(text); }
    Observable<Unit> OnLetterChanged() const { return _letterChanged.AsObservable(); }  // each key, even if there is no room

private:
    void OnDestroyed() override { _typing.Clear(); }
    Ref<EmbeddedInGameKeyboard> _keyboard = Field("keyboard", &_keyboard);
    std::vector<Ref<DisplaySlot>> _displaySlots = Field("slots", &_displaySlots);
    int _maxLength = 0;
    Subject<Unit> _letterChanged;
    Disposer _typing;
};

// A line that takes keys once it was tapped.
class SelectableKeyboardDisplay final : public Control {
public:
    std::string Text() const { return _text->Value(); }
    void SetText(const std::string& text);
    void Clear() { SetText(""); }
    std::string PlaceHolder() const { return _placeHolder->Value(); }
    void SetPlaceHolder(const std::string& text) { _placeHolder->SetValue(text); }
    int MaxLength() const { return _maxWordLength; }  // 0: no end
    // Only stores the limit: text that is already longer is not cut here.
    void SetMaxLength(int length) { _maxWordLength = length; }
    bool Selected() const { return _selected; }
    void Select();
    void Deselect();
    // Passes the display itself, so one handler can serve several lines and ask the sender for
    // Selected().
    Observable<Ref<SelectableKeyboardDisplay>> WhenSelectedChanged() const { return _selectedChanged.AsObservable(); }
    Observable<Ref<SelectableKeyboardDisplay>> WhenTextChanged() const { return _textChanged.AsObservable(); }

private:
    void OnStarted() override { ShowWhatIsThere(); }
    void OnDestroyed() override { _typing.Clear(); }
    // Selects at the press itself, without waiting for the finger to lift.
    void PointerDown(const Pointer&) override { Select(); }
    void ShowWhatIsThere();

    int _maxWordLength = Field("maxLength", &_maxWordLength, 0);
    Ref<EmbeddedInGameKeyboard> _keyboard = Field("keyboard", &_keyboard);
    Ref<Vandrel::Text> _text = Field("text", &_text);
    Ref<Vandrel::Text> _placeHolder = Field("placeHolder", &_placeHolder);
    bool _selected = false;
    Subject<Ref<SelectableKeyboardDisplay>> _selectedChanged, _textChanged;
    Disposer _typing;
};

// Shows the displays at work, for Demo/KeyboardDisplays.
class VandkeyboadTestContext final : public Component {
private:
    // Both displays get their lengths before the keyboard is set up: 10 for the line and 4 for the
    // boxes.
    void OnStarted() override {
        _display->Init(10);
        _displayPerLetter->Init(4);
        _keyboard->Init(_language);
    }
    Ref<EmbeddedInGameKeyboardTmProDisplay> _display = Field("display", &_display);
    Ref<EmbeddedInGameKeyboardTmProDisplayPerLetter> _displayPerLetter = Field("perLetter", &_displayPerLetter);
    Ref<EmbeddedInGameKeyboard> _keyboard = Field("keyboard", &_keyboard);
    std::string _language = Field("language", &_language);
};

}  // namespace Vandrel::Keyboards
