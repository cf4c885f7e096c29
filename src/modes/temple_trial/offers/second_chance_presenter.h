#pragma once

#include "streams/subject.h"
#include "temple_trial/visit.h"

namespace Vandrel::Modes::TempleTrial {

class SecondChanceView;

// One offer, from its opening to its answer. A choice locks the others until it is refused or done.
class SecondChancePresenter {
public:
    SecondChancePresenter(Ref<SecondChanceView> view, VisitPtr visit, int levelId, bool inGame);
    Observable<PayLevelAction> Answer() const { return _answer.AsObservable(); }
    void OnBuyWithCoinsClicked();
    void OnVideoRewardClicked();
    void OnClose();

private:
    int GetPrice() const;
    void Open(std::int64_t coins);
    void Count();
    void Unlock();
    void ShowResult(PayLevelAction result);

    Ref<SecondChanceView> _view;
    VisitPtr _visit;
    int _levelId;
    bool _inGame;
    const char* _placement;
    bool _busy = false, _over = false;
    ReplaySubject<PayLevelAction> _answer;
    Disposer _paying;
    Lifetime _life;
};

}  // namespace Vandrel::Modes::TempleTrial
