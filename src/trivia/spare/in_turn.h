#pragma once

#include "trivia/question.h"
#include "trivia/random.h"

namespace Vandrel::Trivia {

// Each number of its range in turn, whatever is asked for.
class RoundRobinRandomService final : public IRandomService {
public:
    RoundRobinRandomService(int min, int max) : _min(min), _max(max), _current(min) {}
    int GetRandomNumber(int, int) override { return GetRandomNumber(); }
    int GetRandomNumber() override;

private:
    int _min, _max, _current;
};

class ITriviaShuffler {
public:
    virtual ~ITriviaShuffler() = default;
    virtual std::vector<QuestionPtr> GetRandomShuffle(std::vector<QuestionPtr> trivias) = 0;
};
class RandomTriviaShuffler final : public ITriviaShuffler {
public:
    std::vector<QuestionPtr> GetRandomShuffle(std::vector<QuestionPtr> trivias) override;
};

class ICategoryProvider {
public:
    virtual ~ICategoryProvider() = default;
    virtual QuestionCategory Execute() = 0;
};

class CategoryProviderRoundRobin final : public ICategoryProvider {
public:
    explicit CategoryProviderRoundRobin(std::vector<QuestionCategory> categories) : _categories(std::move(categories)) {}
    QuestionCategory Execute() override;

private:
    std::vector<QuestionCategory> _categories;
    std::size_t _next = 0;
};

// Categories that can be announced before they are used.
class ICategoryProviderService {
public:
    virtual ~ICategoryProviderService() = default;
    virtual std::vector<QuestionCategory> GetAndCache(int quantity) = 0;
    virtual QuestionCategory GetNext() = 0;  // the oldest announced one, else a new one
};

class CategoryProviderService final : public ICategoryProviderService {
public:
    explicit CategoryProviderService(std::shared_ptr<ICategoryProvider> provider) : _provider(std::move(provider)) {}
    std::vector<QuestionCategory> GetAndCache(int quantity) override;
    QuestionCategory GetNext() override;

private:
    std::shared_ptr<ICategoryProvider> _provider;
    std::vector<QuestionCategory> _announced;
};

}  // namespace Vandrel::Trivia
