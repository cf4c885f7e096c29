#pragma once

#include "engine/ref.h"
#include "modes/roulette_view.h"
#include "streams/lifetime.h"
#include "streams/subject.h"

namespace Vandrel::Modes::Roulettes {

// Where a wheel stops, and what follows: the same on every wheel. One showing of the wheel has one of these, since only
// one more spin may be earned in it.
class ResultFlow {
public:
    ResultFlow(Ref<IRouletteFeedback> feedback, Subject<RouletteEvent> events, const RouletteServices& services);

    RouletteSlot Draw();  // after a spin that was earned never the same again
    // The wheel stands on that slot. True: it may be spun once more; false: the category is settled and was told.
    Observable<bool> Execute(RouletteSlot slot);

private:
    Observable<bool> AskForReSpin(RouletteSlot slot);
    Observable<bool> WatchVideo();
    Observable<bool> GoOn(RouletteSlot category);
    bool SpinAgain(RouletteSlot category);
    void Send(const RouletteEvent& event);

    Ref<IRouletteFeedback> _feedback;
    Subject<RouletteEvent> _events;
    std::shared_ptr<Trivia::IRandomService> _randomService;
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Ads::IAdsProvider> _adsProvider;
    std::shared_ptr<Audio::IAudioContext> _audioContext;
    int _totalReSpins = 0;
    int _lastSlot = -1;
    Lifetime _life;
};

}  // namespace Vandrel::Modes::Roulettes
