/*
 * Shows a long list with only as many cells as the view needs, by moving cells that scrolled out
 * to the rows that came in. Show sets the count and the fill function, sizes the content for all
 * rows and goes to the top; Place then works out the visible indexes, positions a cell for each
 * new one and has it filled. Scrolling and changes of size run Place again. All cells are taken to
 * be of one size, read from the one made last.
 */
#include "engine/recycling_list.h"

#include "engine/scene.h"
#include "engine/scroll_view.h"
#include "scene/internals.h"

namespace Vandrel {

using Internals = SceneInternals;

struct RecyclingList::State {
    Ref<ScrollView> scroll;
    Ref<SceneObject> example;
    TemplateRef cell;
    Vec2 spacing;
    std::vector<float> padding;
    int columns = 1;

    struct Cell {
        Ref<SceneObject> object;
        int index = -1;  // none: waits for use
    };
    // It grows up to what has been visible at once; unused cells stay in it, inactive.
    std::vector<Cell> cells;
    std::function<void(int, Ref<SceneObject>)> fill;
    Vec2 size;
    int count = 0;
    bool created = false;
    int showing = 0;  // grows with each Show and Refresh, so that a fill which starts another ends the first

    // A missing entry counts as 0. Side 3 is the one at the top, side 1 adds to the height only.
    float Padding(std::size_t side) const { return side < padding.size() ? padding[side] : 0; }
    // Rounds up: 10 cells in 3 columns need 12 / 3 = 4 rows.
    int Rows() const { return (count + columns - 1) / columns; }
    Vec2 Pitch() const { return size + spacing; }
};

RecyclingList::RecyclingList() : _state(new State) {
    State& s = *_state;
    s.scroll = Field("scroll", &s.scroll, Ref<ScrollView>());
    s.example = Field("example", &s.example, Ref<SceneObject>());
    s.cell = Field("cell", &s.cell, TemplateRef());
    s.spacing = Field("spacing", &s.spacing, Vec2());
    s.padding = Field("padding", &s.padding, std::vector<float>());
    s.columns = Field("columns", &s.columns, 1);
}
RecyclingList::~RecyclingList() = default;

void RecyclingList::OnCreated() {
    State& s = *_state;
    // Rows and Place divide by it.
    s.columns = std::max(1, s.columns);
    if (!s.scroll) s.scroll = Object()->Get<ScrollView>();
    if (!s.scroll) throw std::runtime_error("a recycling list needs a scroll view");
    if (s.example) s.example->SetActive(false);
    // Has to be set before the Show below, which otherwise would only store its arguments.
    s.created = true;
    s.scroll->Moved().Subscribe(*this, [this](Vec2) { Place(); });
    if (s.fill) Show(s.count, s.fill);  // asked for before it was shown for the first time
}

void RecyclingList::OnRectChanged() { Place(); }

Ref<SceneObject> RecyclingList::NewCell() {
    State& s = *_state;
    const Ref<SceneObject> content = s.scroll->Content();
    Ref<SceneObject> cell = s.example ? Instantiate(s.example, content) : Instantiate(s.cell, content);
    s.size = cell->Size();
    return cell;
}

void RecyclingList::Show(int count, std::function<void(int index, Ref<SceneObject> cell)> fill) {
    State& s = *_state;
    s.count = std::max(0, count);
    s.fill = std::move(fill);
    if (!s.created) return;
    // The pitch is known only from a real cell, so one is made before the height is worked out.
    if (s.cells.empty() && s.count > 0) s.cells.push_back({NewCell()});
    const Ref<SceneObject> content = s.scroll->Content();
    const int rows = s.Rows();
    // Spacing lies between rows only: 4 rows of 100 with spacing 10 and paddings of 5 give 4 * 110
    // - 10 + 10 = 440.
    const float height = rows == 0 ? 0 : rows * s.Pitch().y - s.spacing.y + s.Padding(1) + s.Padding(3);
    content->SetSize({content->Size().x, height});
    // To the first cell, also where all of them fit.
    const float top = Internals::Rectangle(*s.scroll->Viewport()).Max().y;
    const Matrix in = Internals::ToStage(*s.scroll->Viewport()).Inverse() * Internals::ToStage(*content);
    const float now = in.Apply(Internals::Rectangle(*content).Max()).y;
    content->SetAnchoredPosition(content->AnchoredPosition() + Vec2{0, top - now});
    // Must precede the scrolling, which can run Place through Moved: a cell that kept its index
    // would not be filled anew.
    for (State::Cell& cell : s.cells) cell.index = -1;
    s.scroll->SetVerticalPosition(1);  // there already, but it has to know
    // Needed as well, since Moved is silent when the position has not changed. Cells already
    // placed are skipped.
    Place();
}

void RecyclingList::Refresh() {
    for (State::Cell& cell : _state->cells) cell.index = -1;
    Place();
}

void RecyclingList::Place() {
    State& s = *_state;
    if (!s.fill || s.cells.empty() || !s.scroll || !s.scroll->Content() || !s.scroll->Viewport()) return;
    const int showing = ++s.showing;
    const Ref<SceneObject> content = s.scroll->Content();
    const Area view = Internals::Rectangle(*s.scroll->Viewport()), all = Internals::Rectangle(*content);
    const Matrix from = Internals::ToStage(*content).Inverse() * Internals::ToStage(*s.scroll->Viewport());
    const float contentTop = all.Max().y - s.Padding(3);
    const float above = contentTop - from.Apply(view.Max()).y, below = contentTop - from.Apply(view.min).y;
    // With a pitch of 110, 3 columns and a view from 250 to 650 below the top, rows 2 to 5 show,
    // so first is 6 and end is 18. The limits matter when the content is pulled beyond an end.
    const int first = std::max(0, int(std::floor(above / s.Pitch().y)) * s.columns);
    const int end = std::min(s.count, std::max(0, int(std::ceil(below / s.Pitch().y)) * s.columns));

    // Cells out of view are freed before the loop, so they are reused before new ones are made.
    for (State::Cell& cell : s.cells)
        if (cell.index < first || cell.index >= end) cell.index = -1;
    for (int index = first; index < end; ++index) {
        auto has = [&](int wanted) {
            return std::find_if(s.cells.begin(), s.cells.end(), [&](const State::Cell& c) { return c.object && c.index == wanted; });
        };
        if (has(index) != s.cells.end()) continue;
        if (has(-1) == s.cells.end()) {
            const Ref<SceneObject> made = NewCell();
            s.cells.push_back({made});
        }
        // Searched again because push_back may have moved the cells.
        const auto free = has(-1);
        free->index = index;
        const Ref<SceneObject> cell = free->object;
        const int column = index % s.columns, row = index / s.columns;
        const float wide = s.columns * s.Pitch().x - s.spacing.x;
        cell->SetActive(true);
        cell->SetAnchors({cell->AnchorMin().x, 1}, {cell->AnchorMax().x, 1});
        const Vec2 pivot = cell->Pivot();
        float x = cell->AnchoredPosition().x;
        if (s.columns > 1) {
            cell->SetAnchors({0.5f, 1}, {0.5f, 1});
            // The columns are centred as a block: with 3 of width 100 and spacing 10, the middle
            // one gets -160 + 110 + 50 = 0 at pivot 0.5.
            x = -wide / 2 + column * s.Pitch().x + pivot.x * s.size.x;
        }
        cell->SetAnchoredPosition({x, -s.Padding(3) - row * s.Pitch().y - (1 - pivot.y) * s.size.y});
        // The fill function may destroy this list or call Show, which replaces s.fill while it
        // runs; hence the reference and the copy.
        const Ref<RecyclingList> self(this);
        const auto fill = s.fill;
        Internals::Guarded(&*cell, "list cell", [&] { fill(index, cell); });
        // The list is checked first, as its state is gone with it. After a nested Place the
        // indexes here are out of date, and that one has finished the work.
        if (!self || s.showing != showing) return;
    }
    for (State::Cell& cell : s.cells)
        if (cell.index < 0 && cell.object) cell.object->SetActive(false);
}

}  // namespace Vandrel
