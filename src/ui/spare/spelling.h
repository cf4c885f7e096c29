#pragma once

#include "streams/observable.h"

namespace Vandrel::Ui {

// A dictionary by letters.
struct TrieNode {
    std::u32string word;                                                   // that ends here; empty: none
    std::vector<std::pair<char32_t, std::unique_ptr<TrieNode>>> children;  // in the order in which they came
};
class Trie {
public:
    void Insert(const std::u32string& word);
    const TrieNode& Root() const { return _root; }

private:
    TrieNode _root;
};

// The words of a language that are nearest to what a player has typed. Lists lie at PREFIX-LANGUAGE.txt, words separated
// by commas; a language without one is answered in Spanish.
class CustomLevenshteinCalculator {
public:
    explicit CustomLevenshteinCalculator(std::string filePath) : _filePath(std::move(filePath)) {}

    Observable<Unit> Load();  // beside the frame loop; one item
    // Best first. A word counts if it differs by fewer than maxAllowedDistance letters, the ending counting less.
    std::vector<std::string> ComputeMinimumLevenshteinDistance(const std::string& language, const std::string& word, int many, int maxAllowedDistance,
                                                               int maxLengthDifference) const;
    static std::vector<std::string> Parse(const std::string& data);

private:
    using Tries = std::map<std::string, std::shared_ptr<const Trie>>;
    std::string _filePath;
    std::shared_ptr<Tries> _trieByLanguage = std::make_shared<Tries>();
};

}  // namespace Vandrel::Ui
