#include "spare/spelling.h"

#include "engine/resources.h"
#include "foundation/business_exception.h"
#include "foundation/numbers.h"
#include "foundation/text.h"

namespace Vandrel::Ui {
namespace {

// All letters that the six languages write, with their marks.
std::u32string SmallLetters(const std::string& word) {
    std::u32string letters = ToLetters(word);
    for (char32_t& letter : letters) {
        const bool marked = letter >= U'À' && letter <= U'Þ' && letter != U'×';
        if (marked || (letter >= U'A' && letter <= U'Z')) letter += 32;
        else if (letter == U'Œ') letter = U'œ';
        else if (letter == U'Ÿ') letter = U'ÿ';
    }
    return letters;
}

constexpr std::size_t WordMinLetters = 4, WordMaxLetters = 8;
constexpr const char* languages[] = {"en", "es", "de", "it", "pt", "fr"};
constexpr const char* DEFAULT_LANGUAGE = "es";

int ScoreForSameEnding(const std::u32string& word, const std::u32string& other) {
    const auto same = [&](std::size_t letters) { return word.size() >= letters && other.ends_with(word.substr(word.size() - letters)); };
    return same(3) ? 2 : same(2) ? 1 : 0;
}

struct Search {
    const std::u32string& word;
    int maxAllowedDistance, maxLengthDifference;
    std::vector<std::pair<int, std::u32string>> best;  // with their scores

    // The next row of the table of distances, one letter further down.
    std::vector<int> Row(const std::vector<int>& previous, char32_t letter) const {
        std::vector<int> row{previous[0] + 1};
        for (std::size_t c = 1; c < previous.size(); ++c)
            row.push_back(std::min({row[c - 1] + 1, previous[c] + 1, previous[c - 1] + (word[c - 1] != letter)}));
        return row;
    }
    void TraverseTrie(const TrieNode& node, const std::vector<int>& row) {
        if (row.back() < maxAllowedDistance && IsValidWord(node.word)) best.emplace_back(row.back() - ScoreForSameEnding(word, node.word), node.word);
        if (std::ranges::min(row) >= maxAllowedDistance) return;
        for (const auto& [letter, child] : node.children) TraverseTrie(*child, Row(row, letter));
    }
    bool IsValidWord(const std::u32string& found) const {
        return !found.empty() && found != word && std::abs(int(found.size()) - int(word.size())) <= maxLengthDifference &&
               std::ranges::find(best, found, [](const auto& one) { return one.second; }) == best.end();
    }
};

}  // namespace

void Trie::Insert(const std::u32string& word) {
    TrieNode* node = &_root;
    for (const char32_t letter : word) {
        auto found = std::ranges::find(node->children, letter, [](const auto& child) { return child.first; });
        if (found == node->children.end()) found = node->children.insert(found, {letter, std::make_unique<TrieNode>()});
        node = found->second.get();
    }
    node->word = word;
}

std::vector<std::string> CustomLevenshteinCalculator::Parse(const std::string& data) {
    std::vector<std::string> words;
    for (const std::string& piece : Split(data, ',')) {
        const std::size_t letters = ToLetters(piece).size();
        if (letters >= WordMinLetters && letters <= WordMaxLetters && piece.find('\'') == std::string::npos) words.push_back(FromLetters(SmallLetters(piece)));
    }
    std::ranges::sort(words);
    return words;
}

Observable<Unit> CustomLevenshteinCalculator::Load() {
    return Observable<Tries>::Defer([filePath = _filePath] {
               std::vector<std::pair<std::string, std::string>> texts;
               for (const char* language : languages)
                   if (const Maybe<std::string> text = Resources::Text(filePath + "-" + language + ".txt")) texts.emplace_back(language, *text);
               return OnWorker([texts = std::move(texts)] {
                   Tries tries;
                   for (const auto& [language, text] : texts) {
                       const auto trie = std::make_shared<Trie>();
                       for (const std::string& word : Parse(text)) trie->Insert(ToLetters(word));
                       if (!trie->Root().children.empty()) tries[language] = trie;
                   }
                   return tries;
               });
           })
        .Do([kept = _trieByLanguage](const Tries& tries) { *kept = tries; })
        .AsUnit()
        .Catch([] { return Observable<Unit>::Throw(InitializationException("WordsCalculator", std::current_exception())); });
}

std::vector<std::string> CustomLevenshteinCalculator::ComputeMinimumLevenshteinDistance(const std::string& language, const std::string& word,
                                                                                        int many, int maxAllowedDistance,
                                                                                        int maxLengthDifference) const {
    auto trie = _trieByLanguage->find(language);
    if (trie == _trieByLanguage->end()) trie = _trieByLanguage->find(DEFAULT_LANGUAGE);
    if (trie == _trieByLanguage->end()) return {};
    const std::u32string letters = SmallLetters(word);
    Search search{letters, maxAllowedDistance, maxLengthDifference, {}};
    std::vector<int> row(letters.size() + 1);
    for (std::size_t i = 0; i < row.size(); ++i) row[i] = int(i);
    // Once with each of its letters in front of every word, which favours words that lack one.
    for (const char32_t letter : letters) search.TraverseTrie(trie->second->Root(), search.Row(row, letter));
    std::ranges::stable_sort(search.best, {}, [](const auto& one) { return one.first; });
    std::vector<std::string> words;
    for (const auto& [score, found] : search.best)
        if (int(words.size()) < many) words.push_back(FromLetters(found));
    return words;
}

}  // namespace Vandrel::Ui
