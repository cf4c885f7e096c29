#pragma once

namespace Vandrel {

struct HttpCall;
struct HttpAnswer;

// All HTTP transfers of the program, on one thread of their own that keeps connections open for the next call.
class Transfers {
public:
    // Called on the transfers' thread, once unless dropped; the text is the failure, empty if there is an answer.
    using Done = std::function<void(HttpAnswer answer, std::string failure)>;
    static constexpr int NeverSent = -1;  // the status beside a failure that came before the first byte went out

    static Transfers& Shared();

    std::uint64_t Start(HttpCall call, Done done);
    // Each is sent once the one before it has been answered, so that a server sees them in the same order each time.
    void OneByOne(bool on);
    void Drop(std::uint64_t transfer);  // whatever has become of it; its outcome may still be on its way

private:
    Transfers();
    ~Transfers();

    struct Inside;
    std::unique_ptr<Inside> _inside;
};

bool IsLoopback(const std::string& url);

}  // namespace Vandrel
