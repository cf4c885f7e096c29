#pragma once

#include "engine/http.h"

namespace Vandrel {

// For Http::PutBetween: the game's own server as one that doesn't know repeated requests, and so does again what comes again.
// `hear` gives what the game gets to hear.
inline Http::Between Forgetful(Http::Between hear) {
    return [hear = std::move(hear)](const HttpCall& call, const Observable<HttpAnswer>& answer) {
        const auto without = [](auto message, const char* header) {
            std::erase_if(message.headers, [header](const auto& one) { return one.first == header; });
            return message;
        };
        const HttpCall nameless = without(call, "Jxv-Request-Id");
        if (nameless.headers.size() < call.headers.size()) return Http::Send(nameless);  // which comes here again
        return hear(call, answer).Select([without](const HttpAnswer& one) { return without(one, "Jxv-Repeated-Requests"); });
    };
}

}  // namespace Vandrel
