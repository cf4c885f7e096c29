#pragma once

#include "board/home_button.h"
#include "engine/component.h"
#include "streams/subject.h"
#include "ui/bay.h"

namespace Vandrel::Collectibles {

// The way into the album from the board, while the home screen has no tab for it.
class CollectiblesButtonView final : public Component, public Board::IHomeButton {
public:
    void Provide(std::function<bool()> isWanted, std::function<void()> open);
    Observable<bool> ShouldShow() override;
    void Hide() override { _isShown = false; }

private:
    Ref<Ui::IBay> _bay = Field("bay", &_bay);
    std::function<bool()> _isWanted;
    bool _isShown = false;  // a finger that was on it when the buttons left opens nothing
};

}  // namespace Vandrel::Collectibles
