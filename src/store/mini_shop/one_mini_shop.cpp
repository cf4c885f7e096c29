#include "mini_shop/one_mini_shop.h"

namespace Vandrel::Store {

Observable<ShopResources> OneMiniShop::ShowMiniShop(const std::string& referral) {
    return Observable<ShopResources>::Defer([this, referral] {
               if (_open) return _open->AsObservable();
               const ReplaySubject<ShopResources> answer(1);
               _open = answer;
               // Whoever asked may leave meanwhile: the shop stays, and others may wait for it.
               _shop->ShowMiniShop(referral).TakeLast().DefaultIfEmpty().Subscribe(
                   _life,
                   [this, answer](const ShopResources& bought) {
                       _open = Nothing;
                       answer.OnNext(bought);
                       answer.OnCompleted();
                   },
                   [this, answer](const std::exception_ptr& error) {
                       _open = Nothing;
                       answer.OnError(error);
                   });
               return answer.AsObservable();
           })
        .BoundTo(_life);
}

}  // namespace Vandrel::Store
