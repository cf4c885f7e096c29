#include "views/topics.h"

#include "engine/scene.h"

namespace Vandrel::Hex {

Observable<std::string> TopicsOverTheMap::Show(bool) {
    return Observable<std::string>::Defer([this] {
        if (!_view) {
            const Ref<SceneObject> selection = Instantiate("Hex/TopicSelection", _parent);
            _view = selection->InChildren<Collectibles::ITopicSelectionView>(true);
            selection->SetActive(false);
        }
        return _view->Show().TakeOne().Catch([view = _view](const std::exception&) {
            view->Hide();
            return Observable<std::string>::Return("");
        });
    });
}

}  // namespace Vandrel::Hex
