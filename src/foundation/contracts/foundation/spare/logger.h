#pragma once

#include <source_location>

#include "foundation/json_record.h"

// A logger with tags, for packages that filter what they log. The program itself logs through engine/log.h.
namespace Vandrel::Logging {

enum class Severity { Debug, Info, Error };

struct TagSettings {
    std::string Tag;
    bool Enable = true;
    void Fields(JsonFields& f) { f("Tag", Tag)("Enable", Enable); }
};

struct SeveritySettings {
    std::string Name;
    bool LogAll = true;
    std::vector<TagSettings> Tags;

    void AddTag(TagSettings tag) { Tags.push_back(std::move(tag)); }
    void RemoveTag(const std::string& tag);
    // Whether messages with this tag pass: an enabled entry admits all tags that begin with it, in any letter case.
    bool HasTag(const std::string& tag) const;
    void Fields(JsonFields& f) { f("LogAll", LogAll)("Tags", Tags); }
};

struct LogFormatSettings {
    bool ShowCallerFullName = true;
    std::string MessageFormat = "[{SEVERITY}] ({TIMESTAMP}) [{LOG_TAG}]: {MESSAGE}";
    void Fields(JsonFields& f) { f("ShowCallerFullName", ShowCallerFullName)("MessageFormat", MessageFormat); }
};

struct LoggerSettings {
    LogFormatSettings Format;
    SeveritySettings Debug{"Debug"}, Info{"Info"}, Error{"Error"};
    void Fields(JsonFields& f) { f("LogFormatSettings", Format)("Debug", Debug)("Info", Info)("Error", Error); }
};

// Who logs: a class's full name and a line.
class LogCaller {
public:
    LogCaller(std::string classFullName, int fileLineNumber) : _classFullName(std::move(classFullName)), _line(fileLineNumber) {}
    std::string ClassFullName() const { return _classFullName + "." + std::to_string(_line); }
    std::string ClassName() const;
    void SetTag(std::string tag) { _tag = std::move(tag); }
    std::string GetTag() const { return _tag.empty() ? ClassFullName() : _tag; }
    std::string GetTagForMessage(bool showCallerFullName) const;

private:
    std::string _classFullName;
    int _line;
    std::string _tag;
};

class ILogger {
public:
    virtual ~ILogger() = default;
    virtual void Write(Severity severity, const std::string& tag, const std::string& message, int line) = 0;

    using Place = std::source_location;  // of the call; its line stands for messages without a tag
    void Debug(const std::string& message, const Place& at = Place::current()) { Write(Severity::Debug, "", message, int(at.line())); }
    void Debug(const std::string& tag, const std::string& message) { Write(Severity::Debug, tag, message, 0); }
    void Info(const std::string& message, const Place& at = Place::current()) { Write(Severity::Info, "", message, int(at.line())); }
    void Info(const std::string& tag, const std::string& message) { Write(Severity::Info, tag, message, 0); }
    void Error(const std::string& message, const Place& at = Place::current()) { Write(Severity::Error, "", message, int(at.line())); }
    void Error(const std::string& tag, const std::string& message) { Write(Severity::Error, tag, message, 0); }
};

class ILogValidatorService {
public:
    virtual ~ILogValidatorService() = default;
    virtual bool IsAllowedToLog(const std::string& tag, Severity severity) const = 0;
    virtual bool IsSeverityEnabled(Severity severity) const = 0;
};

class ILogFormatterService {
public:
    virtual ~ILogFormatterService() = default;
    virtual std::string FormatLog(const LogCaller& caller, const std::string& message, Severity severity) const = 0;
};

// A logger is made for one class, by whose name its messages without a tag are known.
class UnityLoggerBuilder {
public:
    static UnityLoggerBuilder Create() { return {}; }
    UnityLoggerBuilder& WithSettings(LoggerSettings settings);
    UnityLoggerBuilder& WithSettingsInResourcePath(std::string path);  // unless it is given settings
    UnityLoggerBuilder& WithTagValidatorService(std::shared_ptr<ILogValidatorService> validator);
    UnityLoggerBuilder& WithLogFormatter(std::shared_ptr<ILogFormatterService> formatter);
    std::shared_ptr<ILogger> Build(std::string classFullName) const;  // throws when there are no settings there

private:
    Maybe<LoggerSettings> _loggerSettings;
    std::string _settingsResourcePath = "Logger/LoggerSettings";
    std::shared_ptr<ILogValidatorService> _logTagValidatorService;
    std::shared_ptr<ILogFormatterService> _logFormatter;
};

enum class TagColor {
    Aqua,
    Black,
    Blue,
    Brown,
    Darkblue,
    Fuchsia,
    Green,
    Grey,
    Lightblue,
    Lime,
    Maroon,
    Navy,
    Olive,
    Orange,
    Purple,
    Red,
    Silver,
    Teal,
    White,
    Yellow
};
std::string GetHexaFrom(TagColor colour);  // "#a52a2aff"

}  // namespace Vandrel::Logging
