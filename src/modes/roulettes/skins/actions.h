#pragma once

#include "missions/feedback.h"
#include "modes/roulette_skins.h"
#include "roulettes/skins/services.h"

namespace Vandrel {
class IGameSettingsService;
class IUserPlayerPrefs;
namespace Analytics {
class IEventTagger;
}
}  // namespace Vandrel

namespace Vandrel::Modes::Roulettes {

class GetCustomRoulettesConfig final : public IGetCustomRoulettesConfig {
public:
    GetCustomRoulettesConfig(std::shared_ptr<Collectibles::ICollectiblesConfigRepository> repository,
                             std::shared_ptr<Collectibles::ICollectiblesConfigService> service)
        : _repository(std::move(repository)), _service(std::move(service)) {}
    Observable<Skins> Execute() override;

private:
    std::shared_ptr<Collectibles::ICollectiblesConfigRepository> _repository;
    std::shared_ptr<Collectibles::ICollectiblesConfigService> _service;
};

class GetUserRoulettes final : public IGetUserRoulettes {
public:
    GetUserRoulettes(std::shared_ptr<Collectibles::IUserCollectiblesRepository> repository, std::shared_ptr<UserRoulettesService> service,
                     std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<IGetCustomRoulettesConfig> catalogue)
        : _repository(std::move(repository)), _service(std::move(service)), _settings(std::move(settings)), _catalogue(std::move(catalogue)) {}
    Observable<Skins> Execute() override;
    Observable<Skins> ForceExecute() override;

private:
    Observable<Skins> Fetch();
    std::shared_ptr<Collectibles::IUserCollectiblesRepository> _repository;
    std::shared_ptr<UserRoulettesService> _service;
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<IGetCustomRoulettesConfig> _catalogue;
};

class GetCustomRoulette final : public Collectibles::IGetCollectible {
public:
    GetCustomRoulette(std::shared_ptr<ILastCustomRoulettePrefabRepository> lastRoulette, std::shared_ptr<IWebRequestService> webRequestService)
        : _lastRoulette(std::move(lastRoulette)), _webRequestService(std::move(webRequestService)) {}
    Observable<TemplateRef> Execute(const std::string& customRouletteId) override;

private:
    std::shared_ptr<ILastCustomRoulettePrefabRepository> _lastRoulette;
    std::shared_ptr<IWebRequestService> _webRequestService;
};

class GetCustomRouletteForReward final : public IGetCustomRouletteForReward {
public:
    GetCustomRouletteForReward(std::shared_ptr<IWebRequestService> webRequestService, std::shared_ptr<ILastRouletteUnlockedRepository> lastUnlocked)
        : _webRequestService(std::move(webRequestService)), _lastUnlocked(std::move(lastUnlocked)) {}
    void Execute(const std::string& rouletteId) override;

private:
    std::shared_ptr<IWebRequestService> _webRequestService;
    std::shared_ptr<ILastRouletteUnlockedRepository> _lastUnlocked;
    Lifetime _life;
};

class GetCustomRoulettePreview final : public Collectibles::IGetCollectiblePreview {
public:
    GetCustomRoulettePreview(std::shared_ptr<Collectibles::ICollectiblePreviewRepository> repository,
                             std::shared_ptr<Collectibles::IGetCollectiblePreviewService> service)
        : _repository(std::move(repository)), _service(std::move(service)) {}
    Observable<Sprite> Execute(const std::string& rouletteId) override;

private:
    std::shared_ptr<Collectibles::ICollectiblePreviewRepository> _repository;
    std::shared_ptr<Collectibles::IGetCollectiblePreviewService> _service;
};

class GetRoulettePreviewsForMissions final : public IGetRoulettePreviewsForMissions {
public:
    GetRoulettePreviewsForMissions(std::function<Observable<Missions::WQOMission>()> missions,
                                   std::shared_ptr<Collectibles::IGetCollectiblePreview> preview)
        : _missions(std::move(missions)), _preview(std::move(preview)) {}
    void Execute() override;

private:
    std::function<Observable<Missions::WQOMission>()> _missions;
    std::shared_ptr<Collectibles::IGetCollectiblePreview> _preview;
};

class LoadRoulettes final : public ILoadRoulettes {
public:
    struct Sources {
        std::shared_ptr<IGameSettingsService> Settings;
        std::shared_ptr<IUserPlayerPrefs> Preferences;
        std::shared_ptr<ILastRouletteUnlockedRepository> LastUnlocked;
        std::shared_ptr<IGetCustomRouletteForReward> ForReward;
        std::shared_ptr<IGetRoulettePreviewsForMissions> PreviewsForMissions;
        std::shared_ptr<IGetCustomRoulettesConfig> Catalogue;
        std::shared_ptr<Collectibles::ISelectedCollectibleRepository> Selected;
        std::shared_ptr<Collectibles::IGetCollectible> Roulette;
        std::shared_ptr<Collectibles::IGetCollectiblePreview> Preview;
        std::shared_ptr<IGetUserRoulettes> Owned;
        std::shared_ptr<Analytics::IEventTagger> Tagger;
    };
    explicit LoadRoulettes(std::function<Sources()> sources) : _sources(std::move(sources)) {}
    void Execute() override;

private:
    std::function<Sources()> _sources;
};

}  // namespace Vandrel::Modes::Roulettes
