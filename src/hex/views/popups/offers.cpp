#include "views/popups/offers.h"

#include "texts/translator.h"

namespace Vandrel::Hex {
namespace {
constexpr const char *coinsId = "coins", *source = "another_chance";
}

void OfferView::ShowPrice(int price, bool hasVideo) {
    _price->SetValue(std::to_string(price));
    if (hasVideo) return;
    _video->SetActive(false);
    const float room = _belowVideo.front()->AnchoredPosition().y - _video->AnchoredPosition().y;
    for (const Ref<SceneObject>& below : _belowVideo) below->SetAnchoredPosition(below->AnchoredPosition() - Vec2{0, room});
    const Ref<SceneObject> panel = _video->Parent();
    panel->SetSize({panel->Size().x, panel->Size().y + room});
}

void OfferView::Pressed(int button) {
    if (button > Video) return Close(button);
    _wanted.OnNext(button);
}

void OfferView::SetBusy(bool busy) {
    EnableButtons(!busy);
    busy ? _loader->Begin() : _loader->End();
}

void OfferView::Accept(int way) {
    Close(way);
    Tell();
}

void DontBlockTileView::ShowSkin(const std::string& skin) {
    _title->SetValue(Translation::Translate("TID_hex_offer_title_" + skin));
    _say->SetValue(Translation::Translate("TID_hex_offer_" + skin));
    for (const Ref<Text>& label : _labels)
        label->SetValue(Translation::Translate(skin == "no_more_attempts" ? "TID_hex_offer_again" : "TID_hex_offer_keep"));
    _scenes->Show(skin);
}

void OfferPresenter::Show(bool wasAutomaticallyOpened) {
    const bool hasVideo = _parts.Ads->IsAvailable(Ads::AdsSpaceId::SecondChanceVideoReward);
    _view->ShowPrice(_price, hasVideo);
    _view->Wanted().Subscribe(_life, [this](int way) {
        _view->SetBusy(true);
        (way == OfferView::Coins ? Pay() : Watch())
            .DefaultIfEmpty(false)
            .Subscribe(
                _life, [this, way](bool paid) { paid ? Sell(way) : _view->SetBusy(false); },
                [this](const std::exception_ptr& error) {
                    _view->SetBusy(false);
                    _parts.Errors->OpenGenericInAppErrorPopUp(error, source);
                });
    });
    ++_parts.Counts->ShownTimes;
    _parts.Metrics->TrackAnotherChance(_price, _parts.Counts->ShownTimes, hasVideo ? "both" : "coins", wasAutomaticallyOpened);
}

Observable<bool> OfferPresenter::Pay() const {
    const Economy::ModifyResourceEvent spent{{{coinsId, _price, Nothing}}, Economy::ResourceEventOperation::Decrement, source, _gameMode};
    return _parts.Resources->GetUserResources().TakeOne().SelectMany([resources = _parts.Resources, notEnoughCoins = _parts.NotEnoughCoins,
                                                                      price = _price, gameMode = _gameMode,
                                                                      spent](const std::vector<Economy::QlvUserResource>& all) {
        if (Economy::FindResource(all, coinsId).Amount < price) return notEnoughCoins->Execute(gameMode).Select([] { return false; });
        return resources->Apply({spent}).Select([] { return true; });
    });
}

Observable<bool> OfferPresenter::Watch() const { return _parts.Ads->Show(Ads::AdsSpaceId::SecondChanceVideoReward, source).Take(1); }

void OfferPresenter::Sell(int way) {
    const bool byVideo = way == OfferView::Video;
    _parts.Metrics->TrackAnotherChanceUsed(byVideo ? 0 : _price, byVideo ? "video" : "coins");
    ++_parts.Counts->UsedTimes;
    _view->Accept(way);
}

}  // namespace Vandrel::Hex
