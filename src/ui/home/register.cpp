#include "backend/accessors.h"
#include "board/player.h"
#include "engine/check.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "events/events_view.h"
#include "foundation/wiring.h"
#include "home/cartridge_view.h"
#include "home/home_tab_bar.h"
#include "home/host_audio.h"
#include "home/main_hud.h"
#include "home/ranking.h"
#include "register_parts.h"
#include "shell/session.h"
#include "shell/view_providers.h"

namespace Vandrel::Ui {
namespace {

class NavigateToHome final : public Shell::INavigateToHome {
public:
    void Execute(const Ref<Shell::Navigator>& navigator) override {
        Shell::NavigateOptions options;
        options.type = Shell::NavigationType::REPLACE_AS_ROOT;
        options.destroyOnUnload = true;
        Shell::Navigate(Shell::NavigationService::GetOrCreateInstance<HomeTabBar>(), navigator, options);
    }
};

}  // namespace

void RegisterHome() {
    Classes::Component<HomeTabBar>("HomeTabBar");
    Classes::Presenter<HomeTabBar>([](const Ref<HomeTabBar>& bar) {
        const auto openTabs =
            std::make_shared<OpenTabs>([] { return ServiceProvider::PlayerGateway()->Get().Level; }, ServiceProvider::UserPlayerPrefs());
        bar->Use(openTabs);
        return openTabs;
    });
    Classes::Component<HomeTab>("HomeTab");
    AssetChecks::Of<HomeTab>([](HomeTab& tab, const std::function<void(const std::string&)>& wrong) {
        if (const std::string screen = "Views/" + tab.ViewName(); !Resources::HasTemplate(screen)) wrong("there is no template '" + screen + "'");
    });
    Classes::Component<MainHudView>("MainHudView");
    Classes::Component<CartridgeView>("CartridgeView");
    Classes::Component<OldRankingFrameView>("OldRankingFrame");
    Classes::Component<RankingTextView>("RankingText");
    Classes::Component<UnityEventsView>("EventsView");
    Shell::AddView<HomeTabBar>("TabBarView", "screens");

    Singleton<NavigateToHome>(ActionsProvider::NavigateToHome, [] { return std::make_shared<NavigateToHome>(); });
    Singleton<HostAudio>(ServiceProvider::HostAudio, [] { return std::make_shared<HostAudio>(ServiceProvider::AudioContext()); });
}

}  // namespace Vandrel::Ui
