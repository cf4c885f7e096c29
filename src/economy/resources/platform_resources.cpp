#include "resources/platform_resources.h"

#include "backend/http_errors.h"
#include "platform/services.h"

namespace Vandrel::Economy {
namespace {

std::string MessageOf(const std::exception_ptr& source, const std::string& userId, const std::vector<Platform::UserResourceOperation>& operations) {
    std::string list = "|";
    for (const auto& operation : operations)
        list += " [" + operation.Action + "] for resource [" + operation.ResourceName() + "] by amount of [" +
                std::to_string(operation.ResourceAmount()) + "] |";
    return "Source error: " + TextOf(source) + ". The error was on UserResourcesService for user " + userId + " with this operations: " + list + ".";
}

}  // namespace

std::vector<QlvUserResource> QlvResourceMapper::ToQlvResources(const std::vector<Platform::UserResource>& resources) {
    std::vector<QlvUserResource> mapped;
    for (const auto& [name, amount, remaining] : resources)
        mapped.push_back({name, amount, remaining.Select([](std::int64_t milliseconds) { return milliseconds / 1000; })});
    return mapped;
}

std::vector<Platform::UserResourceOperation> QlvResourceMapper::ToUserResourceOperationList(const std::vector<QlvUserResource>& resources,
                                                                                            ResourceEventOperation operation) {
    std::vector<Platform::UserResourceOperation> operations;
    for (const QlvUserResource& resource : resources)
        operations.push_back(
            {{resource.Name, resource.Amount, resource.RemainingTime}, operation == ResourceEventOperation::Increment ? "increment" : "decrement"});
    return operations;
}

UserResourceException::UserResourceException(const std::exception_ptr& source, const std::string& userId,
                                             const std::vector<Platform::UserResourceOperation>& operations)
    : std::runtime_error(MessageOf(source, userId, operations)), Source(source), Refused(IsFinal(source)) {}

Observable<std::vector<QlvUserResource>> QlvUserResourcesService::SyncUserResources(const std::string& userId) const {
    return _platform->SyncUserResources(userId).Select(QlvResourceMapper::ToQlvResources);
}

Observable<Unit> QlvUserResourcesService::ModifyResources(const std::vector<Platform::UserResourceOperation>& operations, const std::string& userId,
                                                          const std::string& requestId) const {
    const auto platform = _platform;
    // The platform changes only resources that it has read before.
    const auto read = platform->HasResources() ? Observable<Unit>::Return(Unit()) : platform->SyncUserResources(userId).AsUnit();
    return read.SelectMany([=] { return platform->ModifyResources(operations, userId, requestId); }).Catch([=](const std::exception&) {
        return Observable<Unit>::Throw(UserResourceException(std::current_exception(), userId, operations));
    });
}

}  // namespace Vandrel::Economy
