#include "native/unity_spaces.h"

namespace Vandrel::Ads {
namespace {

const TimeSpan LoadTime = TimeSpan::FromSeconds(1);

void TrackAll(const AdSpaceEventEmitter& emitter, const Lifetime& life, const AdTrackers& trackers) {
    for (const std::shared_ptr<AdTracker>& tracker : trackers)
        if (tracker) emitter.Events().Subscribe(life, [tracker](const AdSpaceEvent& event) { tracker->Track(NameOf(event.Type), {}); });
}

}  // namespace

using Type = AdSpaceEventType;

Observable<std::vector<std::string>> UnityAdSpaceProvider::Initialize(const AdsConfig& config) {
    _adTrackers = {config.tracker, config.bypassTracker};
    _tags = config.adTagsSupplier;
    return Observable<std::vector<std::string>>::Return({}).ObserveOnMainThread();
}

std::shared_ptr<AdSpace> UnityAdSpaceProvider::Provide(const AdSpaceConfig& config) {
    if (config.type == AdSpaceType::BANNER) return std::make_shared<UnityEmbeddedSpace>(config.position, _adTrackers);
    return std::make_shared<UnityFullScreenSpace>(config, _adTrackers, _tags);
}

// --- Banner ---

UnityEmbeddedSpace::UnityEmbeddedSpace(AdSpacePosition position, const AdTrackers& trackers) : _adSpacePosition(position) {
    TrackAll(_eventEmitter, _life, trackers);
}

void UnityEmbeddedSpace::Load(const AdTrackingPropertiesSupplier&) {
    _eventEmitter.OnEvent({Type::Requested});
    Timer(LoadTime).Subscribe(_life, [this] {
        _eventEmitter.OnEvent({Type::Loaded});
        _isAvailable = true;
        if (_isVisible) Show({});
    });
}

void UnityEmbeddedSpace::Show(const AdTrackingPropertiesSupplier&) {
    _isVisible = !_isAvailable;
    if (!_isAvailable) return;
    if (_view) _view->Hide();
    _view = UnityEmbeddedScreenView::Instantiate(_adSpacePosition);
    _view->OnClick().Subscribe(_view, [this] { _eventEmitter.OnEvent({Type::Click}); });
    _view->Show();
    _eventEmitter.OnEvent({Type::Show});
    _eventEmitter.OnEvent({Type::Impression});
}

void UnityEmbeddedSpace::Hide() {
    _isVisible = false;
    if (_view) _view->Hide();
    _view = {};
}

// --- Video ---

UnityFullScreenSpace::UnityFullScreenSpace(AdSpaceConfig config, const AdTrackers& trackers, AdTagsSupplier tags)
    : _config(std::move(config)), _tags(std::move(tags)) {
    TrackAll(_eventEmitter, _life, trackers);
}

void UnityFullScreenSpace::Load(const AdTrackingPropertiesSupplier&) {
    _eventEmitter.OnEvent({Type::Requested});
    Timer(LoadTime).Subscribe(_life, [this] {
        _isAvailable = true;
        _eventEmitter.OnEvent({Type::Loaded});
    });
}

void UnityFullScreenSpace::Show(const AdTrackingPropertiesSupplier& properties) {
    if (!IsAvailable()) {
        Observable<Unit>::Return({}).ObserveOnMainThread().Subscribe(_life, [this] { _eventEmitter.OnEvent({Type::FailedShow}); });
        return;
    }
    _view = UnityFullScreenView::Instantiate(_config, _tags());
    _eventEmitter.OnEvent({Type::Show});
    _eventEmitter.OnEvent({Type::Impression});
    _view->OnClick().Subscribe(_life, [this] { _eventEmitter.OnEvent({Type::Click}); });
    _view->Left().Take(1).Subscribe(_life, [this](UnityFullScreenView::Way way) {
        _view = {};
        _eventEmitter.OnEvent({Type::Closed});
        _eventEmitter.OnEvent({way == UnityFullScreenView::Way::Close ? Type::Completed : Type::Canceled});
    });
    _view->Show();
    Load(properties);
}

}  // namespace Vandrel::Ads
