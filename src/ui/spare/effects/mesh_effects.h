#pragma once

#include "engine/graphics.h"
#include "engine/object.h"
#include "spare/effects/gradient.h"

// What changes how the image or text beside it is drawn.
namespace Vandrel::UiEffects {

// Flips it about its pivot, then squeezes it into one half of its room and fills the other with its mirror image, so that
// half a drawing makes a whole one.
class VandImage final : public MeshEffect {
public:
    void Modify(Mesh& mesh) override;
    bool HorizontalMirror() const { return _horizontalMirror; }
    void SetHorizontalMirror(bool on) { _horizontalMirror = on; }
    bool VerticalMirror() const { return _verticalMirror; }
    void SetVerticalMirror(bool on) { _verticalMirror = on; }

private:
    bool _horizontalFlip = Field("horizontalFlip", &_horizontalFlip, false);
    bool _verticalFlip = Field("verticalFlip", &_verticalFlip, false);
    bool _horizontalMirror = Field("horizontalMirror", &_horizontalMirror, false);  // the drawing on the left
    bool _verticalMirror = Field("verticalMirror", &_verticalMirror, false);        // the drawing above
};

// Cuts an image to a polygon, whose corners are fractions of the image's rectangle, y up. Without one: the whole rectangle.
class UIMeshMask final : public MeshEffect {
public:
    void Modify(Mesh& mesh) override;
    int TrisCount() const { return _trisCount; }

private:
    std::vector<float> _across = Field("across", &_across, std::vector<float>());
    std::vector<float> _up = Field("up", &_up, std::vector<float>());
    int _trisCount = 0;
};

// An outline: copies behind it, shifted in all directions.
class UIStroke final : public MeshEffect {
public:
    void Modify(Mesh& mesh) override;
    float EffectDistance() const { return _effectDistance; }
    void SetEffectDistance(float distance) { _effectDistance = std::clamp(distance, 0.0f, 600.0f); }

private:
    void OnCreated() override;
    Colour _effectColor = Field("colour", &_effectColor, Colour{0, 0, 0, 128});
    float _effectDistance = Field("distance", &_effectDistance, 0.0f);
    bool _useGraphicAlpha = Field("useGraphicAlpha", &_useGraphicAlpha, true);
    int _smoothness = Field("smoothness", &_smoothness, 8);  // directions: 4, 8, 16 or 24
};

enum class GradientType { Horizontal, Vertical };
enum class GradientBlend { Override, Add, Multiply };
void ReadField(GradientType& to, const std::string& word, const FieldSource&);
void ReadField(GradientBlend& to, const std::string& word, const FieldSource&);

class UIGradient final : public MeshEffect {
public:
    void Modify(Mesh& mesh) override;

private:
    GradientType _gradientType = Field("direction", &_gradientType, GradientType::Horizontal);
    GradientBlend _blendMode = Field("blend", &_blendMode, GradientBlend::Multiply);
    float _offset = Field("offset", &_offset, 0.0f);
    std::vector<Colour> _effectGradient = Field("colours", &_effectGradient, std::vector<Colour>{{0, 0, 0, 255}, {255, 255, 255, 255}});
};

}  // namespace Vandrel::UiEffects
