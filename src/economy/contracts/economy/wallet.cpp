#include "economy/wallet.h"

namespace Vandrel::Economy {
namespace {
constexpr const char* names[] = {"coins", "lives", "bombPowerUp", "rightAnswerPowerUp", "noAds"};
}

const char* NameOf(KvrResource resource) { return names[static_cast<int>(resource)]; }

Maybe<KvrResource> ParseKvrResource(const std::string& name) {
    for (int i = 0; i < 5; ++i)
        if (name == names[i]) return static_cast<KvrResource>(i);
    return {};
}

}  // namespace Vandrel::Economy
