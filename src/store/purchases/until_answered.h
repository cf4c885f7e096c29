#pragma once

#include "backend/web_client.h"

namespace Vandrel::Store {

constexpr int RequestPatience = 5;  // seconds, for each try: the player waits for it

// An answer may get lost on its way back. The same request, sent again, counts once, and tells what became of it.
Observable<HttpWebResponse> UntilAnswered(const Observable<HttpWebResponse>& request);

}  // namespace Vandrel::Store
