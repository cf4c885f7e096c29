#pragma once

#include "collectibles/preview.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "shell/view.h"
#include "streams/subject.h"
#include "texts/localized_text.h"
#include "topics/topic_missions.h"

namespace Vandrel::Missions {

// A piece of the album that was just won, on its plinth.
class CollectiblesRewardPopupView final : public Shell::UnityView {
public:
    // Answers once: true leads to the album, which comes over it; false when it has left.
    Observable<bool> Prepare(const TopicMission& mission);

protected:
    void DidAppear() override;
    void DidUnload() override;

private:
    void Answer(bool toAlbum);

    Ref<Collectibles::ICollectiblePreviewResolverView> _preview = Field("preview", &_preview);
    Ref<Text> _topicName = Field("topicName", &_topicName);
    Ref<Text> _topic = Field("topic", &_topic);
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _title = Field("title", &_title);
    Ref<Button> _backButton = Field("backButton", &_backButton);
    Ref<Button> _goToCollectiblesButton = Field("goToCollectiblesButton", &_goToCollectiblesButton);
    Subject<bool> _response;
    bool _hasAnswered = false;
};

}  // namespace Vandrel::Missions
