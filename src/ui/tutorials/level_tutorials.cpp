#include "tutorials/level_tutorials.h"

#include "backend/game_settings.h"
#include "board/dusk.h"
#include "board/game_events.h"
#include "modes/switches.h"

namespace Vandrel::Ui {

using Board::GameEventProvider;
using Board::LevelType;

Observable<Unit> LocalStorageTutorials::MarkAsSeen(LevelType levelType) {
    return Observable<Unit>::Start([storage = _localStorage, key = GetKeyFor(levelType)] { storage->Set(key, true); });
}

EventPtr LevelTutorialView::GetShowTutorialEvent() { return GameEventProvider::ShowTutorial(NameOf(_levelType)); }
EventPtr LevelTutorialView::GetCloseTutorialEvent() { return GameEventProvider::TutorialSkip(GetCurrentPage(), NameOf(_levelType)); }

void LevelsTutorialView::Initialize(const std::shared_ptr<INotifyEvent>& notifyEvent) {
    for (const Ref<LevelTutorialView>& view : _tutorialViews) view->OnLoad(notifyEvent);
}

Ref<LevelTutorialView> LevelsTutorialView::Of(LevelTutorialType type) const {
    for (const Ref<LevelTutorialView>& view : _tutorialViews)
        if (view->GetLevelType() == type) return view;
    return {};
}

Observable<Unit> LevelsTutorialView::Show(LevelTutorialType type) {
    const Ref<LevelTutorialView> view = Of(type);
    return view ? view->Show(true).DoOnSubscribe(&Board::GrowLight) : Observable<Unit>::Return({});
}

Observable<Unit> LevelsTutorialView::Hide(LevelTutorialType type) {
    const Ref<LevelTutorialView> view = Of(type);
    return view ? view->Close().DoOnSubscribe(&Board::StayDark) : Observable<Unit>::Return({});
}

LevelTutorialType ShowLevelTutorial::ToLevelTutorialType(LevelType gameType) const {
    switch (gameType) {
        case LevelType::Regular: return LevelTutorialType::Regular;
        case LevelType::Streak: return LevelTutorialType::Streak;
        case LevelType::Topic: return LevelTutorialType::Topic;
        case LevelType::Rescue: return Switches::RescueRush(*_settings) ? LevelTutorialType::RescueRush : LevelTutorialType::Rescue;
        case LevelType::PickAPrize: return LevelTutorialType::PickAPrize;
        case LevelType::HexLevel:
        case LevelType::HexChained: return LevelTutorialType::HexLevel;
    }
    throw std::out_of_range("gameType");
}

Observable<Unit> ShowLevelTutorial::Execute(LevelType gameType) {
    if (_tutorials->Get(gameType)) return Observable<Unit>::Return({});
    const LevelTutorialType type = ToLevelTutorialType(gameType);
    return _viewProvider()
        ->Show(type)
        .SelectMany([tutorials = _tutorials, gameType] { return tutorials->MarkAsSeen(gameType); })
        .SelectMany([view = _viewProvider, type] { return view()->Hide(type); });
}

}  // namespace Vandrel::Ui
