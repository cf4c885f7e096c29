#pragma once

#include "streams/observable.h"

namespace Vandrel::Timing {

// Whole seconds from `time` down to 1, or from 0 up to it, the first at once; then it completes. What passed while the
// program stood still counts.
Observable<TimeSpan> StartCount(TimeSpan time, bool countdown);

// "01:02:03", or from one day on "3 days" with the unit in the player's language.
class StringTimeFormatter {
public:
    static std::string Format(TimeSpan time, const std::string& daysTranslationKey);
    static std::string Format(float seconds, const std::string& daysTranslationKey) {
        return Format(TimeSpan::FromSeconds(seconds), daysTranslationKey);
    }
    static std::string Format(DateTime time, const std::string& daysTranslationKey);  // its time of day
    static std::string FormatToHoursMinutesAndSeconds(TimeSpan time, bool hideHoursIfZero = false);
    // d, h, m and s are the parts, as many digits as letters at least; \ before any other letter: "m\m ss\s".
    static std::string FormatWith(const std::string& pattern, TimeSpan time);
    static std::string GetTranslationForDays(int days, const std::string& translationKey);
};

}  // namespace Vandrel::Timing
