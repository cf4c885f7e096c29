#pragma once

#include "board/game_events.h"
#include "economy/lives.h"
#include "engine/graphics.h"
#include "logic/cartridge/quendale_game.h"
#include "missions/feedback.h"
#include "shell/error_popup.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Board {

// Completes what a mode tells of its matches before analytics hears it.
class AnalyticsEventsDecorator {
public:
    explicit AnalyticsEventsDecorator(std::shared_ptr<Economy::IUserLivesService> lives) : _lives(std::move(lives)) {}
    EventPtr NewGame(const EventParameters& parameters, const std::string& referral, bool isAutomaticBotMatch);
    EventPtr NewTurn(const EventParameters& parameters, const std::string& referral, bool isAutomaticBotMatch);
    EventPtr GameFinished(const EventParameters& parameters, bool isAutomaticBotMatch);
    EventPtr TurnFinished(const EventParameters& parameters, bool isAutomaticBotMatch);

private:
    std::shared_ptr<Economy::IUserLivesService> _lives;
};

// The board as a game mode.
class RivoletCartridgeAdapter final : public CartridgeAdapter {
public:
    // restart: back to the entry screen, from which everything is loaded again.
    RivoletCartridgeAdapter(Observable<EventPtr> events, std::shared_ptr<INotifyEvent> notifyEvent,
                            std::shared_ptr<Shell::IErrorPopupProvider> errorPopup, std::shared_ptr<AnalyticsEventsDecorator> decorator,
                            std::shared_ptr<Missions::ITopicQuestionAnswerEventListener> topicQuestions, std::function<void()> restart);
    void StopListening() override;

protected:
    void OnPlay(const std::string& referral) override;

private:
    void StartListening(const std::string& referral);
    void ShowResult();

    Observable<EventPtr> _events;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<Shell::IErrorPopupProvider> _errorPopup;
    std::shared_ptr<AnalyticsEventsDecorator> _decorator;
    std::shared_ptr<Missions::ITopicQuestionAnswerEventListener> _topicQuestions;
    std::function<void()> _restart;
    Ref<QuendaleGame> _game;
    std::unique_ptr<CartridgeEventListener<QuendaleEvent>> _listener;
    Disposer _result;
};

// "x20": the trophies that a finished board pays.
class UnityStaticsView final : public Component {
public:
    void Provide(std::shared_ptr<IGameSettingsService> settings) { _settings = std::move(settings); }
    void OnEnabled() override;

private:
    Ref<Text> _trophies = Field("trophies", &_trophies);
    std::shared_ptr<IGameSettingsService> _settings;
};

}  // namespace Vandrel::Board
