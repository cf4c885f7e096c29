/*
 * Maps each category to its colour, animal and name, and repaints a tree of objects from one
 * category to another. Nothing records which category an object had: pictures are recognised by
 * the last word of their name, rings of lettering by their colour value. Whatever matches no
 * category stays as it is.
 */
#include "trivia/category_look.h"

#include "engine/graphics.h"
#include "engine/resources.h"

namespace Vandrel::Trivia {
namespace {

// The order is that of the enum's values, starting at 1, because LookOf uses the value less one as
// its index.
constexpr std::array<CategoryLook, 6> Looks{{{"geography", "fox", "TID_trivia_cat_02"},
                                             {"science", "frog", "TID_trivia_cat_06"},
                                             {"history", "raccoon", "TID_trivia_cat_01"},
                                             {"sport", "rabbit", "TID_trivia_cat_04"},
                                             {"art", "panda", "TID_trivia_cat_03"},
                                             {"entertainment", "bear", "TID_trivia_cat_05"}}};

Colour EdgeOf(const CategoryLook& look) { return Resources::PaletteColour(std::string(look.Colour) + ".edge"); }

}  // namespace

const CategoryLook& LookOf(QuestionCategory category) {
    if (category == QuestionCategory::None) throw std::out_of_range("category");
    return Looks.at(std::size_t(category) - 1);
}

void PaintCategory(const Ref<SceneObject>& object, QuestionCategory category) {
    const CategoryLook& look = LookOf(category);
    for (const Ref<Image>& image : object->AllInChildren<Image>(true)) {
        const std::string name = image->Picture().name;
        const std::size_t dash = name.rfind('-');
        if (dash == std::string::npos) continue;
        const std::string colour = name.substr(dash + 1);
        // For science, a name ending in "-geography" becomes one ending in "-science", while
        // "art/fox-paw" stays, since "paw" is no category's colour.
        if (colour != look.Colour && std::any_of(Looks.begin(), Looks.end(), [&](const CategoryLook& one) { return colour == one.Colour; }))
            image->SetPicture({name.substr(0, dash + 1) + look.Colour});
    }
    const Colour edge = EdgeOf(look);
    for (const Ref<Text>& text : object->AllInChildren<Text>(true)) {
        const Colour ring = text->Ring();
        if (std::any_of(Looks.begin(), Looks.end(), [&](const CategoryLook& one) { return ring == EdgeOf(one); })) text->SetRing(edge);
    }
}

}  // namespace Vandrel::Trivia
