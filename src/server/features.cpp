#include "core/feature.h"

namespace Vandrel::Server {

void AccountsFeature(Registration&);
void ConfigurationFeature(Registration&);
void EconomyFeature(Registration&);
void LevelsFeature(Registration&);
void NotificationsFeature(Registration&);
void ProfileFeature(Registration&);
void QuestionsFeature(Registration&);
void RewardsFeature(Registration&);
void RoulettesFeature(Registration&);

std::vector<Feature> AllFeatures() {
    return {AccountsFeature, ConfigurationFeature, EconomyFeature, LevelsFeature, NotificationsFeature,
            ProfileFeature, QuestionsFeature, RewardsFeature, RoulettesFeature};
}

}  // namespace Vandrel::Server
