#pragma once

#include "streams/observable.h"

namespace Vandrel {

enum class Severity { Debug, Info, Warning, Error };

// Writes a line to standard error and tells whoever listens. Callable from any thread.
void Log(Severity severity, const std::string& text);
// An asset that the game asked for and doesn't have: a picture, clip, template, translation or a state to wait for.
// Told once for each; a tour fails on it. Callable from any thread.
void LogMissing(const std::string& kind, const std::string& name);
std::vector<std::string> MissingAssets();  // "missing picture: ui/card", so far
void ForgetMissingAssets();                // for tests that asked for them on purpose

struct LogLine {
    Vandrel::Severity Severity;
    std::string Text;
};
// Every line from now on, on the main thread, in a later step.
Observable<LogLine> LogLines();

// Whether lines go to standard error; who listens gets them anyway.
bool LogOutput();
void SetLogOutput(bool on);

}  // namespace Vandrel
