#include "rewards/reward_view.h"

#include "audio/audio.h"
#include "backend/game_settings.h"
#include "economy/amount_text.h"
#include "engine/resources.h"
#include "engine/template.h"
#include "foundation/stream_operators.h"
#include "shell/transitions.h"
#include "texts/translator.h"

namespace Vandrel::Economy {
namespace {

// Names come from the server; the game may know less of them.
bool Has(const std::string& folder, const std::string& name) {
    const auto plain = [](unsigned char letter) { return std::isalnum(letter) || letter == '_' || letter == '-'; };
    return std::all_of(name.begin(), name.end(), plain) && Resources::HasTemplate(folder + name);
}

}  // namespace

std::string ChestOf(const std::string& rewardName) {
    if (rewardName == "CHEST_S") return "art/chest-wood";
    if (rewardName == "CHEST_L") return "art/chest-gold";
    if (rewardName == "CHEST_XL") return "art/chest-platinum";
    if (rewardName == BonusChest) return "art/chest-violet";
    return "art/chest-silver";
}

void RewardItemView::Show(const RewardItemModel& model, const WheelPictures& wheels) {
    _icon->DestroyChildren();
    const std::string& id = model.resourceId;
    if (id.find("roulette-") != std::string::npos) return ShowWheel(id.substr(id.rfind('-') + 1), wheels);
    const bool isKnown = Has("RewardIcons/", id);
    Instantiate("RewardIcons/" + (isKnown ? id : "Unknown"), _icon);
    _quantity->SetValue(QuantityText(id, model.quantity, id == "coins" ? "" : "x"));
    _name->SetValue(isKnown ? Translation::TranslateSingularOrPlural("TID_" + id, id == "noAds" ? 1 : model.quantity) : "");
}

// There is one of each: its name stands where others have their number.
void RewardItemView::ShowWheel(const std::string& skin, const WheelPictures& wheels) {
    const Ref<Image> picture = Instantiate(Template<"RewardIcons/RoulettePrize">, _icon)->Get<Image>();
    wheels(skin).OrLog().Subscribe(picture, [picture](const Sprite& wheel) { picture->SetPicture(wheel); });
    _quantity->SetValue(Has("Roulettes/", skin) ? Translation::Translate("roulette_name_" + skin) : "");
    _name->SetValue("");
}

ChestView::ChestView() {
    Operation("OnChestOpened", [this](const std::string&) {
        if (_presenter) _presenter->OnChestOpened();
    });
}

void ChestView::OnEnabled() {
    if (!HasNext()) {  // newly made, or back from beneath another view
        if (_presenter && !_chestButton->Enabled()) _animator->Play("Opened");
        return;
    }
    Leave();
    const Showing showing = TakeShowing();
    _withoutContinueButton = showing.withoutContinueButton;
    _navigationType = showing.navigationType;
    SetChest(showing.reward.name);
    for (const Ref<Button>& button : {_openButton, _triplicateRewardButton, _skipButton, _claimButton}) button->Object()->SetActive(false);
    _coinsHud->Object()->SetActive(false);
    if (_extraCoins) _extraCoins->SetActive(false);

    _presenter = Present(showing);
    const auto presenter = _presenter.get();
    OnClickThrottleFirst(_openButton).Merge(OnClickThrottleFirst(_chestButton)).Subscribe(_showing, [presenter] { presenter->OpenButtonHandler(); });
    OnClickThrottleFirst(_claimButton).Subscribe(_showing, [presenter] { presenter->ClaimButtonHandler(); });
    OnClickThrottleFirst(_triplicateRewardButton).Subscribe(_showing, [presenter] { presenter->TriplicateRewardButtonHandler(); });
    OnClickThrottleFirst(_skipButton).Subscribe(_showing, [this] { SkipAnimation(); });
    _animator->WaitPlayed("WoodenChestRewardIn").Subscribe(_showing, [this] { _openButton->Object()->SetActive(_chestButton->Enabled()); });
}

std::shared_ptr<PopupRewardPresenter> ChestView::Present(const Showing& showing) {
    return std::make_shared<PopupRewardPresenter>(Ref<IPopupRewardView>(this, PulseMark()),
                                                  PopupReward{showing.reward, showing.source, showing.referral, showing.adPlacement,
                                                              showing.multiplyOffered, showing.grants, showing.onDismissed},
                                                  _parts);
}

// A reward that came while this one was open is the player's too, though its chest was never seen.
void ChestView::DidUnload() {
    Leave();
    if (HasNext()) Present(TakeShowing())->Gone();
}

void ChestView::Leave() {
    _showing.Dispose();
    if (const auto presenter = std::exchange(_presenter, nullptr)) presenter->Gone();
}

void ChestView::SetChest(const std::string& rewardName) {
    _closedChest->SetPicture({ChestOf(rewardName)});
    _openChest->SetPicture({ChestOf(rewardName) + "-open"});
    _chestButton->SetEnabled(true);
}

void ChestView::UpdateView(const std::vector<RewardItemModel>& models) {
    const std::size_t shown = std::min(models.size(), _places.size());
    for (std::size_t i = 0; i < _places.size(); ++i) _places[i]->SetActive(i + 1 == shown);
    if (shown == 0) return;
    const auto items = _places[shown - 1]->AllInChildren<RewardItemView>();
    for (std::size_t i = 0; i < std::min(items.size(), shown); ++i) items[i]->Show(models[i], _wheels);
}

void ChestView::RunOpenChestAnimation() {
    _openButton->Object()->SetActive(false);
    _chestButton->SetEnabled(false);
    _animator->SetTrigger("openChest");
    if (!_parts.settings->GetBool("enable_reward_animation_skip", true)) return;
    Timer(TimeSpan::FromSeconds(0.2)).Subscribe(_showing, [this] { _skipButton->Object()->SetActive(true); });
}

void ChestView::SkipAnimation() {
    _parts.audio->StopSFXs();
    _animator->SetTrigger("endAnimation");
    _presenter->OnChestOpened();
}

void ChestView::ShowTripleReward(int multiplier) {
    _skipButton->Object()->SetActive(false);
    _multiplyText->SetValue(multiplier == 2   ? Translation::Translate("TID_prize_double_button")
                            : multiplier == 3 ? Translation::Translate("TID_prize_triple_button")
                                              : Translation::Translate("prize_multiply_button", {std::to_string(multiplier)}));
    _triplicateRewardButton->Object()->SetActive(true);
    if (!_withoutContinueButton) EnableContinueButton();
}

void ChestView::ShowContinue() {
    _skipButton->Object()->SetActive(false);
    _triplicateRewardButton->Object()->SetActive(false);
    EnableContinueButton();
}

void ChestView::FinishedVideoReward() {
    ShowContinue();
    if (_extraCoins) _extraCoins->SetActive(true);
    _animator->SetTrigger("multiplied");
}

void ChestView::TriggerCoinsAnimation(std::int64_t initialCoins, int coinsQty, std::function<void()> onFinished) {
    _triplicateRewardButton->Object()->SetActive(false);
    _claimButton->Object()->SetActive(false);
    _coinsHud->Object()->SetActive(true);
    _animator->SetTrigger("claimReward");
    _coinsHud->AnimateTransaction(initialCoins, coinsQty, TransactionType::DEPOSIT, std::move(onFinished));
}

void ChestView::Close() {
    for (const Ref<Button>& button : {_triplicateRewardButton, _claimButton}) button->Object()->SetActive(false);
    if (!HasNavigator()) return;
    if (_navigationType == Shell::NavigationType::OVERLAY) DismissOverlay(std::make_shared<Shell::TransitionAlpha>(0.75f));
    else GoBack(std::make_shared<Shell::TransitionAlpha>(0.25f));
}

}  // namespace Vandrel::Economy
