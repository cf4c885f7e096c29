#pragma once

#include "trivia/question.h"

namespace Vandrel::Trivia {

// Questions waiting to be asked, by category or topic; each id once, invalid ones never.
template <class Key>
class QuestionStore {
public:
    void Add(const Key& key, const QuestionPtr& question) {
        if (question->IsInvalid()) return;
        std::vector<QuestionPtr>& held = _questions[key];
        if (std::none_of(held.begin(), held.end(), [&](const QuestionPtr& one) { return *one == *question; })) held.push_back(question);
    }
    QuestionPtr GetQuestion(const Key& key) {  // and forgets it; null: there is none
        std::vector<QuestionPtr>& held = _questions[key];
        if (held.empty()) return nullptr;
        QuestionPtr first = held.front();
        held.erase(held.begin());
        return first;
    }
    int GetCount(const Key& key) const {
        const auto found = _questions.find(key);
        return found == _questions.end() ? 0 : int(found->second.size());
    }
    bool HasQuestionFor(const Key& key) const { return GetCount(key) > 0; }
    std::vector<std::string> GetIds(const Key& key) const {
        std::vector<std::string> ids;
        if (const auto found = _questions.find(key); found != _questions.end())
            for (const QuestionPtr& question : found->second) ids.push_back(question->Id());
        return ids;
    }
    void Clean(const Key& key) { _questions.erase(key); }
    void Clean() { _questions.clear(); }

private:
    std::map<Key, std::vector<QuestionPtr>> _questions;
};
using QuestionMemoryRepository = QuestionStore<QuestionCategory>;
using TopicQuestionMemoryRepository = QuestionStore<std::string>;

// Whether the next question should have a picture.
class QuestionTypeFlipper {
public:
    bool IsImage() const { return _isImage; }
    void Flip() { _isImage = !_isImage; }

private:
    bool _isImage = false;
};

}  // namespace Vandrel::Trivia
