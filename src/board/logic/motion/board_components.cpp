#include "logic/motion/board_components.h"

#include "engine/application.h"
#include "engine/scene.h"
#include "logic/domain/config.h"
#include "logic/domain/records.h"

namespace Vandrel::Board {

void AnimatorStartOffset::OnStarted() {
    if (!_startAnimationAtRandomTime) return;
    const std::string state = _animator->CurrentState();
    _animator->Play(state.substr(state.rfind('.') + 1), Random::Real(0, _maximumOffset));
}

void ImageFlipper::OnCreated() {
    const Vec2 scale = Object()->Scale();
    Object()->SetScale({_horizontalFlip ? -scale.x : scale.x, _verticalFlip ? -scale.y : scale.y});
}

Vec2 InsideTile::GetAnchorPosition(const std::string& direction) const {
    for (const Ref<SceneObject>& anchor : _anchors)
        if (anchor->Name() == direction) return anchor->AnchoredPosition();
    throw std::out_of_range("no place named '" + direction + "' in this tile");
}

CategoryDataConfig::CategoryView CategoryDataConfig::GetCategoryViewFor(Trivia::QuestionCategory category) const {
    const std::size_t i = static_cast<std::size_t>(category) - 1;  // none: out of range
    return {_colors.at(i), _visitedColors.at(i), _icons.at(i), _gemIcons.at(i)};
}

bool ProxyBannerPlaceHolderBehaviour::Find() {
    if (!_placeholder) _placeholder = FindInScene<BannerPlaceHolderBehaviour>();
    return bool(_placeholder);
}

void RegisterBoardComponents() {
    Classes::Component<AnimatorStartOffset>("AnimatorStartOffset");
    Classes::Component<ImageFlipper>("ImageFlipper");
    Classes::Component<ParticleSystemAutoDisable>("ParticleSystemAutoDisable");
    Classes::Component<PlayParticleSystem>("PlayParticleSystem");
    Classes::Component<InsideTile>("InsideTile");
    Classes::Component<BannerPlaceHolderBehaviour>("BannerPlaceHolderBehaviour");
    Classes::DataAsset<CategoryDataConfig>("CategoryDataConfig");
    Classes::DataAsset<FakeRemoteGameConfig>("FakeRemoteGameConfig");
    Classes::DataAsset<OfflineBoardDefinition>("OfflineBoardDefinition");
}

}  // namespace Vandrel::Board
