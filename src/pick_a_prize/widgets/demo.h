#pragma once

#include "engine/button.h"

namespace Vandrel::PickAPrize {

// The stall without anybody who keeps it: a button opens it, and what it reports stands in the log.
class DemoUnityHomeScreen final : public Component {
public:
    void OnCreated() override;

private:
    Ref<Button> _pickAPrizeButton = Field("button", &_pickAPrizeButton);
    Ref<SceneObject> _pickAPrizeScreen = Field("screen", &_pickAPrizeScreen);
};

}  // namespace Vandrel::PickAPrize
