#pragma once

#include "engine/component.h"

namespace Vandrel {

// Reads every template, data asset and whatever else has a check, and tells all that is wrong as "file:line: message".
// Classes must be registered before; nothing becomes part of the scene.
std::vector<std::string> CheckAssets();

// Classes that templates may name, and that neither a template nor code makes. For further checks, which run when all
// templates were read.
struct UnusedClass {
    std::string name, file;
    int line;
};
std::vector<UnusedClass> UnusedClasses();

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
