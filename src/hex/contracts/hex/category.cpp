#include "hex/category.h"

#include "foundation/collections.h"

namespace Vandrel::Hex {

const std::vector<Category>& GetAllCategories() {
    static const std::vector<Category> all = {Category::Sport,     Category::History,       Category::Art,
                                              Category::Geography, Category::Entertainment, Category::Science};
    return all;
}

const char* ToCategoryString(Category category) {
    switch (category) {
        case Category::Sport: return "Sport";
        case Category::History: return "History";
        case Category::Art: return "Art";
        case Category::Geography: return "Geography";
        case Category::Entertainment: return "Entertainment";
        case Category::Science: return "Science";
    }
    throw std::invalid_argument("no such category");
}

Category ToCategory(std::string_view name) {
    for (const Category category : GetAllCategories()) {
        const std::string one = ToCategoryString(category);
        if (SameIgnoringCase(name, one) || SameIgnoringCase(name, one + "s")) return category;
    }
    return Category::History;
}

}  // namespace Vandrel::Hex
