#include "app/cooldown.h"

#include <cstdio>

#include "backend/game_settings.h"
#include "backend/player_prefs.h"
#include "backend/server_time.h"
#include "streams/maybe.h"

namespace Vandrel::PickAPrize {
namespace {

constexpr const char* key = "homePickAPrizeTime";  // "2024-3-5-7-4-9"

Maybe<DateTime> DateIn(const std::string& text) {
    int part[6];
    char rest;
    if (std::sscanf(text.c_str(), "%d-%d-%d-%d-%d-%d%c", part, part + 1, part + 2, part + 3, part + 4, part + 5, &rest) != 6) return Nothing;
    try {
        return DateTime(part[0], part[1], part[2], part[3], part[4], part[5]);
    } catch (const std::exception&) {
        return Nothing;
    }
}

}  // namespace

Observable<TimeSpan> PickAPrizeTimeService::GetCooldown() {
    return Observable<TimeSpan>::Defer([this] {
               const Maybe<DateTime> begun = DateIn(_prefs->GetString(key, ""));
               if (!begun) return Observable<TimeSpan>::Return(TimeSpan::Zero());
               return _time->GetUtcNow().Select([this, begun = *begun](DateTime now) {
                   const TimeSpan left = begun + TimeSpan::FromSeconds(_settings->GetInt("cooldown_seconds_for_home_pap", 10800)) - now;
                   return begun > now || left < TimeSpan::Zero() ? TimeSpan::Zero() : left;  // a date to come is a mistake
               });
           })
        .BoundTo(_life);
}

void PickAPrizeTimeService::UpdateCooldown() {
    _time->GetUtcNow().Subscribe(_life, [this](DateTime now) {
        std::string text;
        for (const int part : {now.Year(), now.Month(), now.Day(), now.Hour(), now.Minute(), now.Second()})
            text += (text.empty() ? "" : "-") + std::to_string(part);
        _prefs->Set(key, text);
    });
}

}  // namespace Vandrel::PickAPrize
