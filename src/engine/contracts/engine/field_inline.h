#pragma once

// Only field.h includes this: the templates behind Field(...).
namespace Vandrel {

template <class T>
void ReadField(Ref<T>& to, const std::string& word, const FieldSource& source) {
    if (word == "none") return void(to = {});
    Ref<SceneObject> object = source.ObjectNamed(word);
    T* found = nullptr;
    Pulse* pulse = FindFieldComponent(object, [&](Component& c) { return (found = dynamic_cast<T*>(&c)) != nullptr; });
    if (!pulse) throw std::runtime_error("'" + word + "' has no component of the kind that this field wants");
    to = Ref<T>(found, pulse);
}

template <class T>
requires std::is_base_of_v<Asset, T>
void ReadField(std::shared_ptr<T>& to, const std::string& word, const FieldSource& source) {
    to = std::dynamic_pointer_cast<T>(source.AssetNamed(word));
    if (!to) throw std::runtime_error("the asset '" + word + "' is not of the kind that this field wants");
}

template <class T>
struct FieldIsList : std::false_type {};
template <class T>
struct FieldIsList<std::vector<T>> : std::true_type {};

template <class T>
FieldSlot FieldSlot::Of(const char* name, T* where, bool required) {
    return {name, required, [where](const std::vector<std::string>& words, const FieldSource& source) {
                if constexpr (FieldIsList<T>::value) {
                    where->clear();
                    for (const std::string& word : words) {
                        typename T::value_type item{};
                        ReadField(item, word, source);
                        where->push_back(std::move(item));
                    }
                } else {
                    if (words.size() != 1) throw std::runtime_error("one value expected, not a list");
                    ReadField(*where, words[0], source);
                }
            }};
}

}  // namespace Vandrel
