#pragma once

#include "engine/ref.h"
#include "foundation/type_key.h"
#include "streams/broker.h"

namespace Vandrel {

template <class T>
class Observable;

// The wiring is wrong: nothing registered, a circle, a class that can't be built.
class ContractAssertionException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Builds the program's services and presenters from their constructors alone and keeps one of each. Only wiring files
// include this.
//
//   DependencyManager::Register<ICart, Cart>();                // Cart is built when somebody first needs an ICart
//   DependencyManager::Register<IWallet>(wallet);              // a ready object
//   DependencyManager::Register<IWallet>([] { return ServiceProvider::Wallet(); });  // asked for when somebody first needs it
//   auto cart = DependencyManager::Resolve<ICart>();
//   auto presenter = DependencyManager::CreateWith<CartPresenter>(view);
//
// A class built here has exactly one constructor, without default arguments, whose parameters are std::shared_ptr,
// Observable or Ref.
class DependencyManager {
public:
    // Once an abstraction has an implementation or an object, a further mapping changes nothing.
    template <class A, class C>
    static void Register() {
        static_assert(std::is_base_of_v<A, C>, "the implementation doesn't derive from the abstraction");
        Map(TypeKey::Of<A>(), {TypeKey::Of<C>(), &Make<C>, &Convert<A, C>});
    }
    template <class C>
    static void Register() {
        Register<C, C>();
    }
    // A ready object replaces whatever was there; an empty one makes the next Resolve build it.
    template <class A>
    static void Register(std::type_identity_t<std::shared_ptr<A>> object) {
        Put(TypeKey::Of<A>(), {TypeKey::Of<A>(), nullptr, &Convert<A, A>}, std::move(object));
    }
    template <class A, class C>
    static void Register(std::type_identity_t<std::shared_ptr<C>> object) {
        static_assert(std::is_base_of_v<A, C>, "the implementation doesn't derive from the abstraction");
        Put(TypeKey::Of<A>(), {TypeKey::Of<C>(), &Make<C>, &Convert<A, C>}, std::move(object));
    }
    // make() gives a std::shared_ptr and captures nothing.
    template <class A, class F>
    requires std::is_empty_v<F>
    static void Register(F) {
        Map(TypeKey::Of<A>(), {TypeKey::Of<A>(), [] { return std::shared_ptr<void>(std::shared_ptr<A>(F()())); }, &Convert<A, A>});
    }
    template <class T>
    static void RegisterStream(Observable<T> stream) {
        Register<Observable<T>>(std::make_shared<Observable<T>>(std::move(stream)));
    }
    template <class T>
    static void RegisterHandle(Ref<T> handle) {
        Register<Ref<T>>(std::make_shared<Ref<T>>(std::move(handle)));
    }

    template <class T>
    static std::shared_ptr<T> Resolve() {
        std::shared_ptr<void> found = Find(TypeKey::Of<T>());
        T* const object = static_cast<T*>(found.get());
        return std::shared_ptr<T>(std::move(found), object);
    }

    // Always a new C. Each parameter takes the first of the given arguments that converts to it; what remains is
    // resolved. The new object becomes the one that Resolve gives; one that was built around a scene object only for as
    // long as somebody else keeps it, since a view owns its presenter.
    template <class C, class... Given>
    static std::shared_ptr<C> CreateWith(Given... given) {
        const Building building(TypeKey::Of<C>());
        std::shared_ptr<C> made = Construct<C>(Offer<Given...>{{std::move(given)...}});
        Keep(TypeKey::Of<C>(), made, (IsHandle<Given> || ...));
        return made;
    }

    static void Clear();

private:
    struct Mapping {
        TypeKey implementation;
        std::shared_ptr<void> (*make)();  // null: only ready objects
        std::shared_ptr<void> (*convert)(const std::shared_ptr<void>& implementation);
    };
    // Marks a class as being built, for the chain that errors name and to notice circles.
    class Building {
    public:
        explicit Building(TypeKey type);
        ~Building();
        Building(const Building&) = delete;
    };

