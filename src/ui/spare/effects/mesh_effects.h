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
    void SetEffectDistance(float distance) { Set(_effectDistance, std::clamp(distance, 0.0f, 600.0f)); }
    Colour EffectColor() const { return _effectColor; }
    void SetEffectColor(Colour colour) { Set(_effectColor, colour); }
    bool UseGraphicAlpha() const { return _useGraphicAlpha; }
    void SetUseGraphicAlpha(bool on) { Set(_useGraphicAlpha, on); }
    int Smoothness() const { return _smoothness; }
    void SetSmoothness(int directions);  // 4, 8, 16 or 24

private:
    void OnCreated() override;
    template <class T>
    void Set(T& field, T value) {
        if (std::exchange(field, value) != value) Redraw();
    }
    void Redraw();
    Colour _effectColor = Field("colour", &_effectColor, Colour{0, 0, 0, 128});
    float _effectDistance = Field("distance", &_effectDistance, 0.0f);
    bool _useGraphicAlpha = Field("useGraphicAlpha", &_useGraphicAlpha, true);
    int _smoothness = Field("smoothness", &_smoothness, 8);
};

enum class GradientType { Horizontal, Vertical };
enum class GradientBlend { Override, Add, Multiply };
void ReadField(GradientType& to, const std::string& word, const FieldSource&);
void ReadField(GradientBlend& to, const std::string& word, const FieldSource&);

class UIGradient final : public MeshEffect {
public:
    void Modify(Mesh& mesh) override;
    // What is set is seen when the drawing is built anew.
    Vandrel::UiEffects::GradientType GradientType() const { return _gradientType; }
    void SetGradientType(Vandrel::UiEffects::GradientType type) { _gradientType = type; }
    GradientBlend BlendMode() const { return _blendMode; }
    void SetBlendMode(GradientBlend how) { _blendMode = how; }
    float Offset() const { return _offset; }
    void SetOffset(float offset) { _offset = offset; }
    const std::vector<Colour>& EffectGradient() const { return _effectGradient; }
    void SetEffectGradient(std::vector<Colour> colours) { _effectGradient = std::move(colours); }

private:
    Vandrel::UiEffects::GradientType _gradientType = Field("direction", &_gradientType, Vandrel::UiEffects::GradientType::Horizontal);
    GradientBlend _blendMode = Field("blend", &_blendMode, GradientBlend::Multiply);
    float _offset = Field("offset", &_offset, 0.0f);
    std::vector<Colour> _effectGradient = Field("colours", &_effectGradient, std::vector<Colour>{{0, 0, 0, 255}, {255, 255, 255, 255}});
};

}  // namespace Vandrel::UiEffects
