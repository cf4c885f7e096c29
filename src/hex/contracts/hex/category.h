#pragma once

namespace Vandrel::Hex {

// What a tile's question is about. The trivia's own categories have other numbers: they are converted by name.
enum class Category { Sport, History, Art, Geography, Entertainment, Science };

const std::vector<Category>& GetAllCategories();
const char* ToCategoryString(Category category);  // "Sport"
Category ToCategory(std::string_view name);       // in any letter case, also "Sports" and "Arts"; others are History

}  // namespace Vandrel::Hex
