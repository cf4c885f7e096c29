#pragma once

#include "foundation/tweeners.h"

namespace Vandrel {

// The opacity of every graphic on the object.
class AlphaTweener : public FloatTweener {
public:
    AlphaTweener() : FloatTweener(0, 1) {}
    void PlayReverse();  // once, from the end to the start
    void SetAlpha(float alpha) { Apply(alpha); }

protected:
    void Apply(const float& value) override;
};

// The opacity of the object's canvas group.
class CanvasGroupTweener : public FloatTweener {
public:
    CanvasGroupTweener() : FloatTweener(0, 1) {}

protected:
    void Apply(const float& value) override;
};

class RotationTweener : public FloatTweener {
public:
    RotationTweener() : FloatTweener(0, 1) {}
    void Rotate(float z) { Apply(z); }

protected:
    void Apply(const float& value) override;
};

class PositionTweener : public VectorTweener {
public:
    PositionTweener() : VectorTweener({1, 1}, {1.5f, 1.5f}) {}

protected:
    void Apply(const Vec2& value) override;
};

// The colour of every graphic on the object.
class UIColorTweener : public ColorTweener {
public:
    UIColorTweener() : ColorTweener({204, 51, 51, 255}, {51, 128, 204, 255}) {}
    void SetColor(Colour color) { Apply(color); }

protected:
    void Apply(const Colour& value) override;
};

}  // namespace Vandrel
