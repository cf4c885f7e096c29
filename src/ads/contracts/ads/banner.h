#pragma once

namespace Vandrel::Ads {

// Through the message broker: whether somebody wants the banner below the screen, or has sent it away.
struct DashboardBannerWanted {
    bool Shown = false;
};

}  // namespace Vandrel::Ads
