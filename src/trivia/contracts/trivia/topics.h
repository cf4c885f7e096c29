#pragma once

#include "engine/asset.h"
#include "foundation/accessor.h"
#include "streams/observable.h"
#include "trivia/question.h"

namespace Vandrel::Trivia {

// Questions of a topic: an id such as "history_en", which ends in its language.
class ITopicQuestionService {
public:
    virtual ~ITopicQuestionService() = default;
    virtual Observable<QuestionPtr> GetQuestionFor(const std::string& topic) = 0;
    virtual void MarkAnswered(const std::string& questionId, const std::string& topic, bool answeredCorrect) = 0;
    virtual void CleanQuestionRepositories() = 0;
};

void ReadField(QuestionCategory& to, const std::string& word, const FieldSource&);  // its name, in assets

// How a topic looks: the key of its name, its picture, and the category whose colours it wears.
struct TopicConfiguration {
    std::string Id, Tid;
    Sprite Icon;
    QuestionCategory Category = QuestionCategory::Geography;
    bool operator==(const TopicConfiguration&) const = default;
};

class TopicsConfiguration final : public Asset {
public:
    TopicsConfiguration() = default;
    TopicsConfiguration(std::vector<TopicConfiguration> configurations, TopicConfiguration defaultConfiguration)
        : _configurations(std::move(configurations)), _defaultConfiguration(std::move(defaultConfiguration)) {}

    TopicConfiguration GetTopicOrDefault(const std::string& id) const;
    const std::vector<TopicConfiguration>& All() const { return _configurations; }  // by id without language
    const TopicConfiguration& Default() const { return _defaultConfiguration; }
    void OnLoaded() override;  // throws unless there is one of each for each topic

private:
    std::vector<std::string> _ids = Field("ids", &_ids);  // without language
    std::vector<std::string> _tids = Field("tids", &_tids);
    std::vector<Sprite> _icons = Field("icons", &_icons);
    std::vector<QuestionCategory> _categories = Field("categories", &_categories);
    std::string _defaultTid = Field("defaultTid", &_defaultTid);
    Sprite _defaultIcon = Field("defaultIcon", &_defaultIcon);
    std::vector<TopicConfiguration> _configurations;
    TopicConfiguration _defaultConfiguration;
};

class ITopicsConfigurationStrategy {
public:
    virtual ~ITopicsConfigurationStrategy() = default;
    virtual std::shared_ptr<TopicsConfiguration> Get() = 0;
};

}  // namespace Vandrel::Trivia

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Trivia::ITopicsConfigurationStrategy> TopicsConfigurationStrategyProvider{
    "ServiceProvider.TopicsConfigurationStrategyProvider"};
}
