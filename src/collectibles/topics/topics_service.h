#pragma once

#include "foundation/cache.h"
#include "topics/topic_pools.h"

namespace Vandrel {
class IWebClient;
namespace Board {
class IPlayerGateway;
}
}  // namespace Vandrel

namespace Vandrel::Collectibles {

// The server failed; the message is what it said.
class TopicsException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class TopicsGateway {
public:
    TopicsGateway(std::shared_ptr<IWebClient> webClient, std::function<std::string()> getLanguage, std::function<std::string()> getCountry)
        : _webClient(std::move(webClient)), _getLanguage(std::move(getLanguage)), _getCountry(std::move(getCountry)) {}
    Observable<std::vector<TopicDefinition>> Get() const;

private:
    std::shared_ptr<IWebClient> _webClient;
    std::function<std::string()> _getLanguage, _getCountry;
};

// The few topics that newcomers choose from, without language; empty: all.
class FtueTopicsGateway {
public:
    FtueTopicsGateway(std::function<std::string()> getCurrentLanguage, std::shared_ptr<IGameSettingsService> settings,
                      std::function<std::string()> getCurrentRegion)
        : _getCurrentLanguage(std::move(getCurrentLanguage)), _settings(std::move(settings)), _getCurrentRegion(std::move(getCurrentRegion)) {}
    std::vector<std::string> GetCurrentLanguageTopics() const;

private:
    std::function<std::string()> _getCurrentLanguage;
    std::shared_ptr<IGameSettingsService> _settings;
    std::function<std::string()> _getCurrentRegion;
};

// Keeps the list until the language changes.
class TopicsService final : public ITopicsService {
public:
    TopicsService(TopicsGateway gateway, std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<Board::IPlayerGateway> playerGateway,
                  FtueTopicsGateway getFtueTopics, PlayerPrefsFavoriteTopicRepository favourites);
    Observable<Unit> Initialize() override { return _cache.Read().AsUnit(); }
    Observable<std::shared_ptr<ITopicPoolStrategy>> GetTopicPool() override;

private:
    std::vector<TopicDefinition> GetFtueTopics(std::vector<TopicDefinition> topics) const;
    FavoriteTopicStrategy Strategy() const;

    ReactiveCache<std::vector<TopicDefinition>> _cache;
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Board::IPlayerGateway> _playerGateway;
    FtueTopicsGateway _getFtueTopics;
    std::map<FavoriteTopicStrategy, std::shared_ptr<ITopicPoolStrategy>> _pools;  // what they dealt stays dealt
    Lifetime _life;
};

}  // namespace Vandrel::Collectibles
