#include "http/traffic_log.h"

#include "backend/http_errors.h"
#include "foundation/numbers.h"

namespace Vandrel {
namespace {

constexpr const char* Hidden = "(hidden)";

bool IsSecret(const std::string& name) {
    const std::string lowered = Lowered(name);
    for (const char* part : {"authorization", "cookie", "token", "password", "secret", "mail"})
        if (lowered.find(part) != std::string::npos) return true;
    return false;
}

JsonValue WithoutSecrets(const JsonValue& value) {
    if (value.IsArray()) {
        JsonValue items = JsonValue::Array();
        for (const JsonValue& item : value.Items()) items.Append(WithoutSecrets(item));
        return items;
    }
    if (!value.IsObject()) return value;
    JsonValue members = JsonValue::Object();
    for (const JsonMember& member : value.Members()) members.Set(member.key, IsSecret(member.key) ? JsonValue(Hidden) : WithoutSecrets(member.value));
    return members;
}

std::string Shown(const std::string& body) {
    if (body.empty()) return body;
    try {
        return WithoutSecrets(JsonValue::Parse(body)).ToText();
    } catch (const JsonError&) {
        return "(" + std::to_string(body.size()) + " bytes)";
    }
}

}  // namespace

void TrafficLog::Write(const std::string& text) const { _logger->Write("Vandrel.Web.Client", text); }

std::string TrafficLog::Head() const { return std::string(NameOf(_request->GetMethod())) + " -> " + _request->GetAbsUrl(); }

void TrafficLog::Request() const {
    if (!_logger) return;
    std::string headers, options;
    for (const auto& [name, value] : _request->GetHeaders()) {
        const std::string shown = IsSecret(name) ? Hidden : value;
        headers += name + " : " + shown + "\n";
        options += " -H \"" + name + " : " + shown + "\"";
    }
    const std::string body = Shown(_request->GetBody());
    if (!body.empty() && !_request->GetHeaders().GetHeader("Content-Type")) options += " -H \"Content-Type: application/json\"";
    Write("[REQ]>>> " + Head() + (headers.empty() ? "" : "\n--------HEADERS--------\n" + headers) +
          (body.empty() ? "" : "\n--------PAYLOAD----------\n" + body) + "\n\n--------CURL CMD----------\ncurl -X " + NameOf(_request->GetMethod()) +
          " " + _request->GetAbsUrl() + options + " -d '" + body + "'\n");
}

void TrafficLog::Response(const HttpWebResponse& response) const {
    if (!_logger) return;
    Write("[RES]<<< " + Head() + "\n-----STATUS-CODE------\n" + std::to_string(response.StatusCode) + " " +
          NameOf(static_cast<HttpStatusCode>(response.StatusCode)) + "\n--------BODY----------\n" + Shown(response.Body) + "\n\n");
}

void TrafficLog::NotReached() const {
    if (_logger) Write("Could not reach " + _request->GetAbsUrl() + " .Check connection.");
}

}  // namespace Vandrel
