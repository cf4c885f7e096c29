#pragma once

#include "streams/observable.h"

namespace Vandrel {

class IApiTimeService {
public:
    virtual ~IApiTimeService() = default;
    virtual Observable<DateTime> GetUtcNow() = 0;  // the server's, once; the device's when the server can't be asked
    virtual DateTime GetLocalUtcNow() = 0;         // the device's
};

class IServerTime {
public:
    virtual ~IServerTime() = default;
    virtual Observable<DateTime> GetUtcTime(const std::string& accountId) = 0;
};

class ILocalTime {
public:
    virtual ~ILocalTime() = default;
    virtual DateTime GetUtcTime() = 0;
};

// The device's local time, for dates that follow the player's calendar.
class ITimeProvider {
public:
    virtual ~ITimeProvider() = default;
    virtual DateTime Now() = 0;
    virtual DateTime Today() = 0;  // its midnight
};

class LocalTime final : public ILocalTime {
public:
    DateTime GetUtcTime() override;
};

class LocalTimeProvider final : public ITimeProvider {
public:
    DateTime Now() override;
    DateTime Today() override { return Now().Date(); }
};

}  // namespace Vandrel
