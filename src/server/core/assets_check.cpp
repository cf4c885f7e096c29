/*
 * Looks for faults in the game's assets by letting the economy and then each feature read them
 * through a Registration that drops tables and endpoints, runs long checks at once and gathers
 * each distinct error for the caller.
 */
#include "server/assets_check.h"

#include "core/feature.h"

namespace Vandrel::Server {

namespace {

// A server that only reads: it has no players, and answers nobody.
class Reader final : public Registration {
public:
    explicit Reader(const std::string& assets) : _assets(assets) {}

    const std::string& Assets() const override { return _assets; }
    const std::string& Data() const override { return _nowhere; }
    const std::string& Pictures() const override { return _nowhere; }
    void Tables(const char*) override {}
    void Endpoint(const char*, const char*, Access, Handler) override {}
    void OnCheck(const std::function<void(const std::function<void(const JsonError&)>& wrong)>& check) override {
        check([this](const JsonError& error) { Add(error); });
    }

    // Each read gets a try of its own, so a broken asset doesn't hide the faults of the features
    // after it. Within one read the first exception ends it; a check from OnCheck can tell of
    // several faults before that.
    void Try(const std::function<void()>& read) {
        try {
            read();
        } catch (const JsonError& error) {
            Add(error);
        } catch (const std::exception& error) {
            Add({"Server", 1, error.what()});
        }
    }
    std::vector<JsonError> Faults;

private:
    // Several features read the levels.
    void Add(const JsonError& error) {
        // Two errors count as the same when their texts are equal.
        const auto same = [&](const JsonError& other) { return std::string_view(other.what()) == error.what(); };
        if (std::none_of(Faults.begin(), Faults.end(), same)) Faults.push_back(error);
    }

    const std::string _assets, _nowhere = "/dev/null";
};

}  // namespace

std::vector<JsonError> FaultsInAssets(const std::string& assets) {
    Reader reader(assets);
    reader.Try([&] { Economy::From(reader.ReadAsset("Server/economy.json")); });
    for (const Feature feature : AllFeatures()) reader.Try([&] { feature(reader); });
    return reader.Faults;
}

}  // namespace Vandrel::Server
