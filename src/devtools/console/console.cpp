/*
 * Turns log lines into rows of a console that lies over the game. Initialize subscribes to the
 * log, and each line is split at its first line break and passed to Receive, which makes a row or
 * reuses the oldest. The toggles and the search field decide through IsShown which rows are
 * visible, for new lines as for old ones. The manager's functions all go through Console, which
 * makes the one console at the first call.
 */
#include "console/console.h"

#include "engine/application.h"
#include "engine/back_behaviour.h"
#include "engine/resources.h"
#include "engine/template.h"
#include "foundation/local_time.h"
#include "foundation/text.h"

namespace Vandrel::Devtools {
namespace {

constexpr std::size_t shownOfTrace = 200;      // letters
constexpr std::size_t shortestSearch = 3;      // letters
constexpr float lowest = 560, highest = 1960;  // of the console, in stage units

}  // namespace

// Anything that is neither an error nor a warning becomes Log; Assert and Exception never come
// from here.
LogType LogTypeOf(Severity severity) {
    return severity == Severity::Error ? LogType::Error : severity == Severity::Warning ? LogType::Warning : LogType::Log;
}
std::string NameOf(LogType type) {
    // In the order of LogType, whose value is the index. A type added there needs its name at the
    // same place here, or at() throws.
    constexpr std::array names{"Error", "Assert", "Warning", "Log", "Exception"};
    return names.at(std::size_t(type));
}

void UnityUILogMessage::OnCreated() {
    // Copies the whole trace, though the row shows only its beginning.
    _btnCopy->Clicked().Subscribe(*this, [this] { Application::CopyToClipboard(_messageText->Value() + "\n" + _stackTrace); });
}

Colour UnityUILogMessage::GetColorFor(LogType type) const {
    if (type == LogType::Error || type == LogType::Exception) return _errorColor;
    return type == LogType::Warning ? _warningColor : _infoColor;
}

void UnityUILogMessage::SetMessage(LogType logType, const std::string& message, const std::string& stackTrace) {
    _logType = logType;
    _stackTrace = stackTrace;
    _messageText->SetValue(message);
    _messageText->SetTextColour(GetColorFor(logType));
    // Cut by letters and not by bytes, so that a letter of several bytes isn't split.
    _stackTraceText->SetValue(FromLetters(ToLetters(stackTrace).substr(0, shownOfTrace)));
    // Error and Info are told apart by their colour, so the two colours have to differ in the
    // template.
    _icon->Show(logType == LogType::Warning ? "Warning" : GetColorFor(logType) == _errorColor ? "Error" : "Info");
    // The time at which the row is filled; the log line's own time, if any, isn't asked for.
    const DateTime now = LocalNow();
    char time[16];
    std::snprintf(time, sizeof time, "%02d:%02d:%02d", now.Hour(), now.Minute(), now.Second());
    _timeText->SetValue(time);
}

void UnityUILogMessage::ShowStackTrace(bool show) { _stackTraceArea->SetActive(show && !_stackTrace.empty()); }

void UnityUIConsole::OnCreated() {
    for (const Ref<Toggle>& toggle : {_debugToggle, _warningToggle, _errorToggle, _stackTraceToggle})
        toggle->Changed().Subscribe(*this, [this] { ShowWhatFits(); });
    _search->Changed().Subscribe(*this, [this] { ShowWhatFits(); });
    _clearButton->Clicked().Subscribe(*this, [this] { ClearMessages(); });
    _layoutButton->Drags().Subscribe(*this,
                                     [this](const Pointer& finger) { Resize(finger.delta.y * 204.8f); });  // a world unit is a tenth of the stage
}

void UnityUIConsole::Initialize(int maxLogs) {
    // At least one, because Receive takes the front of the list when it is full, and with a limit
    // of 0 that list would be empty.
    _maxLogs = std::size_t(std::max(1, maxLogs));
    // Ends the earlier subscription first; otherwise a second Initialize would bring each line
    // twice.
    _listening.Clear();
    LogLines().Subscribe(_listening, [self = Ref<UnityUIConsole>(this)](const LogLine& line) {
        if (!self) return;
        // Without a line break find gives npos, which min turns into the length, and the trace is
        // empty. "a\nb" gives a and b. The second min keeps the start within the text, since
        // substr throws beyond its end.
        const std::size_t end = std::min(line.Text.find('\n'), line.Text.size());
        self->Receive(LogTypeOf(line.Severity), line.Text.substr(0, end), line.Text.substr(std::min(end + 1, line.Text.size())));
    });
}

void UnityUIConsole::Show() {
    // Rows that came while the console was hidden haven't been laid out, so this has to come
    // before scrolling to the end.
    ShowWhatFits();
    _scroll->SetVerticalPosition(0);
}

void UnityUIConsole::Resize(float by) {
    const Vec2 size = _consoleTransform->SizeDelta();
    // The width stays; from a height of 600, a pull of -100 stops at 560.
    _consoleTransform->SetSizeDelta({size.x, std::clamp(size.y + by, lowest, highest)});
    _scroll->SetVerticalPosition(0);
}

void UnityUIConsole::Receive(LogType type, const std::string& condition, const std::string& stackTrace) {
    // Asked before the row is added, since that changes the position. Whoever has scrolled up to
    // read isn't pulled down by new lines.
    const bool atTheEnd = _scroll->VerticalPosition() < 0.01f;
    Ref<UnityUILogMessage> row;
    if (_messages.size() < _maxLogs) {
        row = InstantiateAs<UnityUILogMessage>(_row.path, _logMessageParent);
    } else {
        // At the limit the oldest row is filled anew instead of making another. It moves to the
        // end both in the list and among its siblings, so that the two orders stay the same.
        row = _messages.front();
        _messages.erase(_messages.begin());
        row->Object()->SetAsLastSibling();
    }
    row->SetMessage(type, condition, stackTrace);
    row->ShowAlternativeBackground(_swap = !_swap);
    row->ShowStackTrace(_stackTraceToggle->On());
    row->Object()->SetActive(IsShown(*row));
    _messages.push_back(row);
    // While the console is hidden the work on the layout is saved; Show makes up for it.
    if (!Object()->ActiveInScene()) return;
    _logMessageParent->RebuildLayout();
    if (atTheEnd) _scroll->SetVerticalPosition(0);
}

// Assert falls under the debug toggle. A search of fewer than three letters is ignored: "ab" hides
// nothing, "abc" does. Only the message is searched, not the trace.
bool UnityUIConsole::IsShown(const UnityUILogMessage& message) const {
    const LogType type = message.Type();
    const Ref<Toggle>& wanted = type == LogType::Warning                               ? _warningToggle
                                : type == LogType::Error || type == LogType::Exception ? _errorToggle
                                                                                       : _debugToggle;
    const std::string& search = _search->Value();
    return wanted->On() && (ToLetters(search).size() < shortestSearch || ContainsIgnoringDiacriticsAndCase(message.Message(), search));
}

void UnityUIConsole::ShowWhatFits() {
    for (const Ref<UnityUILogMessage>& message : _messages) {
        message->ShowStackTrace(_stackTraceToggle->On());
        message->Object()->SetActive(IsShown(*message));
    }
    _logMessageParent->RebuildLayout();
}

void UnityUIConsole::ClearMessages() {
    // The list is emptied before the rows are destroyed, so nothing that runs meanwhile finds a
    // row that is going away.
    for (const Ref<UnityUILogMessage>& message : std::exchange(_messages, {})) message->Object()->Destroy();
}

namespace {

// Makes the console at the first call, whichever function asks, even one that hides or destroys.
// It is made only once: after DestroyConsole, or if the template gave nothing, callers get an
// empty Ref and the log a warning that ends with their text.
Ref<UnityUIConsole> Console(const char* doing) {
    static Ref<UnityUIConsole> console;
    static bool wasMade = false;
    if (!std::exchange(wasMade, true)) {
        console = InstantiateAs<UnityUIConsole>(Template<"UIConsole/UIConsole">);
        console->Object()->SetActive(false);
        // True tells the back behaviour that the press has been dealt with.
        console->Object()->GetOrAdd<BackBehaviour>()->CloseWhenBackButton([] { return UnityUIConsoleManager::HideConsole(), true; });
        console->OnClose().Subscribe(console, [] { UnityUIConsoleManager::HideConsole(); });
    }
    if (!console) Log(Severity::Warning, std::string("You are trying to ") + doing);
    return console;
}

}  // namespace

void UnityUIConsoleManager::Initialize(const Ref<SceneObject>& parent, int maxLogs) {
    const Ref<UnityUIConsole> console = Console("initialize a UIConsole but there is not UIConsole Prefab in Resources/UIConsole");
    if (!console) return;
    if (parent) console->Object()->SetParent(parent, Keep::LocalPlace);
    console->Initialize(maxLogs);
}
void UnityUIConsoleManager::ShowConsole() {
    const Ref<UnityUIConsole> console = Console("open a UIConsole but there is not UIConsole Prefab in Resources/UIConsole");
    if (!console) return;
    // Switched on before Show, which then filters and lays out what came in the meantime.
    console->Object()->SetActive(true);
    console->Show();
}
void UnityUIConsoleManager::HideConsole() {
    if (const Ref<UnityUIConsole> console = Console("hide a UIConsole but there is not UIConsole Prefab  in Resources/UIConsole"))
        console->Object()->SetActive(false);
}
void UnityUIConsoleManager::DestroyConsole() {
    if (const Ref<UnityUIConsole> console = Console("destroy a UIConsole but there is not UIConsole Instance")) console->Object()->Destroy();
}

}  // namespace Vandrel::Devtools
