#pragma once

#include "backend/web_client.h"
#include "board/stars.h"
#include "hex/board_entry.h"
#include "streams/lifetime.h"

namespace Vandrel::Board {

class IStarsRepository {
public:
    virtual ~IStarsRepository() = default;
    virtual void SaveWonStarsFor(int levelNumber, int starsWon, int boardId) = 0;
    virtual std::vector<StarsByLevel> GetAllStars() = 0;
    virtual void Reset() = 0;
};
class InMemoryStarsRepository final : public IStarsRepository {
public:
    void SaveWonStarsFor(int levelNumber, int starsWon, int boardId) override;
    std::vector<StarsByLevel> GetAllStars() override { return _stars; }
    void Reset() override { _stars.clear(); }

private:
    std::vector<StarsByLevel> _stars;
};

class BackendTileStars {
public:
    BackendTileStars(std::shared_ptr<IWebClient> webClient, std::function<std::string()> userId)
        : _webClient(std::move(webClient)), _userId(std::move(userId)) {}
    Observable<std::vector<StarsByLevel>> GetAllStars() const;
    Observable<Unit> SaveWonStarsFor(const StarsByLevel& stars) const;

private:
    std::shared_ptr<HttpWebRequest> Request(HttpMethod method) const;
    std::shared_ptr<IWebClient> _webClient;
    std::function<std::string()> _userId;
};

class LevelStarsService final : public ILevelStarsService {
public:
    LevelStarsService(std::shared_ptr<IStarsRepository> stars, std::shared_ptr<BackendTileStars> backend,
                      std::shared_ptr<Hex::IHexGameConfigGateway> config)
        : _stars(std::move(stars)), _backend(std::move(backend)), _config(std::move(config)) {}
    void SaveStarsFor(int levelNumber, int starsWon, int boardId) override;
    Observable<int> GetStarsFor(int levelNumber) override;
    Observable<Unit> Initialize() override;
    Observable<std::vector<StarsByLevel>> GetAllStarsInMemory() override;

private:
    int StarsOf(int levelNumber);
    std::shared_ptr<IStarsRepository> _stars;
    std::shared_ptr<BackendTileStars> _backend;
    std::shared_ptr<Hex::IHexGameConfigGateway> _config;
    Lifetime _life;
};

// Stars won on a stretch of levels, both ends included.
class StarsIntervalCalculator {
public:
    explicit StarsIntervalCalculator(std::shared_ptr<ILevelStarsService> stars) : _stars(std::move(stars)) {}
    Observable<int> GetWonStars(int fromLevel, int toLevel);

private:
    std::shared_ptr<ILevelStarsService> _stars;
};

}  // namespace Vandrel::Board
