#pragma once

#include "foundation/event.h"
#include "foundation/event_parameters.h"

namespace Vandrel::Translation {

// The player has chosen another language; everything that is shown speaks it by now.
class LanguageChangedEvent final : public Event {
public:
    explicit LanguageChangedEvent(const std::string& language) : Event("language_changed", {{"language", language}}), Language(language) {}
    static std::shared_ptr<const LanguageChangedEvent> With(const std::string& language) {
        return std::make_shared<const LanguageChangedEvent>(language);
    }
    const std::string Language;
};

}  // namespace Vandrel::Translation
