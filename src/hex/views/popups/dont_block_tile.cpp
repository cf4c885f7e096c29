#include "views/popups/dont_block_tile.h"

#include "localisation_audio_ui/translator.h"
#include "store/mini_shop.h"

namespace Vandrel::Hex {
namespace {
constexpr const char *coinsId = "coins", *source = "another_chance";
}

void DontBlockTileView::ShowWith(const std::string& skin, int price, bool hasVideo) {
    const auto translator = Translation::TranslatorProvider::GetTranslator();
    _title->SetValue(translator->Translate("TID_hex_offer_title_" + skin));
    _say->SetValue(translator->Translate("TID_hex_offer_" + skin));
    const std::string label = translator->Translate(skin == "no_more_attempts" ? "TID_hex_offer_again" : "TID_hex_offer_keep");
    _buyLabel->SetValue(label);
    _videoLabel->SetValue(label);
    _price->SetValue(std::to_string(price));
    _scenes->Show(skin);
    if (hasVideo) return;
    _video->SetActive(false);
    const float room = _belowVideo.front()->AnchoredPosition().y - _video->AnchoredPosition().y;
    for (const Ref<SceneObject>& below : _belowVideo) below->SetAnchoredPosition(below->AnchoredPosition() - Vec2{0, room});
    const Ref<SceneObject> panel = _video->Parent();
    panel->SetSize({panel->Size().x, panel->Size().y + room});
}

void DontBlockTileView::Pressed(int button) {
    if (button > Video) return Close(button);
    _wanted.OnNext(button);
}

int DontBlockTilePresenter::Price() const { return _config->GetDontBlockTilePrice(_level->Offers.UsedTimes); }

void DontBlockTilePresenter::Show(const std::string& skin, bool wasAutomaticallyOpened) {
    const bool hasVideo = _ads->IsAvailable(Ads::AdsSpaceId::SecondChanceVideoReward);
    _view->ShowWith(skin, Price(), hasVideo);
    _view->Wanted().Subscribe(_life, [this](int way) { way == DontBlockTileView::Coins ? Pay() : Watch(); });
    ++_level->Offers.ShownTimes;
    _metrics->TrackAnotherChance(Price(), hasVideo ? "both" : "coins", wasAutomaticallyOpened);
}

void DontBlockTilePresenter::Pay() {
    _view->Lock(true);
    const int price = Price();
    const Economy::ModifyResourceEvent spent{
        {{coinsId, price, Nothing}}, Economy::ResourceEventOperation::Decrement, source, Board::NameOf(_config->CurrentLevelType())};
    _resources->GetUserResources()
        .TakeOne()
        .SelectMany([=, this](const std::vector<Economy::QlvUserResource>& all) {
            if (Economy::FindResource(all, coinsId).Amount < price) return Store::NotEnoughCoins("hex_another_chance").Select([] { return false; });
            return _resources->Apply({spent}).Select([] { return true; });
        })
        .OrLog()
        .DefaultIfEmpty(false)
        .Subscribe(_life, [this](bool paid) { paid ? Sell(DontBlockTileView::Coins) : _view->Lock(false); });
}

void DontBlockTilePresenter::Watch() {
    _view->Lock(true);
    _ads->Show(Ads::AdsSpaceId::SecondChanceVideoReward, "hex_another_chance").OrLog().DefaultIfEmpty(false).Subscribe(_life, [this](bool watched) {
        watched ? Sell(DontBlockTileView::Video) : _view->Lock(false);
    });
}

void DontBlockTilePresenter::Sell(int way) {
    const bool byVideo = way == DontBlockTileView::Video;
    _metrics->TrackAnotherChanceUsed(byVideo ? 0 : Price(), byVideo ? "video" : "coins");
    ++_level->Offers.UsedTimes;
    _view->Accept(way);
}

}  // namespace Vandrel::Hex
