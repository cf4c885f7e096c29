/*
 * Writes log lines to the engine's log, filtered by severity and tag. A builder gathers settings,
 * validator and formatter, fills in defaults for what wasn't given, and makes a logger bound to
 * one class name. Each write asks the validator about the severity, then about the caller's tag,
 * and only then has the formatter put the line together.
 */
#include "foundation/spare/logger.h"

#include "engine/log.h"
#include "engine/resources.h"
#include "foundation/local_time.h"
#include "foundation/numbers.h"
#include "streams/scheduler.h"

namespace Vandrel::Logging {
namespace {

// Severity's numeric value is the index here, in EngineSeverities and in the validator's settings,
// so all three must keep the order debug, info, error. A new severity needs an entry in each.
constexpr std::array Names = {"DEBUG", "INFO", "ERROR"};
constexpr std::array EngineSeverities = {Vandrel::Severity::Debug, Vandrel::Severity::Info, Vandrel::Severity::Error};

class LogTagValidatorService final : public ILogValidatorService {
public:
    // The settings are copied, so changing the originals later doesn't affect a logger already
    // built.
    explicit LogTagValidatorService(const LoggerSettings& settings) : _settings{settings.Debug, settings.Info, settings.Error} {}
    bool IsAllowedToLog(const std::string& tag, Severity severity) const override { return Of(severity).HasTag(tag); }
    // Tells whether some tag could pass, which lets Write leave before it makes a LogCaller. It
    // also counts enabled entries with an empty tag, which HasTag passes over, so true here is not
    // yet permission.
    bool IsSeverityEnabled(Severity severity) const override {
        const SeveritySettings& settings = Of(severity);
        return settings.LogAll || std::any_of(settings.Tags.begin(), settings.Tags.end(), [](auto& tag) { return tag.Enable; });
    }

private:
    const SeveritySettings& Of(Severity severity) const { return _settings.at(static_cast<std::size_t>(severity)); }
    std::array<SeveritySettings, 3> _settings;
};

class DefaultLogFormatterService final : public ILogFormatterService {
public:
    explicit DefaultLogFormatterService(LogFormatSettings settings) : _settings(std::move(settings)) {}
    std::string FormatLog(const LogCaller& caller, const std::string& message, Severity severity) const override {
        // ISO text begins with yyyy-MM-ddTHH:mm:ss, so the eight characters from index 11 are the
        // time of day.
        const std::string time = LocalNow().ToIso().substr(11, 8);
        std::string line = ReplacedAll(_settings.MessageFormat, "{SEVERITY}", Names.at(static_cast<std::size_t>(severity)));
        line = ReplacedAll(line, "{TIMESTAMP}", time);
        line = ReplacedAll(line, "{LOG_TAG}", caller.GetTagForMessage(_settings.ShowCallerFullName));
        // The message goes in last, so that a placeholder such as {SEVERITY} inside it stays as
        // written.
        return ReplacedAll(line, "{MESSAGE}", message);
    }

private:
    LogFormatSettings _settings;
};

class UnityLogger final : public ILogger {
public:
    UnityLogger(std::string classFullName, std::shared_ptr<ILogValidatorService> validator, std::shared_ptr<ILogFormatterService> formatter)
        : _class(std::move(classFullName)), _validator(std::move(validator)), _formatter(std::move(formatter)) {}
    void Write(Severity severity, const std::string& tag, const std::string& message, int line) override {
        if (!_validator->IsSeverityEnabled(severity)) return;
        LogCaller caller(_class, line);
        caller.SetTag(tag);
        if (!_validator->IsAllowedToLog(caller.GetTag(), severity)) return;
        Log(EngineSeverities.at(static_cast<std::size_t>(severity)), _formatter->FormatLog(caller, message, severity));
    }

private:
    std::string _class;
    std::shared_ptr<ILogValidatorService> _validator;
    std::shared_ptr<ILogFormatterService> _formatter;
};

LoggerSettings SettingsAt(const std::string& path) {
    // The path comes without its extension, which is added here.
    const Maybe<std::string> text = Resources::Text(path + ".json");
    if (!text) throw std::runtime_error("LoggerSettings was not found in Assets/Resources/" + path + ".");
    return FromJson<LoggerSettings>(JsonValue::ParseWithComments(*text));
}

}  // namespace

void SeveritySettings::RemoveTag(const std::string& tag) {
    // Compares the tag exactly, letter case included, unlike HasTag, and removes every entry that
    // matches.
    std::erase_if(Tags, [&](const TagSettings& entry) { return entry.Tag == tag; });
}

bool SeveritySettings::HasTag(const std::string& tag) const {
    // Entries are prefixes compared without regard to case: an enabled "Net" lets "network"
    // through but not "internet". An empty entry is left out because every text starts with it,
    // and LogAll lets any tag pass without looking at the entries.
    return LogAll || std::any_of(Tags.begin(), Tags.end(), [lowered = Lowered(tag)](const TagSettings& entry) {
               return entry.Enable && !entry.Tag.empty() && lowered.starts_with(Lowered(entry.Tag));
           });
}

std::string LogCaller::ClassName() const {
    const std::string full = ClassFullName();
    // Game::Menu gives Menu; a name without :: is returned whole.
    const std::size_t end = full.rfind("::");
    return end == std::string::npos ? full : full.substr(end + 2);
}

std::string LogCaller::GetTagForMessage(bool showCallerFullName) const {
    // A tag that was set wins over the class name, whichever form of the name is asked for.
    if (!_tag.empty()) return _tag;
    return showCallerFullName ? ClassFullName() : ClassName();
}

UnityLoggerBuilder& UnityLoggerBuilder::WithSettings(LoggerSettings settings) {
    _loggerSettings = std::move(settings);
    return *this;
}
UnityLoggerBuilder& UnityLoggerBuilder::WithSettingsInResourcePath(std::string path) {
    _settingsResourcePath = std::move(path);
    return *this;
}
UnityLoggerBuilder& UnityLoggerBuilder::WithTagValidatorService(std::shared_ptr<ILogValidatorService> validator) {
    _logTagValidatorService = std::move(validator);
    return *this;
}
UnityLoggerBuilder& UnityLoggerBuilder::WithLogFormatter(std::shared_ptr<ILogFormatterService> formatter) {
    _logFormatter = std::move(formatter);
    return *this;
}
std::shared_ptr<ILogger> UnityLoggerBuilder::Build(std::string classFullName) const {
    // Given settings win over the path, and the resource is read only without them. This runs even
    // if both services were given, so a builder with neither settings nor a readable resource
    // throws.
    const LoggerSettings settings = _loggerSettings ? *_loggerSettings : SettingsAt(_settingsResourcePath);
    // Services that were given are shared by all loggers from this builder, while default ones are
    // made anew for each.
    return std::make_shared<UnityLogger>(
        std::move(classFullName), _logTagValidatorService ? _logTagValidatorService : std::make_shared<LogTagValidatorService>(settings),
        _logFormatter ? _logFormatter : std::make_shared<DefaultLogFormatterService>(settings.Format));
}

std::string GetHexaFrom(TagColor colour) {
    // The entries must follow the numeric order of TagColor; a value past the last one makes at
    // throw.
    static constexpr std::array Colours = {"#00ffffff", "#000000ff", "#0000ffff", "#a52a2aff", "#0000a0ff", "#ff00ffff", "#008000ff",
                                           "#808080ff", "#add8e6ff", "#00ff00ff", "#800000ff", "#000080ff", "#808000ff", "#ffa500ff",
                                           "#800080ff", "#ff0000ff", "#c0c0c0ff", "#008080ff", "#ffffffff", "#ffff00ff"};
    return Colours.at(static_cast<std::size_t>(colour));
}

}  // namespace Vandrel::Logging
