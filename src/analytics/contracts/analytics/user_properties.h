#pragma once

#include "foundation/accessor.h"
#include "json/value.h"
#include "streams/observable.h"
#include "streams/time.h"

// Facts about the player that analytics keeps beside the events.
namespace Vandrel::Analytics {

// Their names, as reports read them.
struct UserPropertyKeys {
    static constexpr const char* USERNAME = "username";
    static constexpr const char* AGE = "age";
    static constexpr const char* GENDER = "gender";
    static constexpr const char* EMAIL = "email";
    static constexpr const char* IS_SOCIAL = "is_social";
    static constexpr const char* IS_BUYER = "is_buyer";
    static constexpr const char* JOIN_DATE = "join_date";
    static constexpr const char* DAYS_SINCE_JOIN = "days_since_join";
    static constexpr const char* DAYS_SINCE_INSTALL = "days_since_install";
    static constexpr const char* DAYS_SINCE_LAST_INSTALL = "days_since_last_install";
    static constexpr const char* REGISTRATION_TYPE = "registration_type";
    static constexpr const char* APPSFLYER_MEDIA_SOURCE = "appsflyer_media_source";
    static constexpr const char* IS_PRO = "is_pro";
    static constexpr const char* AB_TEST_GROUP = "ab_test_group";
    static constexpr const char* IDFA_STATUS = "idfa_status";
    static constexpr const char* TAGS = "tags";
    static constexpr const char* MOD_1000 = "mod_1000";
    static constexpr const char* COINS_BALANCE = "coins_balance";
    static constexpr const char* LIVES_BALANCE = "lives_balance";
    static constexpr const char* GEMS_BALANCE = "gems_balance";
    static constexpr const char* TUTORIAL_FINISHED = "tutorial_finished";
    static constexpr const char* LEVEL = "level";
    static constexpr const char* FRIENDS_QUANTITY = "friends_qty";
    static constexpr const char* LANGUAGE_DEVICE = "language_device";
    static constexpr const char* LANGUAGE_APP = "language_app";
    static constexpr const char* ENVIRONMENT = "environment";

    static constexpr const char* ARENAS_UNLOCKED = "arenas_unlocked";
    static constexpr const char* BI_TAGS = "bi_tags";
    static constexpr const char* USE_NEW_SERVICE_QUESTION = "use_new_service_questions";
    static constexpr const char* REGION_APP = "region_app";
    static constexpr const char* USER_CREATION_DATE = "user_creation_date";
    static constexpr const char* ACTIVE_TOPIC_MISSIONS = "active_topics_mis";
    static constexpr const char* USER_ID = "user_id";
    static constexpr const char* FACEBOOK_NAME = "facebook_name";
    static constexpr const char* CUMULATIVE_DAYS = "cumulative_days";
    static constexpr const char* PENDING_MATCHES = "pending_matches";
    static constexpr const char* PENDING_BOT_MATCHES = "pending_bot_matches";
    static constexpr const char* HIGHSCORE = "highscore";
};

// Facts from which some of those properties are worked out, kept on the device for each player: "is_social" (a bool),
// "user_creation_date" (a date), "bi_tags". "days_since_install" (the date of the installation) is the device's.
class IUserPropertiesRepository {
public:
    virtual ~IUserPropertiesRepository() = default;
    virtual void Put(const std::string& key, const JsonValue& value) = 0;
    virtual Maybe<JsonValue> Get(const std::string& key) = 0;
    virtual void Forget(const std::string& userId) = 0;  // what is known of that player; the device's facts stay

    void PutDate(const std::string& key, DateTime date) { Put(key, date.ToIso()); }
    Maybe<DateTime> GetDate(const std::string& key) {
        return Get(key).SelectMany([](const JsonValue& value) { return value.IsString() ? DateTime::Parse(value.AsString()) : Maybe<DateTime>(); });
    }
};

class IStoreUserProperties {
public:
    virtual ~IStoreUserProperties() = default;
    virtual Observable<Unit> Execute() = 0;
};

}  // namespace Vandrel::Analytics

namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Analytics::IUserPropertiesRepository> UserPropertiesRepository{"RepositoryProvider.UserPropertiesRepository"};
}
namespace Vandrel::ActionsProvider {
// Steps of what is loaded for a player.
inline constexpr Accessor<Analytics::IStoreUserProperties> SetUserProperties{"ActionsProvider.SetUserProperties"};
inline constexpr Accessor<Analytics::IStoreUserProperties> StoreBIUserProperties{"ActionsProvider.StoreBIUserProperties"};
inline constexpr Accessor<Analytics::IStoreUserProperties> InstallConversionValue{"ActionsProvider.InstallConversionValue"};
}  // namespace Vandrel::ActionsProvider
