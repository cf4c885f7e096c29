#pragma once

#include "engine/component.h"

namespace Vandrel {

// Reads every template, data asset and whatever else has a check, and tells all that is wrong as "file:line: message".
// Classes must be registered before; nothing becomes part of the scene.
std::vector<std::string> CheckAssets();

// Classes that templates may name, and that the program never makes: code doesn't, and no template has them that it gets
// to from those that code or data assets name. For further checks, which run when all templates were read.
struct UnusedClass {
    std::string name, file;
    int line;
};
// Folders: what lies there is chosen by its name, such as "Chunks/".
std::vector<UnusedClass> UnusedClasses(const std::vector<std::string>& folders);

// Further checks, which the owners of what is checked add.
class AssetChecks {
public:
    // Of each component in a template, with its fields bound but not created.
    using ComponentCheck = std::function<void(Component&, const std::function<void(const std::string&)>& wrong)>;
    static void OfComponents(ComponentCheck check);
    template <class T>
    static void Of(std::function<void(T&, const std::function<void(const std::string&)>& wrong)> check) {
        OfComponents([check](Component& c, const std::function<void(const std::string&)>& wrong) {
            if (T* as = dynamic_cast<T*>(&c)) check(*as, wrong);
        });
    }
    // Of each file whose name ends so: ".anim".
    using FileCheck =
        std::function<void(const std::string& file, const std::string& text, const std::function<void(int line, const std::string&)>& wrong)>;
    static void OfFiles(const std::string& extension, FileCheck check);
    // Once, after all others.
    using WholeCheck = std::function<void(const std::function<void(const std::string& file, int line, const std::string&)>& wrong)>;
    static void OfAll(WholeCheck check);
};

}  // namespace Vandrel
