#pragma once

#include "foundation/json_object.h"
#include "foundation/json_record.h"
#include "streams/subject.h"

namespace Vandrel {

// Messages by topic whose content travels as text, so that sender and listener need no type in common.
class SingleStreamEventBus {
public:
    void Publish(const std::string& topic) { Publish(topic, JsonValue()); }
    void Publish(const std::string& topic, const JsonValue& data) { _events.OnNext({topic, data.IsString() ? data.AsString() : data.ToText()}); }
    template <JsonRecord T>
    void Publish(const std::string& topic, const T& data) {
        Publish(topic, ToJson(data));
    }

    Observable<Unit> Get(const std::string& topic) const { return Texts(topic).AsUnit(); }
    // A text as it was sent; anything else is read from JSON. A message that can't be read costs that message.
    template <class T>
    Observable<T> Get(const std::string& topic) const {
        if constexpr (std::is_same_v<T, std::string>) return Texts(topic);
        else return Texts(topic).Select([](const std::string& text) { return FromJson<T>(text); });
    }
    Observable<JsonObject> GetJsonObject(const std::string& topic) const {
        return Texts(topic).Select([](const std::string& text) { return JsonObject::FromJson(text); });
    }

private:
    struct Message {
        std::string topic, data;
    };
    Observable<std::string> Texts(const std::string& topic) const {
        return _events.AsObservable().Where([topic](const Message& message) { return message.topic == topic; }).Select([](const Message& message) {
            return message.data;
        });
    }
    Subject<Message> _events;
};

}  // namespace Vandrel
