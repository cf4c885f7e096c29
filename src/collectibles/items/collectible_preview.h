#pragma once

#include "engine/graphics.h"
#include "items/collectible_widget.h"

namespace Vandrel::Collectibles {

// A piece to look at. A frame has a picture inside: the player's own, or the one that the template has.
class CollectiblePreviewWidget final : public Component {
public:
    struct Parts {
        std::shared_ptr<ICollectibleWidgetProvider> widgets;
        std::function<std::string()> currentUser;
        std::function<Observable<Sprite>()> profilePicture;
    };
    void Use(Parts parts) { _parts = std::move(parts); }

    // In place of the one before; its widget, or why it can't be shown.
    Observable<Ref<ICollectibleWidget>> Load(const std::string& id, PreviewStatus status);
    Ref<CollectibleWidget> Shown() const { return _shown; }

private:
    Ref<SceneObject> _container = Field("container", &_container);
    Ref<Image> _picture = Field("picture", &_picture, Ref<Image>());
    std::vector<Ref<Graphic>> _behind = Field("behind", &_behind, std::vector<Ref<Graphic>>());  // tinted with a locked frame
    bool _showUserProfilePicture = Field("showUserProfilePicture", &_showUserProfilePicture, false);

    Parts _parts;
    Ref<CollectibleWidget> _shown;
    Disposer _loading;
};

// Of the previews that it has, one for each type, shows the one that fits.
class CollectiblePreviewResolverView final : public Component, public ICollectiblePreviewResolverView {
public:
    Observable<Ref<ICollectibleWidget>> Load(const std::string& itemId, PreviewStatus status, const std::string& type) override;
    Ref<CollectibleWidget> Shown() const { return _chosen ? _chosen->Shown() : Ref<CollectibleWidget>(); }
    void OnCreated() override;

private:
    Ref<CollectiblePreviewWidget> _chosen;
    std::vector<std::string> _types = Field("types", &_types);
    std::vector<Ref<CollectiblePreviewWidget>> _widgets = Field("widgets", &_widgets);  // one a type
};

}  // namespace Vandrel::Collectibles
