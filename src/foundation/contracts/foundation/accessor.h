#pragma once

namespace Vandrel {

// One entry of the composition root. A feature's contracts declare its accessors in the namespaces ServiceProvider,
// ActionsProvider, RepositoryProvider or EventProvider:
//
//   namespace Vandrel::ServiceProvider {
//   inline constexpr Accessor<Trivia::IImageService> ImageService{"ServiceProvider.ImageService"};
//   }
//
// and a feature's register.cpp, where it is joined to the others, gives its classes what ServiceProvider::ImageService()
// answers. The one who builds it calls Provide() in its own register.cpp: neither side knows the other.
class AccessorTable {
public:
    static std::shared_ptr<void> Get(const char* name);  // throws with the name when nobody provides it
    static void Provide(const char* name, std::function<std::shared_ptr<void>()> make);
    static bool Provided(const char* name);
};

template <class T>
class Accessor {
public:
    constexpr explicit Accessor(const char* name) : _name(name) {}
    std::shared_ptr<T> operator()() const { return std::static_pointer_cast<T>(AccessorTable::Get(_name)); }
    constexpr const char* Name() const { return _name; }
    // `make` runs on every call; how long its result lives (new, one for all, resolved) is its own business.
    void Provide(std::function<std::shared_ptr<T>()> make) const {
        AccessorTable::Provide(_name, [make = std::move(make)]() -> std::shared_ptr<void> { return make(); });
    }

private:
    const char* _name;
};

}  // namespace Vandrel
