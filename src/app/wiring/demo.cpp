#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/scroll_view.h"
#include "engine/sound.h"
#include "engine/template.h"
#include "engine/variants.h"
#include "streams/routine.h"
#include "wiring.h"

// The demo screen: one question that can be answered again and again, and a popup with a list. It shows the engine at
// work, and is what the frame bench measures.
namespace Vandrel {
namespace {

class DemoPopup : public Component {
public:
    void OnCreated() override {
        const std::array<const char*, 6> names{"Mara", "Tomas", "Nora", "Ines", "Jonas", "Aino"};
        const std::array<const char*, 6> heads{"rabbit", "bear", "fox", "frog", "panda", "raccoon"};
        const std::array<const char*, 6> grounds{"sport", "entertainment", "geography", "science", "art", "history"};
        for (std::size_t i = 0; i < 12; ++i) {
            const Ref<SceneObject> row = Instantiate(Template<"Demo/Friend">, _list->Content());
            const auto write = [&](const char* path, const std::string& text) { row->Find(path)->Get<Text>()->SetValue(text); };
            write("Rank", std::to_string(i + 1));
            write("Label", names[i % 6]);
            write("Sum/Value", std::to_string(1280 - 40 * int(i)));
            row->Find("Face")->Get<Image>()->SetPicture({std::string("ui/face-") + grounds[i % 6]});
            row->Find("Face/Head")->Get<Image>()->SetPicture({std::string("art/") + heads[i % 6]});
        }
        for (const Ref<Button>& button : _closing)
            button->Clicked().Subscribe(*this, [this] {
                _frame->SetTrigger("close");
                _frame->WaitPlayed("WQOPopupBaseOut").Subscribe(*this, [this] { Object()->Destroy(); });
            });
    }

private:
    Ref<ScrollView> _list = Field("list", &_list);
    Ref<Animator> _frame = Field("frame", &_frame);
    std::vector<Ref<Button>> _closing = Field("closing", &_closing);
};

class DemoQuestion : public Component {
public:
    void OnCreated() override {
        for (std::size_t i = 0; i < _answers.size(); ++i) _answers[i]->Clicked().Subscribe(*this, [this, i] { Answer(i); });
        _pause->Clicked().Subscribe(*this, [this] { Instantiate(_popup, Object()); });
        Interval(TimeSpan::FromSeconds(1)).Subscribe(*this, [this] { ShowTime(_left > 1 ? _left - 1 : Whole); });
    }

private:
    static constexpr int Whole = 16;

    void ShowTime(int seconds) {
        _left = seconds;
        const bool low = seconds <= 3;
        _time->SetValue(std::to_string(seconds));
        _hand->SetFill(float(seconds) / Whole);
        _hand->SetPicture({low ? "ui/clock-hand-low" : "ui/clock-hand"});
    }

    void Narrow(std::size_t answer, float by) { _answers[answer]->Object()->SetSize({1072 - by, 144}); }

    void Answer(std::size_t chosen) {
        if (_answered) return;
        _answered = true;
        _sound->PlayOnce(chosen == std::size_t(_right) ? "Audio/Sfx/SFX_Correcto" : "Audio/Sfx/SFX_Incorrecto");
        if (chosen == std::size_t(_right)) _win->Play();
        const auto look = [this](std::size_t i, const char* face, const char* mark) {
            _answers[i]->Object()->Get<Variants>()->Show(face);
            _answers[i]->Object()->Find("Content/Mark")->Get<Variants>()->Show(mark);
        };
        for (std::size_t i = 0; i < _answers.size(); ++i) {
            if (i == std::size_t(_right)) look(i, "Right", "Tick");
            else if (i == chosen) look(i, "Wrong", "Cross");
            else look(i, "Rest", "Rest");
            Narrow(i, i != std::size_t(_right) && i != chosen ? 52 : 0);
        }
        Timer(TimeSpan::FromSeconds(2)).Subscribe(*this, [this, look] {
            for (std::size_t i = 0; i < _answers.size(); ++i) look(i, "Open", "Open"), Narrow(i, 0);
            _answered = false;
            ShowTime(Whole);
        });
    }

    std::vector<Ref<Button>> _answers = Field("answers", &_answers);
    int _right = Field("right", &_right);
    Ref<Button> _pause = Field("pause", &_pause);
    TemplateRef _popup = Field("popup", &_popup);
    Ref<Text> _time = Field("time", &_time);
    Ref<Image> _hand = Field("hand", &_hand);
    Ref<SoundSource> _sound = Field("sound", &_sound);
    Ref<Particles> _win = Field("win", &_win);
    int _left = 12;
    bool _answered = false;
};

const Wiring demo("demo", [] {
    Classes::Component<DemoQuestion>("DemoQuestion");
    Classes::Component<DemoPopup>("DemoPopup");
});

}  // namespace
}  // namespace Vandrel