    static std::unordered_map<const void*, Mapping>& Mappings();
    static void Map(TypeKey abstraction, Mapping mapping);
    static void Put(TypeKey abstraction, Mapping mapping, std::shared_ptr<void> object);
    static void Keep(TypeKey implementation, std::shared_ptr<void> object, bool onlyWhileUsed);
    static std::shared_ptr<void> Find(TypeKey abstraction);

    template <class T>
    static std::true_type HandleTest(const Ref<T>*);
    static std::false_type HandleTest(...);
    template <class G>
    static constexpr bool IsHandle = decltype(HandleTest(static_cast<G*>(nullptr)))::value;

    // Stands for a constructor's parameter, whatever its type: finds out how many there are.
    struct Probe {
        template <class T>
        operator std::shared_ptr<T>() const;
        template <class T>
        operator Observable<T>() const;
        template <class T>
        operator Ref<T>() const;
        operator MessageBroker() const;
    };
    template <std::size_t>
    using ProbeAt = Probe;
    template <class C, std::size_t... I>
    static constexpr bool Takes(std::index_sequence<I...>) {
        return __is_constructible(C, ProbeAt<I>...);
    }
    template <class C, std::size_t N = 0>
    static constexpr std::size_t Arity() {
        static_assert(N < 40, "no constructor whose parameters are all std::shared_ptr, Observable, Ref or MessageBroker");
        if constexpr (Takes<C>(std::make_index_sequence<N>())) return N;
        else return Arity<C, N + 1>();
    }

    // Stands for a parameter too, and gives it its value.
    template <class... Given>
    struct Offer {
        std::tuple<Given...> given;

        template <class T>
        operator std::shared_ptr<T>() const {
            return Pick<std::shared_ptr<T>, 0>([] { return Resolve<T>(); });
        }
        template <class T>
        operator Observable<T>() const {
            return Pick<Observable<T>, 0>([] { return *Resolve<Observable<T>>(); });
        }
        template <class T>
        operator Ref<T>() const {
            return Pick<Ref<T>, 0>([] { return *Resolve<Ref<T>>(); });
        }
        operator MessageBroker() const {
            return Pick<MessageBroker, 0>([] { return *Resolve<MessageBroker>(); });
        }

    private:
        template <class P, std::size_t I, class F>
        P Pick(F resolve) const {
            if constexpr (I == sizeof...(Given)) return resolve();
            else if constexpr (std::is_convertible_v<const std::tuple_element_t<I, std::tuple<Given...>>&, P>)
                return Present(std::get<I>(given)) ? P(std::get<I>(given)) : Pick<P, I + 1>(resolve);
            else return Pick<P, I + 1>(resolve);
        }
        template <class G>
        static bool Present(const G& given) {
            if constexpr (requires { static_cast<bool>(given); }) return static_cast<bool>(given);
            else return true;
        }
    };

    template <class C, class O>
    static std::shared_ptr<C> Construct(const O& offer) {
        return Construct<C>(offer, std::make_index_sequence<Arity<C>()>());
    }
    // In braces, so that the parameters get their values from first to last.
    template <class C, class O, std::size_t... I>
    static std::shared_ptr<C> Construct([[maybe_unused]] const O& offer, std::index_sequence<I...>) {
        return std::shared_ptr<C>(new C{((void)I, offer)...});
    }
    // Offers only what is registered: most classes are built this way, so it is kept cheap to compile.
    struct Registered {
        template <class T>
        operator std::shared_ptr<T>() const {
            return Resolve<T>();
        }
        template <class T>
        operator Observable<T>() const {
            return *Resolve<Observable<T>>();
        }
        template <class T>
        operator Ref<T>() const {
            return *Resolve<Ref<T>>();
        }
        operator MessageBroker() const { return *Resolve<MessageBroker>(); }
    };
    template <class C>
    static std::shared_ptr<void> Make() {
        return Construct<C>(Registered());
    }
    template <class A, class C>
    static std::shared_ptr<void> Convert(const std::shared_ptr<void>& object) {
        return std::shared_ptr<A>(std::static_pointer_cast<C>(object));
    }
};

}  // namespace Vandrel
