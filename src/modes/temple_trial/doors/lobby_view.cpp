/*
 * Shows the temple's doors and the play button, and passes clicks on to the presenter it owns. The
 * presenter calls back with levels and texts, and LobbyView hands each level to its LevelView,
 * which paints a look and plays the matching clip. Door changes run under _settling, so a newer
 * update replaces one still running; the guardian's clips run apart from them under _idle.
 */
#include "temple_trial/doors/lobby_view.h"

#include "engine/application.h"
#include "engine/object.h"
#include "engine/resources.h"
#include "temple_trial/doors/lobby_presenter.h"
#include "texts/translator.h"

namespace Vandrel::Modes::TempleTrial {

// Defined here, where LobbyPresenter is complete; the header just declares it, and unique_ptr
// needs the whole type to delete it.
LobbyView::LobbyView() = default;
LobbyView::~LobbyView() = default;

void LevelView::Init(const Level& level) {
    _number->SetValue(std::to_string(level.LevelId + 1));
    _coins->SetValue(std::to_string(level.Reward));
}

const char* LevelView::Paint(LevelState state) {
    struct Look {
        const char *door, *plaque, *sign, *tag, *clip;
    };
    // The last look serves Lock and also any state not named before it, such as Default.
    const Look look = state == LevelState::Unlock     ? Look{"open", "gold", "", "", "Unlocked"}
                      : state == LevelState::Complete ? Look{"won", "sport", "art/medal-right", "-won", "Completed"}
                      : state == LevelState::Retry    ? Look{"lost", "video", "art/temple-hourglass", "", "Lost"}
                                                      : Look{"locked", "disabled", "art/lock", "", "Locked"};
    _door->SetPicture({std::string("art/temple-door-") + look.door});
    _plaque->SetPicture({std::string("ui/plaque-") + look.plaque});
    ShowPicture(_sign, look.sign);
    _tag->SetPicture({std::string("ui/door-coins") + look.tag});
    _number->SetRing(Resources::PaletteColour(std::string(look.plaque) + ".edge"));
    for (const Ref<SceneObject>& light : _lights) light->SetActive(state == LevelState::Unlock);
    _button->SetInteractable(state == LevelState::Unlock || state == LevelState::Retry);
    return look.clip;
}

Observable<Unit> LevelView::SetState(LevelState state) {
    // Deferred, so nothing is painted until the stream is subscribed. In a Concat a door therefore
    // keeps its old look until the one before has settled.
    return Observable<Unit>::Defer([this, state] {
               const char* clip = Paint(state);
               const LevelState before = std::exchange(_shown, state);
               if (before == state) return Observable<Unit>::Return({});
               // A door that goes from Retry to Unlock plays "Cleared" instead of "Unlocked".
               return _clips->Play(before == LevelState::Retry && state == LevelState::Unlock ? "Cleared" : clip);
           })
        .BoundTo(*this);
}

Observable<Unit> LevelView::Shut() {
    return Observable<Unit>::Defer([this] {
               // Remembering Lock lets a following SetState(Lock) end at once, without playing
               // "Locked" on a door just shut.
               Paint(_shown = LevelState::Lock);
               return _clips->Play("Shut");
           })
        .BoundTo(*this);
}

void LobbyView::Show(const VisitPtr& visit, const Ref<ITempleNavigator>& navigator) {
    // Made before the clicks are wired, as their handlers use it. Load comes last because it
    // already draws into this view.
    _presenter = std::make_unique<LobbyPresenter>(Ref<LobbyView>(this), visit, navigator);
    for (int i = 0; i < int(_levelViews.size()); ++i)
        _levelViews[std::size_t(i)]->OnClick().Subscribe(*this, [this, i] { _presenter->OnDoorClicked(i); });
    _playButton->Clicked().Subscribe(*this, [this] { _presenter->OnPlayClicked(); });
    _quitButton->Clicked().Subscribe(*this, [this] { _presenter->Quit(); });
    _tutorialButton->Clicked().Subscribe(*this, [this] { _presenter->ShowTutorial(); });
    _guardianClips->Play("In").Subscribe(_idle);
    StartIdle();
    _presenter->Load();
}

// Doors settle one after the other.
void LobbyView::UpdateViewLevels(const std::vector<Level>& levels) {
    std::vector<Observable<Unit>> all;
    for (std::size_t i = 0; i < _levelViews.size() && i < levels.size(); ++i) {
        _levelViews[i]->Init(levels[i]);
        all.push_back(_levelViews[i]->SetState(levels[i].State));
    }
    // Doors the old run didn't reach still remember their old state, so the new run catches up
    // with them.
    _settling.Clear();
    Concat(all).Subscribe(_settling);
}

Observable<Unit> LobbyView::ResetLevels() {
    _settling.Clear();
    std::vector<Observable<Unit>> all;
    // From the last door to the first: with five, the fifth shuts at once and the first after 0.32
    // seconds. The test lowers i before use, which keeps the unsigned index from passing below 0.
    for (std::size_t i = _levelViews.size(); i-- > 0;)
        all.push_back(Timer(TimeSpan::FromSeconds(0.08 * double(all.size()))).ContinueWith([door = _levelViews[i]] { return door->Shut(); }));
    return WhenAllEnded(all);
}

void LobbyView::ShowPlay(const char* tid, const std::string& tag, bool enabled) {
    _playLabel->SetValue(Translation::Translate(tid));
    _playTag->SetValue(tag);
    _playButton->SetInteractable(enabled);
    const Ref<SceneObject> button = _playButton->Object();
    // Compared as string_view, since two plain pointers would be compared by address. The retry
    // text gets the wider button.
    button->SetSize({std::string_view(tid) == "TID_play" ? 420.0f : 540.0f, button->Size().y});
}

// Now and then he twirls his moustache.
void LobbyView::StartIdle() {
    // Fires once and starts itself anew after the clip, so the 10 to 15 seconds count from the end
    // of a twirl.
    Timer(TimeSpan::FromSeconds(Random::Between(10, 15)))
        .SelectMany([this] {
            _guardian->SetPicture({"art/temple-guardian-twirl"});
            return _guardianClips->Play("Moustache");
        })
        .Subscribe(_idle, [this] {
            _guardian->SetPicture({"art/temple-guardian"});
            StartIdle();
        });
}

}  // namespace Vandrel::Modes::TempleTrial
