#pragma once

#include "ui/roulette_widget.h"

// For wheels whose slots are told by a list, and whose aim is a slot and not an angle.
namespace Vandrel::Ui::Roulette {

struct RouletteSlot {
    int Id = 0;
    int Index = 0;       // on the wheel
    std::string Name;    // of its kind; several slots may have the same
    std::string Amount;  // as it stands on the slot
    Sprite Picture;
    bool operator==(const RouletteSlot&) const = default;
};

class RouletteSlotsConfiguration {
public:
    RouletteSlotsConfiguration() = default;
    explicit RouletteSlotsConfiguration(std::vector<RouletteSlot> slots) : _slots(std::move(slots)) {}
    const RouletteSlot& GetByName(const std::string& name) const;  // throw std::out_of_range where there is none
    const RouletteSlot& GetById(int id) const;
    const std::vector<RouletteSlot>& GetAll() const { return _slots; }
    int GetSize() const { return int(_slots.size()); }

private:
    std::vector<RouletteSlot> _slots;
};

struct RouletteConfiguration {
    RouletteSlotsConfiguration Slots;
    TimeSpan SpinDuration = TimeSpan::FromSeconds(5);
    int Revolutions = 5;
    std::function<bool()> Rotable = [] { return false; };  // by the finger
    bool PlaySpinSound = true;
};

class RouletteWidgetPresenter {
public:
    RouletteWidgetPresenter(Ref<RouletteWidget> widget, std::shared_ptr<Audio::IAudioContext> soundPlayer);
    void Configure(const RouletteConfiguration& configuration);
    Observable<Unit> SpinTo(const RouletteSlot& slot, SpinDirection direction);
    bool IsSpinEnabled() const;
    Observable<Unit> StartSpin() { return _widget->StartSpin(); }
    Observable<SpinDirection> OnSpinGesture() { return _widget->OnSpinInput(); }
    void LockSpinButton() { _widget->SetSpinButtonEnabled(false); }
    void SetRouletteActive(bool value);

private:
    Ref<RouletteWidget> _widget;
    RouletteConfiguration _configuration;
};

class RouletteFactory {
public:
    explicit RouletteFactory(std::shared_ptr<Audio::IAudioContext> soundPlayer) : _soundPlayer(std::move(soundPlayer)) {}
    static RouletteSlotsConfiguration CreateCategoryCollection();
    std::shared_ptr<RouletteWidgetPresenter> CreateRoulette(const Ref<RouletteWidget>& widget) const {
        return std::make_shared<RouletteWidgetPresenter>(widget, _soundPlayer);
    }

private:
    std::shared_ptr<Audio::IAudioContext> _soundPlayer;
};

}  // namespace Vandrel::Ui::Roulette
