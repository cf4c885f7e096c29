#pragma once

// Starts the server inside the program and writes its address into the settings, unless they name another one. It ends
// with the program. In tours, `server off` and `server on` break and mend its connections, `server damaged` and
// `server emptied` what it keeps.
void StartOwnServer();
