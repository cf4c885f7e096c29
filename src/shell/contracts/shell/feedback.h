#pragma once

#include "engine/object.h"
#include "shell/accessor.h"
#include "streams/observable.h"

// Banners that slide down over the game to tell what has got on meanwhile, without a tap.
namespace Vandrel::Shell {

class FeedbackWidget {
public:
    virtual ~FeedbackWidget() = default;
    virtual void SetParent(const Ref<SceneObject>& parent) = 0;
};

// One thing to tell. Things that come together share a banner; what comes while one is there waits for the next.
class FeedbackPresenter {
public:
    virtual ~FeedbackPresenter() = default;
    virtual Ref<FeedbackWidget> Show() = 0;
    virtual Observable<Unit> Update() = 0;  // plays once the banner is there; it leaves when all are done, or at a tap
    virtual void DisplayFinished() = 0;     // it has left
};

enum class FeatureId { ClassicMissions = 0, TopicMissions = 1 };

// Features switch the banner off while it would disturb.
class IFeatureFeedbackModule {
public:
    virtual ~IFeatureFeedbackModule() = default;
    virtual void Enable(FeatureId feature) = 0;
    virtual void Disable(FeatureId feature) = 0;
    // Each later switching, as long as the feature itself is on.
    virtual Observable<bool> ObserveActivity(FeatureId feature) = 0;
    virtual bool IsFeatureActive(FeatureId feature) = 0;
    virtual void ShowFeedback(const std::vector<std::shared_ptr<FeedbackPresenter>>& presenters) = 0;
};

}  // namespace Vandrel::Shell

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Shell::IFeatureFeedbackModule> GetFeatureFeedbackModule{"ServiceProvider.GetFeatureFeedbackModule"};
}
