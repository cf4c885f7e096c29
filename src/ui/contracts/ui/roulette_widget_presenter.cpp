#include "ui/roulette_widget_presenter.h"

#include "engine/application.h"
#include "engine/button.h"

namespace Vandrel::Ui::Roulette {
namespace {

template <class F>
const RouletteSlot& Find(const std::vector<RouletteSlot>& slots, F fits) {
    const auto found = std::find_if(slots.begin(), slots.end(), fits);
    if (found == slots.end()) throw std::out_of_range("the wheel has no such slot");
    return *found;
}

}  // namespace

int WheelAngles::SlotAt(float angle, int slots) {
    const int slot = int(std::floor(angle * float(slots) / 360)) % slots;
    return slot < 0 ? slot + slots : slot;
}

float WheelAngles::Landing(int slot, int slots, SpinDirection direction, int revolutions) {
    const float third = 120 / float(slots), turns = float(revolutions) * 360;
    return MiddleOf(slot, slots) + Random::Real(-third, third) + (direction == SpinDirection::Clockwise ? -turns : turns);
}

const RouletteSlot& RouletteSlotsConfiguration::GetByName(const std::string& name) const {
    return Find(_slots, [&](const RouletteSlot& slot) { return slot.Name == name; });
}
const RouletteSlot& RouletteSlotsConfiguration::GetById(int id) const {
    return Find(_slots, [id](const RouletteSlot& slot) { return slot.Id == id; });
}

RouletteWidgetPresenter::RouletteWidgetPresenter(Ref<RouletteWidget> widget, std::shared_ptr<Audio::IAudioContext> soundPlayer) : _widget(widget) {
    _widget->Setup(std::move(soundPlayer));
}

void RouletteWidgetPresenter::Configure(const RouletteConfiguration& configuration) {
    _configuration = configuration;
    for (const RouletteSlot& slot : configuration.Slots.GetAll()) {
        _widget->SetSlotImage(slot.Index, slot.Picture);
        _widget->SetSlotAmount(slot.Index, slot.Amount);
    }
    _widget->ResetRotation();
    _widget->ConfigureRotation(configuration.Rotable);
}

Observable<Unit> RouletteWidgetPresenter::SpinTo(const RouletteSlot& slot, SpinDirection direction) {
    const float landing = WheelAngles::Landing(slot.Index, _configuration.Slots.GetSize(), direction, _configuration.Revolutions);
    return _widget->SpinTo(slot.Index, landing, _configuration.SpinDuration, _configuration.PlaySpinSound);
}

bool RouletteWidgetPresenter::IsSpinEnabled() const {
    const Ref<SceneObject> object = _widget->GetSpinButton();
    const Ref<Button> button = object ? object->Get<Button>() : Ref<Button>();
    return button && button->ActiveAndEnabled() && button->Interactable();
}

void RouletteWidgetPresenter::SetRouletteActive(bool value) {
    _widget->SetSpinButtonEnabled(value);
    _widget->SetSpinText(value);
}

RouletteSlotsConfiguration RouletteFactory::CreateCategoryCollection() {
    std::vector<RouletteSlot> slots;
    for (const char* name : {"Crown", "Geography", "Science", "History", "Sports", "Arts", "Entertainment"}) {
        const int index = int(slots.size());
        slots.push_back({index, index, name, "", {std::string("Roulette/") + name}});
    }
    return RouletteSlotsConfiguration(std::move(slots));
}

}  // namespace Vandrel::Ui::Roulette
