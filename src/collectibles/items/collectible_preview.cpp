#include "items/collectible_preview.h"

#include "engine/resources.h"

namespace Vandrel::Collectibles {

Observable<Ref<ICollectibleWidget>> CollectiblePreviewWidget::Load(const std::string& id, PreviewStatus status) {
    return Observable<Ref<ICollectibleWidget>>::Defer([this, id, status] {
               _loading.Clear();
               if (_picture && _showUserProfilePicture)
                   _parts.profilePicture().Subscribe(_loading, [this](const Sprite& picture) { _picture->SetPicture(picture); });
               for (const Ref<Graphic>& one : _behind)
                   one->SetTint(Resources::PaletteColour(status == PreviewStatus::Locked ? "A885DB" : "white"));
               return _parts.widgets->InstantiateWidget(id).Select([this, status](const Ref<SceneObject>& figure) {
                   _container->DestroyChildren();
                   figure->SetParent(_container, Keep::LocalPlace);
                   _shown = figure->Get<CollectibleWidget>();
                   _shown->Load(_parts.currentUser(), status != PreviewStatus::Locked);
                   return Ref<ICollectibleWidget>(_shown);
               });
           })
        .BoundTo(*this);
}

void CollectiblePreviewResolverView::OnCreated() {
    for (const Ref<CollectiblePreviewWidget>& widget : _widgets) widget->Object()->SetActive(false);
}

Observable<Ref<ICollectibleWidget>> CollectiblePreviewResolverView::Load(const std::string& itemId, PreviewStatus status, const std::string& type) {
    const auto fitting = std::find(_types.begin(), _types.end(), type);
    if (fitting == _types.end()) return Observable<Ref<ICollectibleWidget>>::Throw(std::invalid_argument("no preview for a " + type));
    _chosen = _widgets.at(std::size_t(fitting - _types.begin()));
    for (const Ref<CollectiblePreviewWidget>& widget : _widgets) widget->Object()->SetActive(widget == _chosen);
    return _chosen->Load(itemId, status);
}

}  // namespace Vandrel::Collectibles
