#include "onboarding/onboardings.h"

#include "backend/game_settings.h"
#include "foundation/json_record.h"
#include "shell/messages.h"
#include "ui/switches.h"

namespace Vandrel::Ui {
namespace {

constexpr const char* Key = "unavailablesConfigurations";

std::vector<std::string> Seen(const IUserPlayerPrefs& prefs) {
    try {
        return FromJson<std::vector<std::string>>(prefs.GetString(Key, "[]"));
    } catch (const std::exception&) {
        return {};  // unreadable: better told twice than never
    }
}

}  // namespace

Onboardings::Onboardings(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IGameSettingsService> settings, MessageBroker bus)
    : _prefs(std::move(prefs)), _settings(std::move(settings)), _bus(std::move(bus)) {
    // The game may be loaded anew in the middle of a level, for somebody else, too.
    Merge(_bus.Receive<SkipOnboardingEvent>().AsUnit(), _bus.Receive<Shell::PlayerReadyEvent>().AsUnit()).Subscribe(_life, [this] { End(); });
}

void Onboardings::RegisterSteps(const std::vector<OnboardingStepsCollection>& collections) {
    for (const OnboardingStepsCollection& one : collections) {
        const auto collection = std::make_shared<const OnboardingStepsCollection>(one);
        one.Steps.at(0).Start.Subscribe(_life, [this, collection] { TryToBegin(collection); });
    }
}

void Onboardings::TryToBegin(const Collection& collection) {
    if (_running || !Switches::Onboarding(*_settings)) return;
    std::vector<std::string> seen = Seen(*_prefs);
    if (std::find(seen.begin(), seen.end(), collection->ConfigName) != seen.end()) return;
    seen.push_back(collection->ConfigName);
    _prefs->Set(Key, ToJson(seen).ToText());
    _running = collection;
    collection->Over.Take(1).BoundTo(_life).Subscribe(_run, [this] { End(); });
    ShowStep(0);
}

void Onboardings::ShowStep(std::size_t number) {
    _step.Dispose();
    _shown = _running->ConfigName + "/" + _running->Steps[number].Name;
    _running->Steps[number].End.Take(1).BoundTo(_life).Subscribe(_step, [this, number] { EndStep(number); });
    _bus.Publish(OnboardingStartStepEvent{_running->ConfigName, _running->Steps[number].Name});
}

// The next one listens before this one goes: some begin with its going.
void Onboardings::EndStep(std::size_t number) {
    _step.Dispose();
    const std::size_t next = number + 1;
    if (next == _running->Steps.size()) return End();
    _running->Steps[next].Start.Take(1).BoundTo(_life).Subscribe(_step, [this, next] { ShowStep(next); });
    _shown.clear();
    _bus.Publish(OnboardingEndStepEvent());
}

void Onboardings::End() {
    _step.Dispose();
    _run.Dispose();
    _running = nullptr;
    if (!std::exchange(_shown, "").empty()) _bus.Publish(OnboardingEndStepEvent());
}

}  // namespace Vandrel::Ui
