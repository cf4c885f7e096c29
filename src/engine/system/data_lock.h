#pragma once

#include "streams/maybe.h"

namespace Vandrel {

// Keeps a second program away from the same data, as long as this lives. Where files can't be locked it does nothing.
class DataLock {
public:
    // Throws if another one is there, which hears the message.
    explicit DataLock(const std::string& folder, const std::string& message = "");
    ~DataLock();
    DataLock(const DataLock&) = delete;
    DataLock& operator=(const DataLock&) = delete;

    Maybe<std::string> Knock();  // somebody has, since the last call; and his message, or the last of several

private:
    int _file = -1;
    std::int64_t _heard = 0;  // bytes of the file, a line a knock
};

}  // namespace Vandrel
