#pragma once

namespace Vandrel {

// Answers on the loopback interface with what a test has prepared, in order, and remembers what it was asked. Once the
// answers are used up it closes connections without a word.
class ScriptedServer {
public:
    struct Answer {
        int status = 200;
        std::string body;
        std::string header;  // "Name: value"
    };
    struct Asked {
        std::string line;  // "GET /path HTTP/1.1"
        std::string head, body;
        bool Has(const std::string& header) const { return head.find("\r\n" + header + "\r\n") != std::string::npos; }
    };

    explicit ScriptedServer(std::vector<Answer> answers);
    ~ScriptedServer();
    std::string Url() const;
    std::vector<Asked> Requests() const;

private:
    struct Inside;
    std::unique_ptr<Inside> _inside;
};

}  // namespace Vandrel
