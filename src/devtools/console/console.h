/*
 * Declares a console that shows the log inside the game. A row holds the text, colours and trace
 * of one line; the console holds the rows in order, limits their number and filters them. The
 * manager is the way in for the rest of the program. Initialize has to be called before lines are
 * collected: ShowConsole alone makes a console that doesn't listen yet.
 */
#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/log.h"
#include "engine/pointer_events.h"
#include "engine/scroll_view.h"
#include "engine/text_input.h"
#include "engine/toggle.h"
#include "engine/variants.h"

namespace Vandrel::Devtools {

// NameOf uses the values as indices, so order and names have to be changed together.
enum class LogType { Error, Assert, Warning, Log, Exception };
LogType LogTypeOf(Severity severity);
std::string NameOf(LogType type);

// A line of the log: what it says, and where it came from if it tells that in lines of their own.
class UnityUILogMessage final : public Component {
public:
    void SetMessage(LogType logType, const std::string& message, const std::string& stackTrace);
    // Has no effect for a line without a trace: the area stays hidden then.
    void ShowStackTrace(bool show);
    void ShowAlternativeBackground(bool show) { _background->SetTint(show ? _color01 : _color02); }
    LogType Type() const { return _logType; }
    // Read back from the text on the row, so what is searched is exactly what is shown.
    const std::string& Message() const { return _messageText->Value(); }

private:
    void OnCreated() override;
    Colour GetColorFor(LogType type) const;

    Colour _infoColor = Field("infoColor", &_infoColor);
    Colour _warningColor = Field("warningColor", &_warningColor);
    Colour _errorColor = Field("errorColor", &_errorColor);
    Colour _color01 = Field("color01", &_color01);
    Colour _color02 = Field("color02", &_color02);
    Ref<Image> _background = Field("background", &_background);
    Ref<Variants> _icon = Field("icon", &_icon);  // Info, Warning, Error
    Ref<Text> _timeText = Field("timeText", &_timeText);
    Ref<Text> _messageText = Field("messageText", &_messageText);
    Ref<Text> _stackTraceText = Field("stackTraceText", &_stackTraceText);
    Ref<SceneObject> _stackTraceArea = Field("stackTraceArea", &_stackTraceArea);
    Ref<Button> _btnCopy = Field("copy", &_btnCopy);
    LogType _logType = LogType::Log;
    // The whole trace, for copying; _stackTraceText has only its beginning.
    std::string _stackTrace;
};

// The log over the game. It keeps its lines while it is hidden.
class UnityUIConsole final : public Component {
public:
    void Initialize(int maxLogs);  // from now on it takes lines
    void Show();                   // ends at the newest line
    // Only reports the click; hiding the console is up to whoever subscribes.
    Observable<Unit> OnClose() const { return _closeButton->Clicked(); }
    void ClearMessages();
    // Takes a line that has already been split. At the limit it reuses the oldest row, so a
    // reference to a row may show another line later.
    void Receive(LogType type, const std::string& condition, const std::string& stackTrace);

private:
    void OnCreated() override;
    void Resize(float by);
    // Judges a single row by the toggles and the search; ShowWhatFits applies it to all rows
    // whenever one of these changes.
    bool IsShown(const UnityUILogMessage& message) const;
    void ShowWhatFits();

    Ref<SceneObject> _consoleTransform = Field("consoleTransform", &_consoleTransform);
    TemplateRef _row = Field("row", &_row);
    Ref<SceneObject> _logMessageParent = Field("logMessageParent", &_logMessageParent);
    Ref<ScrollView> _scroll = Field("scroll", &_scroll);
    Ref<Button> _clearButton = Field("clearButton", &_clearButton);
    Ref<Button> _closeButton = Field("closeButton", &_closeButton);
    Ref<PointerEvents> _layoutButton = Field("layoutButton", &_layoutButton);
    Ref<Toggle> _debugToggle = Field("debugToggle", &_debugToggle);
    Ref<Toggle> _warningToggle = Field("warningToggle", &_warningToggle);
    Ref<Toggle> _errorToggle = Field("errorToggle", &_errorToggle);
    Ref<Toggle> _stackTraceToggle = Field("stackTraceToggle", &_stackTraceToggle);
    Ref<TextInput> _search = Field("search", &_search);
    // In the same order as the rows stand under _logMessageParent.
    std::vector<Ref<UnityUILogMessage>> _messages;  // oldest first
    // Holds until Initialize sets another. Lowering it later removes no rows; it only stops new
    // ones from being made.
    std::size_t _maxLogs = 100;
    // Flips with each line received, so that neighbouring rows get different backgrounds.
    bool _swap = false;
    // Kept apart from the component's other subscriptions, so that Initialize can renew it alone.
    Disposer _listening;
};

// The one console, made when it is first asked for.
class UnityUIConsoleManager {
public:
    // The parent may be empty; the console then stays where it was made. Calling it again replaces
    // the limit and the subscription but keeps the rows.
    static void Initialize(const Ref<SceneObject>& parent, int maxLogs);
    static void ShowConsole();
    static void HideConsole();
    // Final for this run: the console isn't made again, and later calls only log a warning.
    static void DestroyConsole();
};

}  // namespace Vandrel::Devtools
