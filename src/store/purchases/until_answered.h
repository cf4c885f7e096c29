#pragma once

#include "backend/web_client.h"

namespace Vandrel::Store {

// An answer may get lost on its way back. The same request, sent again, counts once, and tells what became of it.
Observable<HttpWebResponse> UntilAnswered(const Observable<HttpWebResponse>& request);

}  // namespace Vandrel::Store
