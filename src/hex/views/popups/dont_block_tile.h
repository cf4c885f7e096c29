#pragma once

#include "ads/ads_provider.h"
#include "economy/user_resources.h"
#include "engine/variants.h"
#include "logic/game/metrics.h"
#include "views/popups/popup.h"

namespace Vandrel::Hex {

// The offer to keep a tile open, or to go on without a shield. What is at stake chooses its look, the skin.
class DontBlockTileView final : public UnityHexBasePopup {
public:
    enum Button { Coins, Video };
    void ShowWith(const std::string& skin, int price, bool hasVideo);
    Observable<int> Wanted() const { return _wanted.AsObservable(); }  // a way to pay: it stays open until Accept
    void Lock(bool busy) { EnableButtons(!busy); }
    void Accept(int way) { Close(way); }

private:
    void Pressed(int button) override;

    Ref<Text> _title = Field("title", &_title);
    Ref<Text> _say = Field("say", &_say);
    Ref<Text> _price = Field("price", &_price);
    Ref<Text> _buyLabel = Field("buyLabel", &_buyLabel);
    Ref<Text> _videoLabel = Field("videoLabel", &_videoLabel);
    Ref<Variants> _scenes = Field("scenes", &_scenes);
    Ref<SceneObject> _video = Field("video", &_video);
    std::vector<Ref<SceneObject>> _belowVideo = Field("belowVideo", &_belowVideo);  // they close up where there is none
    Subject<int> _wanted;
};

class DontBlockTilePresenter {
public:
    DontBlockTilePresenter(Ref<DontBlockTileView> view, std::shared_ptr<LevelInPlay> level, std::shared_ptr<HexGameConfig> config,
                           std::shared_ptr<HexMetrics> metrics, std::shared_ptr<Economy::IUserResources> resources,
                           std::shared_ptr<Ads::IAdsProvider> ads)
        : _view(std::move(view)), _level(std::move(level)), _config(std::move(config)), _metrics(std::move(metrics)),
          _resources(std::move(resources)), _ads(std::move(ads)) {}
    void Show(const std::string& skin, bool wasAutomaticallyOpened);

private:
    void Pay();
    void Watch();
    void Sell(int way);
    int Price() const;

    Ref<DontBlockTileView> _view;
    std::shared_ptr<LevelInPlay> _level;
    std::shared_ptr<HexGameConfig> _config;
    std::shared_ptr<HexMetrics> _metrics;
    std::shared_ptr<Economy::IUserResources> _resources;
    std::shared_ptr<Ads::IAdsProvider> _ads;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
