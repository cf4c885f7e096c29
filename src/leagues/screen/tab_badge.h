#pragma once

#include "engine/component.h"
#include "streams/subject.h"

namespace Vandrel::Leagues {

// On the leagues' tab: "!" as long as a season's prize waits.
class LeaderBoardsTabBarButton final : public Component {
public:
    void Provide(std::function<bool()> prizeWaits) { _prizeWaits = std::move(prizeWaits); }
    void OnEnabled() override;

private:
    static void UpdateBadge(bool waits);
    std::function<bool()> _prizeWaits;
    Disposer _shown;
};

}  // namespace Vandrel::Leagues
