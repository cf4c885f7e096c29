/*
 * Turns the hub's events, purchases and player facts into the calls of four analytics services,
 * and hands each call to the shared recorder. The helpers at the top convert property values: as
 * they are, all as text, or as text except for numbers. Events and purchases are written each time
 * they come, while player facts go through a UserState, which holds back what its service already
 * knows. There the id has to be told before the properties, since a new id empties that memory.
 */
#include "services/taggers.h"

#include "analytics/user_properties.h"
#include "engine/application.h"
#include "engine/preferences.h"
#include "foundation/json_record.h"

namespace Vandrel::Analytics {
namespace {

constexpr const char* DeviceKey = "Vandrel.Analytics.Device";

// An unset value (monostate) becomes an empty JsonValue; each other type goes through WriteJson
// and keeps its JSON type, so a list stays a list.
JsonValue AsIs(const PropertyValue& value) {
    return std::visit(
        [](const auto& one) -> JsonValue {
            if constexpr (std::is_same_v<std::remove_cvref_t<decltype(one)>, std::monostate>) return {};
            else return WriteJson(one);
        },
        value);
}

JsonValue Map(const Properties& properties, JsonValue (*convert)(const PropertyValue&) = AsIs) {
    JsonValue map = JsonValue::Object();
    for (const auto& [key, value] : properties.Data()) map.Set(key, convert(value));
    return map;
}

JsonValue Text(const PropertyValue& value) { return TextOf(value); }

// Numbers as they are, all else as text.
JsonValue FirebaseParameter(const PropertyValue& value) {
    // The number 5 stays 5, while true becomes "True" and the list 1, 2.5 becomes "[1,2.5]".
    const JsonValue asIs = AsIs(value);
    return asIs.IsNumber() ? asIs : Text(value);
}

JsonValue Event(const std::string& name, JsonValue properties) { return JsonValue::Object({{"event", name}, {"properties", std::move(properties)}}); }

}  // namespace

// Compares with the value last told under this key, in the form the service gets. The test of
// isNew is needed because try_emplace has just stored the value: without it a first telling would
// look like a repetition and be dropped. The memory goes by key alone, whichever call was used.
void UserState::Tell(const std::string& call, const std::string& key, const JsonValue& value) {
    const auto [told, isNew] = _told.try_emplace(key, value);
    if (!isNew && told->second == value) return;
    told->second = value;
    _recorder->Write(_service, call, JsonValue::Object({{key, value}}));
}

// For the same id nothing happens and the memory stays. Another id empties it, so the Tell calls
// that follow repeat even values that are equal for both players.
void UserState::TellId(const std::string& call, const std::string& id) {
    if (_id == id) return;
    _id = id;
    _told.clear();
    _recorder->Write(_service, call, id);
}

// --- Amplitude ---

AmplitudeTagger::AmplitudeTagger(std::shared_ptr<AnalyticsRecorder> recorder) : _recorder(recorder), _user("amplitude", recorder) {
    _recorder->Write("amplitude", "startSession", {});
    // Made once and kept in the preferences, so later launches report the same device id.
    if (!Preferences::Has(DeviceKey)) Preferences::SetString(DeviceKey, Random::Guid());
    _recorder->Write("amplitude", "setDeviceId", Preferences::GetString(DeviceKey));
}
void AmplitudeTagger::ForgetPlayer() {
    // Replaces the stored id, so that the next launch goes on with the new one.
    Preferences::SetString(DeviceKey, Random::Guid());
    _recorder->Write("amplitude", "regenerateDeviceId", Preferences::GetString(DeviceKey));
    _recorder->Write("amplitude", "clearUserProperties", {});
}
void AmplitudeTagger::TagEvent(const std::string& eventKey, const Properties& properties) {
    _recorder->Write("amplitude", "logEvent", Event(eventKey, Map(properties)));
}
void AmplitudeTagger::RevenueTagEvent(const RevenueProperties& revenue) {
    JsonValue content = JsonValue::Object({{"productId", revenue.ProductId}, {"quantity", revenue.Quantity}, {"price", revenue.Price}});
    // True when both parts are present; the signature isn't checked here. One part without the
    // other is left out.
    const bool verified = revenue.Receipt && revenue.ReceiptSignature;
    if (verified) {
        content.Set("receipt", *revenue.Receipt);
        content.Set("receiptSignature", *revenue.ReceiptSignature);
    }
    _recorder->Write("amplitude", "logRevenue", content);
}
void AmplitudeTagger::UpdateUserInfo(const UserInfo& user) {
    _user.TellId("setUserId", user.Id);
    SetUserProperties(user.UserProperties);
}
void AmplitudeTagger::SetUserProperties(const Properties& properties) {
    for (const auto& [key, value] : properties.Data()) _user.Tell("setUserProperties", key, AsIs(value));
}

// --- Firebase ---

void FirebaseTagger::TagEvent(const std::string& eventKey, const Properties& properties) {
    std::string name = eventKey;
    // "lvl start-1" is told as "lvlstart1".
    std::erase_if(name, [](char c) { return c == ' ' || c == '-'; });
    _recorder->Write("firebase", "logEvent", Event(name, Map(properties, FirebaseParameter)));
}
void FirebaseTagger::UpdateUserInfo(const UserInfo& user) {
    _user.TellId("setUserId", user.Id);
    // Facts are all text here, numbers too: 300 goes as "300".
    for (const auto& [key, value] : user.UserProperties.Data()) _user.Tell("setUserProperty", key, TextOf(value));
}

// --- Braze ---

void BrazeTagger::TagEvent(const std::string& eventKey, const Properties& properties) {
    _recorder->Write("braze", "logCustomEvent", Event(eventKey, Map(properties)));
}
void BrazeTagger::RevenueTagEvent(const RevenueProperties& revenue) {
    _recorder->Write(
        "braze", "logPurchase",
        JsonValue::Object({{"productId", revenue.ProductId}, {"currency", "USD"}, {"price", revenue.Price}, {"quantity", revenue.Quantity}}));
}
void BrazeTagger::UpdateUserInfo(const UserInfo& user) {
    _user.TellId("changeUser", user.Id);
    for (const auto& [key, value] : user.UserProperties.Data()) {
        // The e-mail address has a call of its own, so its key is tested before the type of the
        // value. Unset values are skipped, and both kinds of number go as float: the integer 300
        // is told as 300.0.
        if (key == UserPropertyKeys::EMAIL) _user.Tell("setUserEmail", key, TextOf(value));
        else if (std::holds_alternative<std::monostate>(value)) continue;
        else if (const auto* number = std::get_if<std::int64_t>(&value)) _user.Tell("setCustomUserAttribute", key, static_cast<float>(*number));
        else if (const auto* real = std::get_if<double>(&value)) _user.Tell("setCustomUserAttribute", key, static_cast<float>(*real));
        else _user.Tell("setCustomUserAttribute", key, AsIs(value));
    }
}

// --- AppsFlyer ---

void AppsFlyerTagger::TagEvent(const std::string& eventKey, const Properties& properties) {
    // Permission is asked at each call, so a change takes effect with the next event.
    if (_mayLearn()) _recorder->Write("appsflyer", "sendEvent", Event(eventKey, Map(properties, Text)));
}
void AppsFlyerTagger::UpdateUserInfo(const UserInfo& user) {
    // Without permission the id isn't remembered as told either, so the first update after the
    // player agrees still reports it.
    if (_mayLearn()) _user.TellId("setCustomerUserId", user.Id);
}
void AppsFlyerTagger::RevenueTagEvent(const RevenueProperties& revenue) {
    if (!_mayLearn()) return;
    // A purchase is an ordinary event here, with price and quantity as text: "0.99" and "1".
    _recorder->Write("appsflyer", "sendEvent",
                     Event("af_purchase", JsonValue::Object({{"af_content_id", revenue.ProductId},
                                                             {"af_revenue", TextOf(revenue.Price)},
                                                             {"af_quantity", std::to_string(revenue.Quantity)}})));
}

}  // namespace Vandrel::Analytics
