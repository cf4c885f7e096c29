#pragma once

#include "engine/field.h"
#include "streams/observable.h"

// What every kind of skin that players collect offers: those of the category wheel and those of the pawn. A skin is
// known by its identifier, "Classic" being the built-in one; on the screen it is a template.
namespace Vandrel::Collectibles {

using Skins = std::vector<std::string>;

class IGetCollectible {
public:
    virtual ~IGetCollectible() = default;
    virtual Observable<TemplateRef> Execute(const std::string& collectibleId) = 0;
};

class IGetCollectiblePreview {
public:
    virtual ~IGetCollectiblePreview() = default;
    virtual Observable<Sprite> Execute(const std::string& collectibleId) = 0;
};

// The skins that the player owns.
class IGetUserCollectibles {
public:
    virtual ~IGetUserCollectibles() = default;
    virtual Observable<Skins> Execute() = 0;       // as they were read before
    virtual Observable<Skins> ForceExecute() = 0;  // read anew
};

// The skin that the player uses; nothing stands for the built-in one.
class ISelectedCollectibleRepository {
public:
    virtual ~ISelectedCollectibleRepository() = default;
    virtual Maybe<std::string> Get() = 0;
    virtual void Save(const std::string& collectibleId) = 0;
};

class ICollectiblesConfigRepository {  // the catalogue, once it was read
public:
    virtual ~ICollectiblesConfigRepository() = default;
    virtual Maybe<Skins> Get() = 0;
    virtual void Save(const Skins& catalogue) = 0;
};
class IUserCollectiblesRepository {  // the owned ones, once they were read
public:
    virtual ~IUserCollectiblesRepository() = default;
    virtual Maybe<Skins> Get() = 0;
    virtual void Save(const Skins& owned) = 0;
};
class ICollectiblePreviewRepository {
public:
    virtual ~ICollectiblePreviewRepository() = default;
    virtual Maybe<Sprite> GetById(const std::string& collectibleId) = 0;
    virtual void Save(const std::string& collectibleId, const Sprite& preview) = 0;
};

class ICollectiblesConfigService {
public:
    virtual ~ICollectiblesConfigService() = default;
    virtual Observable<Skins> Get() = 0;
};
class IGetCollectiblePreviewService {
public:
    virtual ~IGetCollectiblePreviewService() = default;
    virtual Observable<Sprite> GetById(const std::string& collectibleId) = 0;
};

// A screen on which the player chooses a skin.
class ICollectibleInventoryView {
public:
    virtual ~ICollectibleInventoryView() = default;
    virtual void Hide() = 0;
    virtual void ShowCollectiblePreview(const Sprite& preview) = 0;
    virtual void RefillLoopVerticalScrollRect() = 0;
    virtual void UpdateCollectibleNameFor(const std::string& collectibleId) = 0;
    virtual void ShowEquippedButton() = 0;
    virtual void ShowDisabledEquipButton() = 0;
    virtual void ShowEquipButton() = 0;
    virtual void ShowUnlockedCollectibleFromTotal(int unlocked, int total) = 0;
    virtual void OpenTutorial() = 0;
    virtual void CloseTutorial() = 0;
    virtual void Show() = 0;
};

}  // namespace Vandrel::Collectibles
