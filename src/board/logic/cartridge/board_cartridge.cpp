#include "logic/cartridge/board_cartridge.h"

#include "backend/game_settings.h"
#include "foundation/event_parameters.h"

namespace Vandrel::Board {
namespace {

EventPtr Gameplay(const char* id, EventParameters parameters, const EventParameters& more) {
    parameters.insert(more.begin(), more.end());
    return AnalyticEvent::With(AnalyticType::Gameplay, id, false, std::move(parameters));
}

}  // namespace

EventPtr AnalyticsEventsDecorator::NewGame(const EventParameters& parameters, const std::string& referral, bool isAutomaticBotMatch) {
    return Gameplay(
        "new_game", parameters,
        {{"lives_left", _lives->Get()->Quantity()}, {"referral", referral}, {"automatic_bot_match", isAutomaticBotMatch}, {"games_active", 1}});
}
EventPtr AnalyticsEventsDecorator::NewTurn(const EventParameters& parameters, const std::string& referral, bool isAutomaticBotMatch) {
    return Gameplay("new_turn", parameters,
                    {{"lives_left", _lives->Get()->Quantity()}, {"referral", referral}, {"automatic_bot_match", isAutomaticBotMatch}});
}
EventPtr AnalyticsEventsDecorator::GameFinished(const EventParameters& parameters, bool isAutomaticBotMatch) {
    return Gameplay("game_finish", parameters, {{"automatic_bot_match", isAutomaticBotMatch}});
}
EventPtr AnalyticsEventsDecorator::TurnFinished(const EventParameters& parameters, bool isAutomaticBotMatch) {
    return Gameplay("turn_finished", parameters, {{"automatic_bot_match", isAutomaticBotMatch}});
}

RivoletCartridgeAdapter::RivoletCartridgeAdapter(Observable<EventPtr> events, std::shared_ptr<INotifyEvent> notifyEvent,
                                                 std::shared_ptr<Shell::IErrorPopupProvider> errorPopup,
                                                 std::shared_ptr<AnalyticsEventsDecorator> decorator,
                                                 std::shared_ptr<Missions::ITopicQuestionAnswerEventListener> topicQuestions,
                                                 std::function<void()> restart)
    : CartridgeAdapter(GameMode::RIVOLET), _events(std::move(events)), _notifyEvent(std::move(notifyEvent)), _errorPopup(std::move(errorPopup)),
      _decorator(std::move(decorator)), _topicQuestions(std::move(topicQuestions)), _restart(std::move(restart)) {}

void RivoletCartridgeAdapter::OnPlay(const std::string& referral) {
    StartListening(referral);  // first: the board may fail while it is being built
    _game = QuendaleGame::Load(View()->GetTransform());
    _game->NavigateToMatch();
}

void RivoletCartridgeAdapter::StartListening(const std::string& referral) {
    StopListening();
    const std::string from = referral.empty() ? "unknown" : referral;
    const bool isBot = from == "bot_challenge";
    const auto forward = [this](auto complete) {
        return [this, complete](const QuendaleEvent& event) { _notifyEvent->Execute(complete(event.Parameters)); };
    };
    _listener = std::make_unique<CartridgeEventListener<QuendaleEvent>>();
    _listener->RegisterHandler(QuendaleEvent::FINISH_BOARD, [this](const QuendaleEvent&) { ShowResult(); });
    _listener->RegisterHandler("gpy_new_game_tl", forward([=, this](const auto& p) { return _decorator->NewGame(p, from, isBot); }));
    _listener->RegisterHandler("gpy_new_turn_tl", forward([=, this](const auto& p) { return _decorator->NewTurn(p, from, isBot); }));
    _listener->RegisterHandler("gpy_game_finish_tl", forward([=, this](const auto& p) { return _decorator->GameFinished(p, isBot); }));
    _listener->RegisterHandler("gpy_turn_finished_tl", forward([=, this](const auto& p) { return _decorator->TurnFinished(p, isBot); }));
    _listener->RegisterHandler(QuendaleEvent::ERROR, [popup = _errorPopup, restart = _restart](const QuendaleEvent& event) {
        const auto* error = dynamic_cast<const CartErrorEvent*>(&event);
        popup->OpenInAppErrorPopUp(error ? error->Exception : nullptr, "Gameplay", "TID_error", "TID_exception_fallback", "TID_reload", restart);
    });
    _listener->StartListening(_events);
    _topicQuestions->StartListening();
}

void RivoletCartridgeAdapter::ShowResult() {
    _result.Clear();  // a board ends once
    const Ref<QuendaleGame> game = _game;
    game->Navigator()->NavigateToFinishMap().OrLog().Take(1).DefaultIfEmpty().Subscribe(_result, [game] { game->NavigateToMatch(); });
}

void RivoletCartridgeAdapter::StopListening() {
    if (_listener) _listener->StopListening();
    _topicQuestions->StopListening();
}

void UnityStaticsView::OnEnabled() { _trophies->SetValue("x" + std::to_string(_settings->GetInt("trophies_map_completed", 20))); }

}  // namespace Vandrel::Board
