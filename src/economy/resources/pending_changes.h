#pragma once

#include "economy/user_resources.h"
#include "streams/time.h"

namespace Vandrel {
class IUserPlayerPrefs;
}

namespace Vandrel::Economy {

// A change on its way. Sent again with the same id it's applied once.
struct ResourceChange {
    std::string RequestId, UserId;
    std::vector<ModifyResourceEvent> Events;
    // Somebody waits, or waited, for the answer. Found here after that it is a purchase of which the player got nothing:
    // should it have gone through, it is taken back.
    bool Awaited = false;
    // What the player owned when it went out to a server that would apply it again. By that it shows whether it has counted.
    Maybe<std::vector<QlvUserResource>> Before;
    Maybe<DateTime> AtItUntil;  // that server gives up by then
    ResourceChange Opposite() const;
    bool HasCounted(const std::vector<QlvUserResource>& now) const;
    bool HasChangedNothing(const std::vector<QlvUserResource>& now) const;  // else something has, maybe not this
    bool MayStillCount() const;

private:
    std::map<std::string, std::int64_t> WhatTells() const;
};

// The player's changes that the backend hasn't decided yet. They outlive the program.
class PendingChanges {
public:
    explicit PendingChanges(std::shared_ptr<IUserPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    void Add(const ResourceChange& change);
    void Remove(const std::string& requestId);
    void Change(const std::string& requestId, const std::function<void(ResourceChange&)>& change);
    Maybe<ResourceChange> Find(const std::string& requestId) const;
    Maybe<ResourceChange> First(const std::string& userId, const std::set<std::string>& except) const;
    void NoteAccepted(const ResourceChange& accepted);  // so that nobody takes it for one of those in doubt

private:
    std::vector<ResourceChange> Load() const;
    void Store(const std::vector<ResourceChange>& changes);
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

}  // namespace Vandrel::Economy
