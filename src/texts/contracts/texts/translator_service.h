#pragma once

#include "foundation/event.h"
#include "texts/translator.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Translation {

// Which language the player gets: the one chosen before, else the machine's if it is offered, else English.
class PlatformTranslatorService final : public ITranslatorService {
public:
    PlatformTranslatorService(std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<IGameSettingsService> gameSettingsService);
    void Initialize() override;
    std::string GetLanguage() override;
    void SetLanguage(const std::string& language) override;
    std::vector<std::string> GetAllLanguages() override;
    std::string GetLanguageLocalizationKey(const std::string& language) override;

private:
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IGameSettingsService> _gameSettingsService;
};

}  // namespace Vandrel::Translation
