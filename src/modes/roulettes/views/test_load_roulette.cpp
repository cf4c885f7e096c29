#include "roulettes/views/test_load_roulette.h"

#include "audio/audio.h"
#include "engine/input.h"
#include "engine/scene.h"
#include "modes/roulette_skins.h"
#include "roulettes/skins/services.h"

namespace Vandrel::Modes::Roulettes {

void TestLoadRoulette::Provide(std::shared_ptr<IWebRequestService> skins, std::shared_ptr<Audio::IAudioContext> audio) {
    _skins = std::move(skins);
    _audio = std::move(audio);
}

void TestLoadRoulette::OnStarted() {
    _skins->GetFrom(SkinAddresses::Package(_roulette), _roulette, BundleRouletteType::Playable).Subscribe(this, [this](const TemplateRef& roulette) {
        _widget = Instantiate(roulette, _canvas)->InChildren<Ui::Roulette::RouletteWidget>(true);
        _widget->Setup(_audio);
        _widget->ResetRotation();
        _widget->SetSpinButtonEnabled(true);
    });
    Input::Shortcuts().Where([](const std::string& typed) { return typed == " "; }).Subscribe(this, [this] { Spin(); });
}

void TestLoadRoulette::Spin() {
    using namespace Ui::Roulette;
    if (_widget) _widget->SpinTo(_index, WheelAngles::Landing(_index, 7, SpinDirection::Clockwise), TimeSpan::FromSeconds(10), true).Subscribe(this);
}

}  // namespace Vandrel::Modes::Roulettes
