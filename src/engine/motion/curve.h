#pragma once

namespace Vandrel {

enum class Ease { Linear, In, Out, InOut, BackIn, BackOut, Bounce };
float Eased(Ease ease, float part);  // part: 0 to 1; ends are exact

// How a motion runs from its first value (0) to its second (1).
enum class Shape {
    Line,    // once, eased
    Wave,    // there and back
    Sway,    // to both sides
    Shake,   // to both sides, dying away
    Spring,  // swings into its second value
    Hop,     // up and down again, like something thrown
};
float Shaped(Shape shape, Ease ease, float times, float part);

}  // namespace Vandrel
