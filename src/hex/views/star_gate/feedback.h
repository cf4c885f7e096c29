#pragma once

#include "hex/paywall.h"
#include "texts/localized_text.h"
#include "views/popups/popup.h"

namespace Vandrel::Hex {

// What a gate that asks for stars still lacks.
class UnityPayWallFailedFeedbackView final : public UnityHexBasePopup {
public:
    void ShowWith(const Paywall& paywall);

private:
    Ref<Text> _amount = Field("amount", &_amount);
    Ref<Image> _slider = Field("slider", &_slider);
    Ref<Text> _say = Field("say", &_say);
    Ref<Text> _hint = Field("hint", &_hint);
};

// It has opened.
class UnityPayWallCompletedFeedbackView final : public UnityHexBasePopup {
public:
    void ShowWith(const Paywall& paywall);

private:
    Ref<Text> _amount = Field("amount", &_amount);
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _say = Field("say", &_say);
};

}  // namespace Vandrel::Hex
