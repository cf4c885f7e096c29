/*
 * Adds a tour command that plays a level of questions without the board around it. It makes sure
 * there is a signed-in player, builds a view and a flow, and writes the outcome on the screen once
 * the view is hidden. Errors take a side path: they put up a button that repeats the failed step.
 * The subscriptions are tied to the screen or to the button.
 */
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/template.h"
#include "engine/tour.h"
#include "modes/another_chance.h"
#include "shell/session.h"
#include "start.h"
#include "trivia/board_questions.h"
#include "trivia/question_service.h"
#include "users/register.h"
#include "users/user_account.h"

using namespace Vandrel::Trivia;
using Vandrel::Observable;
using Vandrel::Ref;
using Vandrel::SceneObject;
using Vandrel::Unit;
namespace AnotherChance = Vandrel::Modes::AnotherChance;
namespace ServiceProvider = Vandrel::ServiceProvider;

namespace {

// Answers at once with a default result, so the flow never waits for an offer that nobody would
// show here.
struct NoAnotherChance : AnotherChance::IShowAnotherChance {
    Observable<AnotherChance::AnotherChanceResult> Execute(const AnotherChance::AnotherChanceQuestions&, bool) override {
        return Observable<AnotherChance::AnotherChanceResult>::Return({});
    }
};

// Somebody who may ask the server.
Observable<Unit> Player() {
    const auto account = ServiceProvider::PlatformUserAccountServiceAdapter();
    // Who already has an id goes straight on; otherwise the account is set up, logged in and
    // synchronized, in that order, before the first question.
    if (!account->GetUserId().IsEmpty()) return Observable<Unit>::Return({});
    return account->InitUser()
        .ContinueWith([] { return Vandrel::Users::LoginWithEmail("tours@example.org"); })
        .ContinueWith([] { return ServiceProvider::Sync()->Synchronize(); })
        .TakeLast();
}

Observable<LevelResult> Play(const QuestionQuery& query, int count, const Ref<SceneObject>& screen) {
    const std::shared_ptr<IBoardQuestions> questions = ServiceProvider::BoardQuestions();
    const Ref<IQuestionView> view = questions->CreateView(screen, {});
    // The flow asks for its view through a function. It gets the one made above, so that the same
    // view can be hidden at the end.
    const std::shared_ptr<IStartQuestionFlow> flow = questions->CreateFlow([view] { return view; }, std::make_shared<NoAnotherChance>());
    return flow->Execute(query, count)
        .Last()
        .SelectMany([view](const LevelResult& result) { return view->Hide().Select([result] { return result; }); })
        .Finally([flow] {});  // which lives as long as its level
}

// A level of questions on a screen of its own, with the player's coins and power-ups. At its end it says "Level won" or
// "Level lost".
bool Ask(const std::vector<std::string>& words) {
    // A word that isn't a number becomes 0, as does a wrong number of words, so one check below
    // covers both.
    const int count = words.size() == 3 ? std::atoi(words[2].c_str()) : 0;
    if (count < 1) throw std::invalid_argument("write: ask geography 3, or a topic: ask dinosaurs_en 3");
    const Ref<SceneObject> screen = MakeCanvas("Questions", 50);
    // Subscribed before the level starts, so that an error with the very first question also gets
    // its button.
    ServiceProvider::QuestionManager()->OnError().Subscribe(screen, [screen](const QuestionError& error) {
        const Ref<SceneObject> button = Vandrel::Instantiate(Vandrel::Template<"UI/ButtonGreen">, screen);
        button->Find("Content/Label")->Get<Vandrel::Text>()->SetValue("Try again");
        button->Get<Vandrel::Button>()->Clicked().Subscribe(button, [button, retry = error.Retry] {
            // Gone before the retry, so that another failure puts up a fresh button and not a
            // second one beside it.
            button->Destroy();
            retry();
        });
    });
    // The underscore decides: "dinosaurs_en" is taken as a topic, "geography" as a category, which
    // also needs a difficulty.
    const bool isTopic = words[1].find('_') != std::string::npos;
    const QuestionQuery query = isTopic ? QuestionQuery(words[1]) : QuestionQuery(ToQuestionCategory(words[1]), QuestionDifficulty::XLevel);
    Player().SelectMany([query, count, screen] { return Play(query, count, screen); }).Subscribe(screen, [screen](const LevelResult& result) {
        const Ref<SceneObject> sign = SceneObject::Create("Result", screen);
        sign->SetSize({900, 200});
        sign->Add<Vandrel::Text>()->SetValue(result.Success ? "Level won" : "Level lost");
    });
    // The command is done once the level has been set going; a tour has to wait for the sign
    // itself.
    return true;
}

}  // namespace

void AddAskCommand() { Vandrel::Tour::AddCommand("ask", Ask); }
