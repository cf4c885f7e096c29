#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "engine/template.h"
#include "foundation/wiring.h"
#include "register_parts.h"
#include "shell/canvases.h"
#include "tutorials/level_tutorials.h"

namespace Vandrel::Ui {
namespace {

Ref<LevelsTutorialView> TheView() {
    static Ref<LevelsTutorialView> view;
    if (!view) {
        view = Instantiate(Template<"Views/LevelsTutorialView">, Shell::CanvasUtilities::GetOrInstantiatePopupCanvas())->Get<LevelsTutorialView>();
        view->Initialize(EventsProvider::NotifyEvent());
    }
    view->Object()->SetAsLastSibling();
    return view;
}

}  // namespace

void RegisterTutorials() {
    Classes::Component<DragHorizontal>("DragHorizontal");
    Classes::Component<TutorialPages>("TutorialPages");
    Classes::Component<LevelTutorialView>("LevelTutorialView");
    Classes::Component<LevelsTutorialView>("LevelsTutorialView");
    Singleton<Board::ILevelTutorial>(ActionsProvider::LevelTutorial, [] {
        return std::make_shared<ShowLevelTutorial>(TheView, std::make_shared<LocalStorageTutorials>(ServiceProvider::LocalStorage()),
                                                   ServiceProvider::GameSettings());
    });
}

}  // namespace Vandrel::Ui
