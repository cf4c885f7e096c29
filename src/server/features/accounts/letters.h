#pragma once

#include "core/feature.h"

namespace Vandrel::Server {

// Nobody delivers mail on this machine: a letter with a new password is a file that only the player's own user account can
// read, and goes after the hour in which the password is good: by the machine's clock, like all files.
class Letters {
public:
    explicit Letters(const Registration& server);
    // In place of the player's last one, whose password has ended with it.
    void Write(const std::string& user, const std::string& email, const std::string& password, const std::string& language) const;
    const std::string& Folder() const { return _folder; }

private:
    void RemoveOld() const;

    std::string _folder;
    JsonValue _text;
    std::shared_ptr<void> _remover;  // a thread
};

}  // namespace Vandrel::Server
