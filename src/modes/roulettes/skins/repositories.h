#pragma once

#include "modes/roulette_skins.h"

namespace Vandrel {
class IUserPlayerPrefs;
}

namespace Vandrel::Modes::Roulettes {

using Collectibles::Skins;

class CustomRoulettesConfigRepository final : public Collectibles::ICollectiblesConfigRepository {
public:
    Maybe<Skins> Get() override { return _catalogue; }
    void Save(const Skins& catalogue) override { _catalogue = catalogue; }

private:
    Maybe<Skins> _catalogue;
};

// Every skin that was ever drawn, for a catalogue without a server.
class GetClientCollectiblesConfigRepository final : public Collectibles::ICollectiblesConfigRepository {
public:
    Maybe<Skins> Get() override;
    void Save(const Skins&) override {}
};

class UserRouletetsRepository final : public Collectibles::IUserCollectiblesRepository {
public:
    Maybe<Skins> Get() override { return _owned; }
    void Save(const Skins& owned) override { _owned = owned; }

private:
    Maybe<Skins> _owned;
};

class InMemoryRoulettePreviewRepository final : public Collectibles::ICollectiblePreviewRepository {
public:
    Maybe<Sprite> GetById(const std::string& rouletteId) override;
    void Save(const std::string& rouletteId, const Sprite& preview) override { _previews[rouletteId] = preview; }

private:
    std::map<std::string, Sprite> _previews;
};

// The template of the skin that was used last.
class LastCustomRoulettePrefabRepository final : public ILastCustomRoulettePrefabRepository {
public:
    Maybe<TemplateRef> Get(const std::string& rouletteId) override;
    void Set(const TemplateRef& prefab, const std::string& rouletteId) override;

private:
    std::string _lastId;
    TemplateRef _lastRoulette;
};

class LastRouletteUnlockedRepository final : public ILastRouletteUnlockedRepository {
public:
    static constexpr const char* NewRouletteUnlockedKey = "NewRouletteUnlocked";
    explicit LastRouletteUnlockedRepository(std::shared_ptr<IUserPlayerPrefs> preferences) : _preferences(std::move(preferences)) {}
    bool HasToShow() override;
    LastUnlockedRoulette Get() override { return _lastUnlockedRoulette; }
    void ClearHasToShow() override;
    void Set(const TemplateRef& prefab, const std::string& rouletteId) override;

private:
    std::shared_ptr<IUserPlayerPrefs> _preferences;
    LastUnlockedRoulette _lastUnlockedRoulette;
};

class SelectedRouletteRepository final : public Collectibles::ISelectedCollectibleRepository {
public:
    static constexpr const char* SelectedRouletteKey = "SelectedRoulette";
    explicit SelectedRouletteRepository(std::shared_ptr<IUserPlayerPrefs> preferences) : _preferences(std::move(preferences)) {}
    Maybe<std::string> Get() override;
    void Save(const std::string& rouletteId) override;

private:
    std::shared_ptr<IUserPlayerPrefs> _preferences;
};

// While there are no skins to choose from.
class DefaultSelectedRouletteRepository final : public Collectibles::ISelectedCollectibleRepository {
public:
    Maybe<std::string> Get() override { return Nothing; }
    void Save(const std::string&) override {}
};

}  // namespace Vandrel::Modes::Roulettes
