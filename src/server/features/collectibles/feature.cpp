#include "core/feature.h"

namespace Vandrel::Server {

void CollectiblesFeature(Registration& server) {
    server.Tables(R"(
        CREATE TABLE IF NOT EXISTS collected (
            user TEXT NOT NULL, item TEXT NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (user, item)) WITHOUT ROWID;
    )");
}

}  // namespace Vandrel::Server
