#include "board/home_button.h"
#include "engine/component.h"
#include "engine/graphics.h"
#include "engine/scene.h"
#include "streams/subject.h"
#include "ui/bay.h"
#include "wiring.h"

// Stand-ins for the buttons beside the board, for Demo/Home: each says what its template tells it to.
namespace Vandrel {
namespace {

class DemoHomeButton final : public Component, public Board::IHomeButton {
public:
    Observable<bool> ShouldShow() override {
        if (_says == "free") _bay->ShowFree();
        if (_says == "video") _bay->ShowFree(true);
        if (_says == "nothing") _bay->ShowPlain();
        const TimeSpan left = TimeSpan::FromSeconds(_seconds);
        if (_says == "later") _bay->ShowWaiting(left).Subscribe(*this, [this] { _bay->ShowFree(); });
        if (_says == "offer") _bay->ShowOffer(left).Subscribe(*this, [this] { _hasIt.Set(false); });
        return _hasIt;
    }

private:
    Ref<Ui::IBay> _bay = Field("bay", &_bay);
    std::string _says = Field("says", &_says, "");
    float _seconds = Field("seconds", &_seconds, 0.0f);
    Property<bool> _hasIt{true};
};

const Wiring demo("demo_home", [] { Classes::Component<DemoHomeButton>("DemoHomeButton"); });

}  // namespace
}  // namespace Vandrel
