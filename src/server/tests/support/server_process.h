#pragma once

#include "json/value.h"

#include <cstdint>
#include <functional>
#include <string>

// A server in a process of its own, on a data folder that outlives it, with a clock that the test sets.
class ServerProcess {
public:
    ServerProcess();
    ~ServerProcess();

    void Kill();  // kill -9; the next request starts another one on the same data
    void KillAfter(int microseconds, const std::function<void()>& meanwhile);
    void Pass(std::int64_t seconds);

    struct Answer {
        int status = 0;
        std::string text;
        Vandrel::JsonValue Json() const { return Vandrel::JsonValue::Parse(text); }
    };
    Answer Send(const std::string& method, const std::string& path, const std::string& body = "", const std::string& token = "",
                const std::string& requestId = "");
    std::string SendRaw(const std::string& bytes);  // what came back until the connection closed

    const std::string& Folder() const { return _folder; }

private:
    void Start();

    std::string _folder;
    std::int64_t* _now;  // shared with the process
    int _process = 0;
    int _port = 0;
};
