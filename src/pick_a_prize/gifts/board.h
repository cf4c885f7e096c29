#pragma once

#include "core/events.h"
#include "gifts/card.h"
#include "streams/subject.h"
#include "widgets/life_cycle.h"

namespace Vandrel::PickAPrize {

class BoardStateRepository;
class PickAPrizeGateway;
class RetriesRepository;

// Four gifts on two shelves. What a stage brings is known before one is touched: here it is laid out around the player's pick.
class UnityPickAPrizeBoardWidget final : public Ui::SubscriptableView {
public:
    Observable<CardPicked> OnCardPicked() const { return _picked.AsObservable(); }
    void EnableTouchOfCurrentCards(bool isActive);

    // Each gives one item once all has moved.
    Observable<Unit> ShowCards(const Stage& stage);
    Observable<Unit> ShowWithSuccess(int slotIndex, const Stage& stage, std::function<void()> onWinningCardShown);
    Observable<Unit> ShowWithFailure(int slotIndex) { return _cards.at(slotIndex)->FlipWithCross(true); }
    Observable<Unit> MoveCardsOut();
    void SetupForRetry();  // the cross stays where it was found

private:
    void Touched(int index);
    void ClearContainers();

    std::shared_ptr<CardContainerConfiguration> _cardContainerConfiguration = Field("cardContainerConfiguration", &_cardContainerConfiguration);
    std::vector<Ref<SceneObject>> _places = Field("places", &_places);
    Ref<SceneObject> _rays = Field("rays", &_rays);  // behind the gift that was picked
    std::vector<Ref<PickAPrizeCardContainer>> _cards;
    Subject<CardPicked> _picked;
};

class PickAPrizeBoardWidgetPresenter final : public LifeCyclePresenter {
public:
    PickAPrizeBoardWidgetPresenter(const Ref<UnityPickAPrizeBoardWidget>& view, std::shared_ptr<PickAPrizeGateway> gateway,
                                   std::shared_ptr<BoardStateRepository> boardState, std::shared_ptr<RetriesRepository> retries)
        : LifeCyclePresenter(view), _view(view), _gateway(std::move(gateway)), _boardState(std::move(boardState)), _retries(std::move(retries)) {}

private:
    void Present(const Disposer& disposer) override;
    void Deal(const Stage& stage);
    void ShowResult(const CardPicked& picked, const Stage& stage);
    void ContinueWithWinningFlow(const CardPicked& picked, const Stage& stage);
    void ContinueWithLosingFlow(const CardPicked& picked, const Stage& stage);
    void AdvanceStage();
    void ProcessPaymentResult(const UnlockStage& answer);
    void PlayOn();

    Ref<UnityPickAPrizeBoardWidget> _view;
    std::shared_ptr<PickAPrizeGateway> _gateway;
    std::shared_ptr<BoardStateRepository> _boardState;
    std::shared_ptr<RetriesRepository> _retries;
};

}  // namespace Vandrel::PickAPrize
