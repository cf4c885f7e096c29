#pragma once

#include "streams/maybe.h"

namespace Vandrel {

class BadConfigurationParseException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// One value set from afar.
class Configuration {
public:
    Configuration(std::string key, std::string value) : Key(std::move(key)), _value(std::move(value)) {}

    std::string Key;
    const std::string& AsString() const { return _value; }
    // Throw BadConfigurationParseException when the text hasn't that form.
    bool AsBool() const;
    int AsInt() const;
    float AsFloat() const;
    double AsDouble() const;

private:
    std::string _value;
};

}  // namespace Vandrel
