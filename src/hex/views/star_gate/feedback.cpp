#include "views/star_gate/feedback.h"

#include "texts/translator.h"

namespace Vandrel::Hex {
namespace {

constexpr const char *MissingStars = "tooltip_paywall_missing_stars", *MissingLevels = "tooltip_paywall_missing_levels";

std::string Count(int stars, int required) { return std::to_string(stars) + " / " + std::to_string(required); }

}  // namespace

void UnityPayWallFailedFeedbackView::ShowWith(const Paywall& paywall) {
    const bool isNext = paywall.AtLevel <= paywall.LastLevelCompleted + 1;
    _amount->SetValue(Count(paywall.CurrentStars, paywall.RequiredStars));
    _slider->SetFill(float(paywall.CurrentStars) / float(paywall.RequiredStars));
    _say->SetValue(isNext ? Translation::TranslateSingularOrPlural(MissingStars, paywall.RequiredStars - paywall.CurrentStars)
                          : Translation::Translate(MissingLevels));
    _hint->Object()->SetActive(paywall.LevelWithStars > 0);
    _hint->SetValue(Translation::Translate("TID_gate_more_stars", {std::to_string(paywall.LevelWithStars)}));
}

void UnityPayWallCompletedFeedbackView::ShowWith(const Paywall& paywall) {
    _amount->SetValue(Count(paywall.CurrentStars, paywall.RequiredStars));
    _say->RefreshByPosition({std::to_string(paywall.RequiredStars)});
}

}  // namespace Vandrel::Hex
