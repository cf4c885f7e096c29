#include "topics/topic_pools.h"

#include "backend/game_settings.h"
#include "backend/player_prefs.h"
#include "foundation/collections.h"
#include "foundation/numbers.h"

namespace Vandrel::Collectibles {
namespace {

using Topics = std::vector<TopicDefinition>;

constexpr const char* FavoriteTopicKey = "favorite_topic_id";

bool Has(const Topics& topics, const TopicDefinition& topic) { return std::find(topics.begin(), topics.end(), topic) != topics.end(); }

}  // namespace

void PlayerPrefsFavoriteTopicRepository::Save(const std::string& topicId) { _prefs->Set(FavoriteTopicKey, topicId); }
std::string PlayerPrefsFavoriteTopicRepository::Get() const { return _prefs->GetString(FavoriteTopicKey, ""); }

void RandomTopicPoolStrategy::SetTopics(const Topics& topics) {
    if (topics == _topics) return;
    _topics = topics;
    std::erase_if(_queue, [&](const TopicDefinition& topic) { return !Has(topics, topic); });
    _table.clear();
    _favourite = Nothing;
}

Topics RandomTopicPoolStrategy::Deal(int amount, const Topics& except) {
    const auto fits = [&](const TopicDefinition& topic) { return !Has(except, topic); };
    if (std::count_if(_queue.begin(), _queue.end(), fits) < amount) {
        Topics others;
        std::copy_if(_topics.begin(), _topics.end(), std::back_inserter(others), [&](const TopicDefinition& topic) { return !Has(_queue, topic); });
        Shuffle(others);
        std::stable_partition(others.begin(), others.end(), [&](const TopicDefinition& topic) { return !Has(_table, topic); });
        _queue.insert(_queue.end(), others.begin(), others.end());
    }
    Topics dealt;
    std::erase_if(_queue, [&](const TopicDefinition& topic) {
        const bool isNext = int(dealt.size()) < amount && fits(topic);
        if (isNext) dealt.push_back(topic);
        return isNext;
    });
    return dealt;
}

Topics RandomTopicPoolStrategy::GetRandomTopics(int amount) {
    _table = Deal(amount, _favourite ? Topics{*_favourite} : Topics{});
    return _table;
}

Maybe<TopicDefinition> RandomTopicPoolStrategy::GetFavoriteTopic() { return _favourite = FetchFavouriteTopic(); }

Maybe<TopicDefinition> RandomTopicPoolStrategy::DrawFavourite() {
    const Topics drawn = Deal(1, _table);
    return drawn.empty() ? Maybe<TopicDefinition>() : drawn.front();
}

LastSelectedTopicAsFavoritePoolStrategy::LastSelectedTopicAsFavoritePoolStrategy(PlayerPrefsFavoriteTopicRepository favourites,
                                                                                 std::shared_ptr<IGameSettingsService> settings)
    : _favourites(std::move(favourites)), _settings(std::move(settings)) {
    EventsProvider::On<TopicSelectedEvent>().Subscribe(
        _life, [this](const std::shared_ptr<const TopicSelectedEvent>& selected) { _favourites.Save(selected->SelectedTopic.IdWithoutLanguage()); });
}

Maybe<TopicDefinition> LastSelectedTopicAsFavoritePoolStrategy::Find(const std::string& idWithoutLanguage) const {
    for (const TopicDefinition& topic : All())
        if (topic.IdWithoutLanguage() == idWithoutLanguage) return topic;
    return Nothing;
}

Maybe<TopicDefinition> LastSelectedTopicAsFavoritePoolStrategy::FetchFavouriteTopic() {
    if (const Maybe<TopicDefinition> chosen = Find(_favourites.Get())) return chosen;
    if (!Find(_first)) _first = FirstFavourite();
    return Find(_first);
}

std::string LastSelectedTopicAsFavoritePoolStrategy::FirstFavourite() {
    std::vector<std::string> configured = Split(_settings->GetString("default_favorite_topics_ids", ""), ',');
    Shuffle(configured);
    for (const std::string& id : configured)
        if (Find(id)) return id;
    const Maybe<TopicDefinition> any = DrawFavourite();
    return any ? any->IdWithoutLanguage() : "";
}

}  // namespace Vandrel::Collectibles
