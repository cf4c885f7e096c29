#include "lives/no_more_lives_popup.h"

#include "backend/game_settings.h"
#include "engine/object.h"
#include "foundation/stream_operators.h"
#include "hud/amounts.h"
#include "shell/error_popup.h"
#include "shell/navigation_service.h"
#include "store/mini_shop.h"
#include "store/switches.h"

namespace Vandrel::Economy {

NoMoreLivesPresenter::NoMoreLivesPresenter(Ref<INoMoreLivesPopup> view, NoMoreLivesParts parts, DateTime nextLife)
    : _view(std::move(view)), _parts(std::move(parts)), _price(_parts.lives->ExtraLifePrice()) {
    _view->InitializeCostLabel(_price);
    _view->TogglePurchase(false);
    OfferPurchase();
    _view->SetVideoRewardActiveWith(_parts.ads->IsNoMoreLivesAvailable());
    _view->PurchaseClicked().Subscribe(_life, [this] { Purchase(); });
    _view->VideoClicked().Subscribe(_life, [this] { WatchVideo(); });
    _view->CloseClicked().Subscribe(_life, [this] { Leave(false); });
    SecondsUntil(nextLife).Subscribe(
        _life, [this](int seconds) { _view->ShowTimeLeft(seconds); }, [] {}, [this] { Leave(true); });
}

void NoMoreLivesPresenter::OfferPurchase() {
    // While the balance can't be read, what was possible may be tried again.
    _parts.lives->CanAffordLivePurchase(_price)
        .Catch([this] { return Observable<bool>::Return(_affordable); })
        .Subscribe(_life, [this](bool affordable) {
            _affordable = affordable;
            _view->TogglePurchase(affordable || Switches::MiniShop(*_parts.settings));
        });
}

void NoMoreLivesPresenter::Purchase() {
    if (_busy || _leaving) return;
    _affordable ? Buy() : OpenMiniShop();
}

void NoMoreLivesPresenter::Buy() {
    _busy = true;
    _view->TogglePurchase(false);
    _purchase = Awaited(_parts.lives->BuyOneLife(_price))
                    .Subscribe(
                        _life, [this] { Leave(true); },
                        [this](const std::exception_ptr& error) {
                            _busy = false;
                            if (_leaving) return;
                            _parts.errors->OpenGenericInAppErrorPopUp(error, "extra_life");
                            OfferPurchase();
                        });
}

void NoMoreLivesPresenter::OpenMiniShop() {
    _busy = true;
    _parts.miniShop->ShowMiniShop("out_of_lives_popup")
        .SelectMany([this] { return _parts.lives->HasLivesToPlay(); })
        .SelectMany([this](bool hasLife) {
            return _parts.lives->CanAffordLivePurchase(_price).Select([hasLife](bool affordable) { return std::pair(hasLife, affordable); });
        })
        .OrLog()
        .DefaultIfEmpty()
        .Subscribe(_life, [this](const std::pair<bool, bool>& now) {
            const auto [hasLife, affordable] = now;
            _busy = false;
            hasLife || !affordable ? Leave(hasLife) : Buy();  // who has bought a life there doesn't pay for another one
        });
}

// Whoever has watched it gets the life, even if this popup went meanwhile.
void NoMoreLivesPresenter::WatchVideo() {
    if (_busy || _leaving) return;
    _busy = true;
    _parts.ads->ShowVideoReward()
        .SelectMany([life = Awaited(_parts.lives->AddLifeForVideo())](bool watched) {
            return watched ? life.Select([] { return true; }) : Observable<bool>::Return(false);
        })
        .OrLog()
        .DefaultIfEmpty(false)
        .Subscribe(ForTheProcess, [this, view = _view](bool earned) {
            if (!view) return;
            _busy = false;
            if (earned) Leave(true);
        });
}

Observable<Unit> NoMoreLivesPresenter::Awaited(const Observable<Unit>& life) {
    return Observable<Unit>::Defer([life, view = _view] {
        if (view) view->ShowWaiting(true);
        return life.Finally([view] {
            if (view) view->ShowWaiting(false);
        });
    });
}

void NoMoreLivesPresenter::Leave(bool mayPlay) {
    if (std::exchange(_leaving, true)) return;
    _purchase.Dispose();  // one that is still under way is given up, and costs nothing
    _view->Close().Subscribe(_life, [this, mayPlay] {
        if (std::exchange(_answered, true)) return;
        _answer.OnNext(mayPlay);
        _answer.OnCompleted();
    });
}

void NoMoreLivesPresenter::Gone() {
    if (std::exchange(_answered, true)) return;
    _answer.OnNext(false);
    _answer.OnCompleted();
}

Observable<bool> NoMoreLivesPopupView::Show(NoMoreLivesParts parts, DateTime nextLife) {
    const Ref<NoMoreLivesPopupView> self(this);
    Shell::NavigateAsPopup(self);
    _presenter = std::make_shared<NoMoreLivesPresenter>(Ref<INoMoreLivesPopup>(self), std::move(parts), nextLife);
    return _presenter->Answer();
}

Observable<Unit> NoMoreLivesPopupView::PurchaseClicked() { return OnClickThrottleFirst(_purchaseButton); }
Observable<Unit> NoMoreLivesPopupView::VideoClicked() { return OnClickThrottleFirst(_videoButton); }
Observable<Unit> NoMoreLivesPopupView::CloseClicked() { return OnClickThrottleFirst(_closeButton); }

void NoMoreLivesPopupView::InitializeCostLabel(int liveCost) { _cost->SetValue(AmountText(liveCost)); }
void NoMoreLivesPopupView::SetVideoRewardActiveWith(bool isActive) {
    const Ref<SceneObject> button = _videoButton->Object(), panel = button->Parent();
    if (button->ActiveSelf() == isActive) return;
    button->SetActive(isActive);
    const float room = _purchaseButton->Object()->AnchoredPosition().y - button->AnchoredPosition().y;  // the panel closes up
    panel->SetSize({panel->Size().x, panel->Size().y + (isActive ? room : -room)});
}
void NoMoreLivesPopupView::ShowTimeLeft(int seconds) { _chargeTime->SetValue(MinutesText(seconds)); }

Observable<Unit> NoMoreLivesPopupView::Close() {
    for (const Ref<Button>& button : {_purchaseButton, _closeButton, _videoButton}) button->SetEnabled(false);
    Leave();
    return Answer();
}

void NoMoreLivesPopupView::OnDestroyed() {
    Popup::OnDestroyed();
    if (_presenter) _presenter->Gone();
}

}  // namespace Vandrel::Economy
