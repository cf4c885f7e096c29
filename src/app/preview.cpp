/*
 * Draws one template into a picture file, without starting the game or its server. Preview reads
 * the options, joins the features, sets language and safe area, puts the template on a canvas,
 * lets time pass and then takes the picture.
 */
#include "commands.h"
#include "engine/animator.h"
#include "engine/scene.h"
#include "start.h"
#include "texts/translator.h"
#include "ui/safe_area.h"

using Vandrel::Animator;
using Vandrel::Program;
using Vandrel::Ref;
using Vandrel::SceneObject;
using Vandrel::TimeSpan;
using Vandrel::SafeAreaUtils::SafeArea;
using Vandrel::SafeAreaUtils::Simulator;

// vandrel preview TEMPLATE [--state NAME] [--at SECONDS] [--size WxH] [--language es] [--phone iPhoneX] OUT.png
//
// With a state, every animator that has it plays it; the picture shows it after that time (its end, unless given).
int Preview(Arguments arguments) {
    Program::Options options = TakeProgramOptions(arguments);
    // No kept progress and a fixed seed, so that neither makes one picture differ from the next.
    options.data.clear();
    options.seed = 1;
    const std::string state = TakeOption(arguments, "--state");
    const double seconds = std::stod(TakeOption(arguments, "--at", "1.5"));
    const std::string language = TakeOption(arguments, "--language", "en");
    const std::string phone = TakeOption(arguments, "--phone");
    // The options have been taken out by now, so just the template and the picture's path may be
    // left; a mistyped option ends here too.
    if (arguments.size() != 2)
        throw std::invalid_argument("write: preview TEMPLATE [--state NAME] [--at SECONDS] [--size WxH] [--language es] OUT.png");

    Program program(options);
    JoinFeatures();
    Vandrel::Translation::TranslatorProvider::InitTranslator(language);
    // Any name but iPhoneX gets the area of the iPhoneXsMax. A square picture counts as upright.
    if (!phone.empty())
        SafeArea::Set(
            SafeArea::GetSimulatedSafeAreaFor(phone == "iPhoneX" ? Simulator::iPhoneX : Simulator::iPhoneXsMax, options.height >= options.width));
    Ref<SceneObject> shown = Vandrel::Instantiate(arguments[0], MakeCanvas("Preview", 0));
    shown->SetActive(true);
    if (!state.empty()) {
        bool found = false;
        for (const Ref<Animator>& animator : shown->AllInChildren<Animator>()) {
            if (!animator->HasState(state)) continue;
            animator->Play(state);
            found = true;
        }
        if (!found) throw std::runtime_error("no animator of this template has a state '" + state + "'");
    }
    // The states were started above; time has to pass before the shot, or it would show their
    // first moment.
    program.Advance(TimeSpan::FromSeconds(seconds));
    program.Shoot(arguments[1]);
    return 0;
}
