#include "views/hud/hud.h"

#include "hex/offers.h"
#include "logic/domain/grid_events.h"

namespace Vandrel::Hex {

namespace {

std::vector<TaskDTO> MissingOn(const HexagonalGrid& grid, std::vector<TaskDTO> tasks) {
    for (TaskDTO& task : tasks) {
        const auto counts = [&](Coordinates, const Tile& tile) {
            return tile.IsCompleted() && (tile.GetTypeTile() == task.type || tile.GetItemIfHas() == task.type);
        };
        task.amount = std::max(0, task.amount - int(grid.Where(counts).size()));
    }
    return tasks;
}

}  // namespace

void HexAttemptsWidgetView::LoseAttempt(int attemptsLeft) {
    _attemptAnimator->SetTrigger("Break");
    _attemptAnimator->WaitPlaying("ShieldTransitioning").Subscribe(*this, [this, attemptsLeft] { ShowAttemptsBy(attemptsLeft); });
}

void UnityHexHudView::Initialize(bool showStars, bool showObjectives, bool showAttempts) {
    _stars->SetActive(showStars);
    _objectives->Object()->SetActive(showObjectives);
    _attempts->Object()->SetActive(showAttempts);
    _rules->SetActive(!showAttempts);
    if (!showStars) _coins->SetAnchoredPosition({_coinsAlone, _coins->AnchoredPosition().y});
}

HexHudViewPresenter::HexHudViewPresenter(Ref<UnityHexHudView> view, std::shared_ptr<ICoreGameplayEventBus> eventBus,
                                         std::shared_ptr<LevelInPlay> level, std::shared_ptr<HexGameConfig> config,
                                         std::shared_ptr<HexAttempts> attempts) {
    const auto left = [attempts] { return std::max(0, attempts->GetTotalAttempts() - attempts->GetUsedAttempts()); };
    eventBus->Receive<GridCreatedEvent>().Subscribe(_life, [=](const GridCreatedEvent& created) {
        const bool isChained = config->IsHexChainedEnabled(), hasRetries = config->IsHexChainedRetriesEnabled();
        view->Initialize(!isChained, isChained, hasRetries);
        if (isChained) view->Objectives()->UpdateTarget(MissingOn(created.Grid, level->Configuration().Target.ValueOr({}).tasks));
        if (hasRetries) view->Attempts()->ShowAttemptsBy(left());
    });
    eventBus->Receive<TargetDTO>().Subscribe(_life, [view](const TargetDTO& target) {
        for (const TaskDTO& task : target.tasks) view->Objectives()->ShowMissing(task.type, task.amount);
    });
    eventBus->Receive<HexChainedTaskProgress>().Subscribe(
        _life, [view](const HexChainedTaskProgress& task) { view->Objectives()->ShowMissing(task.TypeOfTilesToComplete, task.Missing()); });
    // In the next frame, when it has been counted.
    eventBus->Receive<QuestionFailedEvent>().SelectMany([] { return NextFrame(); }).Subscribe(_life, [=] { view->Attempts()->LoseAttempt(left()); });
}

}  // namespace Vandrel::Hex
