#pragma once

#include "backend/player_prefs.h"
#include "board/turn.h"
#include "ui/goal_popups.h"
#include "ui/tutorial_view.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Ui {

using LevelTutorialType = LevelGoalType;

// Which kinds of level have been explained on this device.
class LocalStorageTutorials final {
public:
    explicit LocalStorageTutorials(std::shared_ptr<ILocalStorage> localStorage) : _localStorage(std::move(localStorage)) {}
    static std::string GetKeyFor(Board::LevelType levelType) { return std::string("player_has_seen_level_tutorial_") + NameOf(levelType); }
    bool Get(Board::LevelType levelType) { return _localStorage->Get(GetKeyFor(levelType), false); }
    Observable<Unit> MarkAsSeen(Board::LevelType levelType);

private:
    std::shared_ptr<ILocalStorage> _localStorage;
};

class LevelTutorialView final : public TutorialViewBase {
public:
    LevelTutorialType GetLevelType() const { return _levelType; }

private:
    EventPtr GetShowTutorialEvent() override;
    EventPtr GetCloseTutorialEvent() override;
    LevelTutorialType _levelType = Field("levelType", &_levelType);
};

class LevelsTutorialView final : public Component {
public:
    void Initialize(const std::shared_ptr<INotifyEvent>& notifyEvent);
    Observable<Unit> Show(LevelTutorialType type);  // one item when the player has done with it
    Observable<Unit> Hide(LevelTutorialType type);

private:
    Ref<LevelTutorialView> Of(LevelTutorialType type) const;  // absent where there is nothing to explain
    std::vector<Ref<LevelTutorialView>> _tutorialViews = Field("views", &_tutorialViews);
};

class ShowLevelTutorial final : public Board::ILevelTutorial {
public:
    ShowLevelTutorial(std::function<Ref<LevelsTutorialView>()> viewProvider, std::shared_ptr<LocalStorageTutorials> tutorials,
                      std::shared_ptr<IGameSettingsService> settings)
        : _viewProvider(std::move(viewProvider)), _tutorials(std::move(tutorials)), _settings(std::move(settings)) {}
    Observable<Unit> Execute(Board::LevelType gameType) override;
    LevelTutorialType ToLevelTutorialType(Board::LevelType gameType) const;

private:
    std::function<Ref<LevelsTutorialView>()> _viewProvider;
    std::shared_ptr<LocalStorageTutorials> _tutorials;
    std::shared_ptr<IGameSettingsService> _settings;
};

}  // namespace Vandrel::Ui
