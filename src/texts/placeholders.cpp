#include "placeholders.h"

namespace Vandrel::Translation {

namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

// Each letter remembers the placeholders that brought it in, the last one first.
struct Origin {
    std::string placeholder;
    int from;
    int depth;
};
constexpr int Written = 0, Settled = -1;
constexpr int MostFillings = 1000;

class Filling {
public:
    Filling(const std::string& text, const Texts& translations, const MixedParams& named, const std::vector<std::string>& positional)
        : _text(text), _origins(text.size(), Written), _translations(translations), _named(named), _positional(positional) {}

    std::string Run() {
        while (Pass()) {}
        return std::move(_text);
    }

private:
    bool Pass() {
        const std::vector<Placeholder> found = Placeholder::All(_text, [this](std::size_t i) { return _origins[i] == Settled; });
        for (auto one = found.rbegin(); one != found.rend(); ++one) Fill(*one);
        return !found.empty();
    }

    void Fill(const Placeholder& one) {
        const auto first = _origins.begin() + std::ptrdiff_t(one.at), last = first + std::ptrdiff_t(one.Text.size());
        const int from = *std::max_element(first, last, [this](int a, int b) { return _all[std::size_t(a)].depth < _all[std::size_t(b)].depth; });
        const std::string* value = Value(one);
        if (!value || BroughtInBy(one.Text, from) || ++_fillings > MostFillings) {
            std::fill(first, last, Settled);
            return;
        }
        _all.push_back({one.Text, from, _all[std::size_t(from)].depth + 1});
        _text.replace(one.at, one.Text.size(), *value);
        const auto gap = _origins.erase(first, last);
        _origins.insert(gap, value->size(), int(_all.size()) - 1);
    }

    bool BroughtInBy(const std::string& placeholder, int origin) const {
        for (; origin != Written; origin = _all[std::size_t(origin)].from)
            if (_all[std::size_t(origin)].placeholder == placeholder) return true;
        return false;
    }

    const std::string* Value(const Placeholder& one) const {
        const auto in = [](const Texts& texts, const std::string& key) {
            const auto found = texts.find(key);
            return found == texts.end() ? nullptr : &found->second;
        };
        if (one.IsTranslationKey) return in(_translations, one.KeyName());
        if (!one.Name.empty()) return in(_named, one.Name);
        if (one.Position >= 0 && std::size_t(one.Position) < _positional.size()) return &_positional[std::size_t(one.Position)];
        return in(_named, one.Text);
    }

    std::string _text;
    std::vector<int> _origins;
    std::vector<Origin> _all{{"", Written, 0}};
    const Texts& _translations;
    const MixedParams& _named;
    const std::vector<std::string>& _positional;
    int _fillings = 0;
};

}  // namespace

std::string KeyOf(std::string_view key) {
    std::string upper(key);
    for (char& c : upper)
        if (c >= 'a' && c <= 'z') c = char(c - 'a' + 'A');
    return upper;
}

std::string Placeholder::KeyName() const { return KeyOf(Name); }

std::vector<Placeholder> Placeholder::All(const std::string& text, const std::function<bool(std::size_t)>& settled) {
    std::vector<Placeholder> all;
    const auto ends = [&](std::size_t i) { return i >= text.size() || (settled && settled(i)); };
    std::size_t at = 0;
    const auto found = [&](std::size_t end, std::string name, int position, bool isKey) {
        all.push_back({text.substr(at, end - at), std::move(name), position, isKey, at});
        at = end - 1;
    };
    for (; at < text.size(); ++at) {
        if (ends(at)) continue;
        std::size_t end = at + 1;
        if (text[at] == '@' && !ends(end) && text[end] == '%') {
            std::int64_t number = 0;
            for (++end; !ends(end) && IsDigit(text[end]); ++end) number = std::min<std::int64_t>(number * 10 + (text[end] - '0'), InvalidPosition);
            if (end > at + 2) found(end, "", int(number - 1), false);
        } else if (text[at] == '{') {
            while (!ends(end) && !IsBlank(text[end]) && text[end] != '{' && text[end] != '}') ++end;
            if (ends(end) || text[end] != '}' || end == at + 1) continue;
            const bool isKey = text[at + 1] == '#' && end > at + 2;
            const std::size_t name = at + 1 + isKey;
            found(end + 1, text.substr(name, end - name), InvalidPosition, isKey);
        }
    }
    return all;
}

std::string FillPlaceholders(const std::string& text, const Texts& translations, const MixedParams& named,
                             const std::vector<std::string>& positional) {
    return Filling(text, translations, named, positional).Run();
}

}  // namespace Vandrel::Translation
