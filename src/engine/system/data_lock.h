#pragma once

namespace Vandrel {

// Keeps a second program away from the same data, as long as this lives. Where files can't be locked it does nothing.
class DataLock {
public:
    explicit DataLock(const std::string& folder);  // throws if another one is there, which hears of it
    ~DataLock();
    DataLock(const DataLock&) = delete;
    DataLock& operator=(const DataLock&) = delete;

    bool SomebodyKnocked();  // since the last call

private:
    int _file = -1;
    std::int64_t _knocks = 0;  // a byte of the file each
};

}  // namespace Vandrel
