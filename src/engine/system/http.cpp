/*
 * Sends HTTP calls and brings their answers back to whoever subscribed. A call gets a ticket, its
 * emitter is put in a map under that number, and the transfer carries the number alone. When the
 * transfer is done, Work::Finish passes the result to Deliver, which looks the ticket up and
 * answers or fails the emitter. Whoever takes the ticket out of the map first, Deliver or the end
 * of the subscription, settles the call.
 */
#include "engine/http.h"

#include <ifaddrs.h>
#include <net/if.h>

#include "streams/scheduler.h"
#include "system/transfers.h"

namespace Vandrel {

namespace {

// Who waits for which transfer. Emitters stay on the main thread; transfers know them by number only.
std::map<std::uint64_t, Emitter<HttpAnswer>>& Waiting() {
    static auto& waiting = *new std::map<std::uint64_t, Emitter<HttpAnswer>>;
    return waiting;
}

void Deliver(std::uint64_t ticket, const HttpAnswer& answer, const std::string& failure) {
    auto at = Waiting().find(ticket);
    if (at == Waiting().end()) return;
    Emitter<HttpAnswer> to = at->second;
    // Out of the map before the emitter is called: the AtEnd handler then finds no ticket and
    // doesn't drop a transfer that is already done.
    Waiting().erase(at);
    if (failure.empty()) to.Answer(answer);
    else to.OnError(TransferError(failure, answer.status != Transfers::NeverSent));
}

Http::Between& InBetween() {
    static auto& between = *new Http::Between;
    return between;
}

}  // namespace

void Http::PutBetween(Between between) { InBetween() = std::move(between); }

Observable<HttpAnswer> Http::Send(HttpCall call) {
    const auto answer = Observable<HttpAnswer>::Create([call](const Emitter<HttpAnswer>& to) {
        static std::uint64_t last = 0;
        std::uint64_t ticket = ++last;
        Waiting().emplace(ticket, to);
        auto done = [ticket, work = Work::Begin()](HttpAnswer answer, std::string failure) {
            work.Finish([ticket, answer = std::move(answer), failure = std::move(failure)] { Deliver(ticket, answer, failure); });
        };
        std::uint64_t transfer = Transfers::Shared().Start(call, std::move(done));
        to.AtEnd([ticket, transfer] {
            // The ticket is still there if the subscriber left early. A result that comes in later
            // finds none, and Deliver ignores it.
            if (Waiting().erase(ticket)) Transfers::Shared().Drop(transfer);
        });
    });
    return InBetween() ? InBetween()(call, answer) : answer;
}

bool Http::Reachable(const std::string& url) {
    if (IsLoopback(url)) return true;
    ifaddrs* all = nullptr;
    if (::getifaddrs(&all) != 0) return true;  // let the transfer find out
    bool any = false;
    for (ifaddrs* one = all; one; one = one->ifa_next) {
        // Up and running must be set and loopback clear, so a machine with nothing but its
        // loopback interface counts as offline.
        bool up = (one->ifa_flags & (IFF_UP | IFF_RUNNING | IFF_LOOPBACK)) == (IFF_UP | IFF_RUNNING);
        any |= up && one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    }
    ::freeifaddrs(all);
    return any;
}

}  // namespace Vandrel
