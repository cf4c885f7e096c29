#include "spare/names.h"

#include "backend/settings.h"
#include "foundation/numbers.h"
#include "texts/timer.h"
#include "texts/translator.h"

namespace Vandrel::LuckySpin {

std::string PlatformPrefabView::Name() const { return GetPrefabNameByPlatform(MarketSettings::MainPlatform()); }
std::string PlatformPrefabView::GetPrefabNameByPlatform(const std::string& platform) const {
    return platform == "android" ? _androidPlatformName : PrefabView::Name();
}

std::string CurrencyToStringMapper::Map(Currency currency) {
    constexpr std::array names{"gold", "live", "bomb", "skip", "double_guess", "crown"};
    return names.at(std::size_t(currency));
}

std::string GetSmartFormat(std::int64_t totalSeconds) {
    const TimeSpan time = TimeSpan::FromSeconds(double(totalSeconds));
    const auto part = [time](const char* pattern) { return Timing::StringTimeFormatter::FormatWith(pattern, time); };
    return Lowered(time.Days() < 1 ? Translation::Translate("TID_shop_timer_h_m_s", {part("hh"), part("mm"), part("ss")})
                                   : Translation::Translate("TID_shop_timer_d_h_m", {part("dd"), part("hh"), part("mm")}));
}

}  // namespace Vandrel::LuckySpin
