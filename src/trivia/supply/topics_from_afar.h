#pragma once

#include "streams/lifetime.h"
#include "trivia/question_service.h"
#include "trivia/topics.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Trivia {

// Looks that a server tells, for topics that came after this game; its own ones hold where it tells none.
class AddressableTopicsConfigurationStrategy final : public ITopicsConfigurationStrategy {
public:
    using Download = std::function<Observable<std::string>()>;  // of the table that names them
    AddressableTopicsConfigurationStrategy(Download download, std::shared_ptr<IImageService> images)
        : _download(std::move(download)), _images(std::move(images)) {}
    static Download From(const std::string& address);
    void LoadAssetAsync(const std::shared_ptr<TopicsConfiguration>& own);  // once
    std::shared_ptr<TopicsConfiguration> Get() override { return _loaded; }  // null until it has come

private:
    Download _download;
    std::shared_ptr<IImageService> _images;
    bool _isLoading = false;
    std::shared_ptr<TopicsConfiguration> _loaded;
    Lifetime _life;
};

// The first request decides, for as long as the game runs, whether looks from afar are wanted.
class TopicsConfigurationStrategyProvider final : public ITopicsConfigurationStrategy {
public:
    TopicsConfigurationStrategyProvider(std::shared_ptr<ITopicsConfigurationStrategy> local,
                                        std::shared_ptr<AddressableTopicsConfigurationStrategy> addressables,
                                        std::shared_ptr<IGameSettingsService> settings)
        : _local(std::move(local)), _addressables(std::move(addressables)), _settings(std::move(settings)) {}
    std::shared_ptr<TopicsConfiguration> Get() override;

private:
    std::shared_ptr<ITopicsConfigurationStrategy> _local;
    std::shared_ptr<AddressableTopicsConfigurationStrategy> _addressables;
    std::shared_ptr<IGameSettingsService> _settings;
    Maybe<bool> _fromAfar;
};

}  // namespace Vandrel::Trivia
