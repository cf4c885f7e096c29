#pragma once

#include "engine/geometry.h"
#include "engine/ref.h"

namespace Vandrel {

class SceneObject;
class Component;
class Asset;

// Another template, given to a component that makes copies of it.
struct TemplateRef {
    std::string path;  // as for Instantiate; empty: none
    explicit operator bool() const { return !path.empty(); }
    bool operator==(const TemplateRef&) const = default;
};

// A picture by name; how it is stored is the engine's business.
struct Sprite {
    std::string name;  // path below Sprites/ without extension, or the id of a picture made at run time; empty: none
    explicit operator bool() const { return !name.empty(); }
    bool operator==(const Sprite&) const = default;
};

// What Field(...) leaves in a member until the template's value is bound.
template <class T>
struct FieldValue {
    T value{};
    operator T() && { return std::move(value); }
};

// How the template reader sees one field. `set` gets the value as written and whoever can look up names in the same
// template; it throws with a message that says what was expected.
class FieldSource {
public:
    virtual ~FieldSource() = default;
    virtual Ref<SceneObject> ObjectNamed(std::string_view path) const = 0;  // throws when it isn't there
    virtual std::shared_ptr<Asset> AssetNamed(std::string_view path) const = 0;
};

struct FieldSlot {
    const char* name;
    bool required;
    std::function<void(const std::vector<std::string>& words, const FieldSource& source)> set;

    template <class T>
    static FieldSlot Of(const char* name, T* where, bool required);
};

// What a text file can describe: components and data assets.
class Described {
protected:
    // A value that the file sets by name:  Ref<Text> _price = Field("price", &_price);
    // Without a default the file must give it; with one it may.
    template <class T>
    FieldValue<T> Field(const char* name, T* where) {
        _slots.push_back(FieldSlot::Of(name, where, true));
        return {};
    }
    template <class T, class D>
    FieldValue<T> Field(const char* name, T* where, D&& byDefault) {
        _slots.push_back(FieldSlot::Of(name, where, false));
        return {T(std::forward<D>(byDefault))};
    }

private:
    friend class SceneInternals;
    std::vector<FieldSlot> _slots;  // until the file's values are bound
};

// Readers of single words; a feature adds an overload of ReadField for its own enum or record, found by its type.
void ReadField(bool& to, const std::string& word, const FieldSource&);
void ReadField(int& to, const std::string& word, const FieldSource&);
void ReadField(float& to, const std::string& word, const FieldSource&);
void ReadField(std::string& to, const std::string& word, const FieldSource&);
void ReadField(Vec2& to, const std::string& word, const FieldSource&);
void ReadField(Colour& to, const std::string& word, const FieldSource&);  // a hex value or a name of the palette
void ReadField(Sprite& to, const std::string& word, const FieldSource&);
void ReadField(TemplateRef& to, const std::string& word, const FieldSource&);
void ReadField(Ref<SceneObject>& to, const std::string& word, const FieldSource&);

// The first component of the object that `fits`, as the mark its handles share; null if there is none.
Pulse* FindFieldComponent(const Ref<SceneObject>& object, const std::function<bool(Component&)>& fits);

template <class T>
void ReadField(Ref<T>& to, const std::string& word, const FieldSource& source);
template <class T>
requires std::is_base_of_v<Asset, T>
void ReadField(std::shared_ptr<T>& to, const std::string& word, const FieldSource& source);

}  // namespace Vandrel

#include "engine/field_inline.h"
