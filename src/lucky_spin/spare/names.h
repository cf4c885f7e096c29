#pragma once

#include "streams/time.h"

// How hosts name things: the views of their modules, what is paid with, and long times.
namespace Vandrel::LuckySpin {

enum class ModulePlacement { Shared = 0, LuckySpin = 11 };

// A view's template.
class PrefabView {
public:
    PrefabView(std::string name, ModulePlacement placement) : Placement(placement), _name(std::move(name)) {}
    virtual ~PrefabView() = default;
    virtual std::string Name() const { return _name; }
    const ModulePlacement Placement;

private:
    std::string _name;
};

// Another one while something is switched on.
class TogglingPrefabView final : public PrefabView {
public:
    TogglingPrefabView(ModulePlacement placement, std::function<bool()> isToggleEnabled, std::string toggledEnabledName,
                       std::string toggledDisabledName)
        : PrefabView(std::move(toggledDisabledName), placement), _isToggleEnabled(std::move(isToggleEnabled)),
          _toggledEnabledName(std::move(toggledEnabledName)) {}
    std::string Name() const override { return _isToggleEnabled() ? _toggledEnabledName : PrefabView::Name(); }

private:
    std::function<bool()> _isToggleEnabled;
    std::string _toggledEnabledName;
};

// Another one on Android.
class PlatformPrefabView final : public PrefabView {
public:
    PlatformPrefabView(ModulePlacement placement, std::string androidPlatformName, std::string defaultName)
        : PrefabView(std::move(defaultName), placement), _androidPlatformName(std::move(androidPlatformName)) {}
    std::string Name() const override;
    std::string GetPrefabNameByPlatform(const std::string& platform) const;

private:
    std::string _androidPlatformName;
};

enum class Currency { Gold, Lives, Bombs, Skips, DoubleGuesses, Crowns, Tickets, RightAnswers };

struct CurrencyToStringMapper {
    static std::string Map(Currency currency);  // throws for tickets and right answers, which have no name
};

// "02h 15m 09s", or from one day on "01d 02h 15m", in the player's language.
std::string GetSmartFormat(std::int64_t totalSeconds);

}  // namespace Vandrel::LuckySpin
