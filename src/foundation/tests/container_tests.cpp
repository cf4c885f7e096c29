#include <gtest/gtest.h>

#include "foundation/dependency_manager.h"
#include "streams/subject.h"

namespace Vandrel {
namespace {

struct IWallet {
    virtual ~IWallet() = default;
};
struct IShop {
    virtual ~IShop() = default;
    virtual std::shared_ptr<IWallet> Wallet() = 0;
};
struct Ballast {
    virtual ~Ballast() = default;
    int weight = 7;
};
struct Wallet : Ballast, IWallet {};  // its IWallet doesn't lie at its beginning
struct Shop : IShop {
    Shop(const std::shared_ptr<IWallet>& wallet, Observable<int> prices) : wallet(wallet), prices(std::move(prices)) {}
    std::shared_ptr<IWallet> Wallet() override { return wallet; }
    std::shared_ptr<IWallet> wallet;
    Observable<int> prices;
};
struct IShopView {
    virtual void Show() = 0;
};
struct ShopView : Handled, IShopView {
    void Show() override {}
};
struct ShopPresenter {
    ShopPresenter(Ref<IShopView> view, std::shared_ptr<IShop> shop) : view(view), shop(std::move(shop)) {}
    Ref<IShopView> view;
    std::shared_ptr<IShop> shop;
};
struct Hen;
struct Egg {
    explicit Egg(std::shared_ptr<Hen>) {}
};
struct Hen {
    explicit Hen(std::shared_ptr<Egg>) {}
};

struct ContainerTests : testing::Test {
    ContainerTests() { DependencyManager::Clear(); }
    ~ContainerTests() override { DependencyManager::Clear(); }

    template <class T>
    static std::string ErrorOf() {
        try {
            DependencyManager::Resolve<T>();
        } catch (const ContractAssertionException& error) {
            return error.what();
        }
        return "none";
    }
};

TEST_F(ContainerTests, BuildsWhatConstructorsAskForAndKeepsOneOfEach) {
    DependencyManager::Register<IWallet, Wallet>();
    DependencyManager::Register<Wallet>();
    DependencyManager::Register<IShop, Shop>();
    DependencyManager::RegisterStream(Observable<int>::Return(50));

    const auto shop = DependencyManager::Resolve<IShop>();
    EXPECT_EQ(shop, DependencyManager::Resolve<IShop>());
    const auto wallet = DependencyManager::Resolve<Wallet>();
    EXPECT_EQ(shop->Wallet(), std::shared_ptr<IWallet>(wallet));
    EXPECT_EQ(wallet->weight, 7);
}

TEST_F(ContainerTests, ErrorsNameTheWholeChain) {
    DependencyManager::Register<ShopPresenter>();
    DependencyManager::Register<IShop, Shop>();
    DependencyManager::RegisterStream(Observable<int>::Empty());
    DependencyManager::RegisterHandle(Ref<IShopView>());
    EXPECT_EQ(ErrorOf<ShopPresenter>(), "The type IWallet is not set yet, needed by Shop, needed by ShopPresenter");

    DependencyManager::Register<Hen>();
    DependencyManager::Register<Egg>();
    EXPECT_EQ(ErrorOf<Hen>(), "The type Hen needs itself, needed by Egg, needed by Hen");
    EXPECT_EQ(ErrorOf<Egg>(), "The type Egg needs itself, needed by Hen, needed by Egg") << "the failure before left traces";
}

TEST_F(ContainerTests, ReadyObjectsReplaceAndLaterMappingsChangeNothing) {
    const auto first = std::make_shared<Wallet>(), second = std::make_shared<Wallet>();
    DependencyManager::Register<IWallet>(first);
    DependencyManager::Register<IWallet>(second);
    DependencyManager::Register<IWallet, Wallet>();
    EXPECT_EQ(DependencyManager::Resolve<IWallet>(), std::shared_ptr<IWallet>(second));

    DependencyManager::Clear();
    DependencyManager::Register<IWallet, Wallet>();
    DependencyManager::Register<IWallet>(nullptr);
    EXPECT_TRUE(DependencyManager::Resolve<IWallet>()) << "an empty object leaves the way to build one";
}

TEST_F(ContainerTests, AFunctionIsAskedOnceAndNotBeforeSomebodyNeedsIt) {
    static int asked;
    asked = 0;
    DependencyManager::Register<IWallet>([] { return ++asked, std::make_shared<Wallet>(); });
    EXPECT_EQ(asked, 0);
    EXPECT_EQ(DependencyManager::Resolve<IWallet>(), DependencyManager::Resolve<IWallet>());
    EXPECT_EQ(asked, 1);
}

TEST_F(ContainerTests, APresenterGetsItsViewAndLivesAsLongAsSomebodyKeepsIt) {
    DependencyManager::Register<IWallet, Wallet>();
    DependencyManager::Register<IShop, Shop>();
    DependencyManager::RegisterStream(Observable<int>::Empty());
    ShopView view;

    auto presenter = DependencyManager::CreateWith<ShopPresenter>(Ref<ShopView>(&view));
    EXPECT_EQ(presenter->view.Peek(), &view);
    EXPECT_EQ(presenter->shop, DependencyManager::Resolve<IShop>());
    const std::weak_ptr<ShopPresenter> watched = presenter;
    presenter.reset();
    EXPECT_TRUE(watched.expired()) << "the container keeps a presenter whose view may be gone";

    const auto wallet = std::make_shared<Wallet>();
    const auto shop = DependencyManager::CreateWith<Shop>(wallet);
    EXPECT_EQ(shop->wallet, std::shared_ptr<IWallet>(wallet)) << "given arguments come before registered ones";
    EXPECT_EQ(DependencyManager::Resolve<IShop>(), std::shared_ptr<IShop>(shop));
}

}  // namespace
}  // namespace Vandrel
