#pragma once

#include "texts/translator.h"

namespace Vandrel {
class IWebClient;
}

namespace Vandrel::Translation {

class NoLocalizationsForGameException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};
class LocalizationVersionNotFoundException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Merges the texts that the platform has for a game into the current translator.
class PlatformTranslatorUpdater final {
public:
    PlatformTranslatorUpdater(std::shared_ptr<IWebClient> webClient, std::string gameId, std::string platformApi);
    Observable<Unit> Update(const std::string& language);

private:
    std::shared_ptr<IWebClient> _webClient;
    std::string _gameId, _platformApi;
};

}  // namespace Vandrel::Translation
