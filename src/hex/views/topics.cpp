/*
 * Lets a topic be picked in a view that is built on the first subscription and kept for later
 * ones.
 */
#include "views/topics.h"

#include "engine/template.h"
#include "trivia/question_service.h"

namespace Vandrel::Hex {

Observable<std::string> TopicsOverTheMap::Show(bool) {
    return Observable<std::string>::Defer([this] {
        if (!_view) {
            const Ref<SceneObject> selection = Instantiate(Template<"Hex/TopicSelection">, _parent);
            _view = selection->InChildren<Collectibles::ITopicSelectionView>(true);
            selection->SetActive(false);
        }
        // A failure hides the view here; GaveUp then completes without a value, while another
        // exception still yields a text.
        return _view->Show().TakeOne().Catch([view = _view](const std::exception& error) {
            view->Hide();
            return dynamic_cast<const Trivia::GaveUp*>(&error) ? Observable<std::string>::Empty() : Observable<std::string>::Return("");
        });
    });
}

}  // namespace Vandrel::Hex
