#pragma once

#include "graphics/drawing.h"
#include "graphics/picture_list.h"

namespace Vandrel {

// Walks the scene and lists what is to be painted.
class Collector {
public:
    Collector(PictureList& list, int width, int height, int frame, const Drawing::Sparks& sparks);
    void Collect();
    static void ParticlesAre(std::type_index type);

private:
    struct State {
        float alpha = 1;
        PixelArea clip;
        int round = -1;
    };
    struct Leaf {  // one component while it is drawn
        const Component* owner;
        const SceneObject* object;
        Matrix toScreen;  // pixels, y down
        Area rectangle;   // own space
        float scale;      // pixels a stage unit
        bool still;       // at rest, unturned, and at the scale for which pictures are made
        std::vector<MeshEffect*> effects;
        int mix = -1;           // of its colours
        bool mirrored = false;  // would be still, but for its left and right
    };

    bool Enter(SceneObject& object);
    void Apply(const SceneObject& object, State& state);
    Leaf LeafOf(const Component& component, const SceneObject& object, Place& place);
    Item ItemOf(const Leaf& leaf, const Graphic& graphic) const;
    Colour Faded(Colour colour) const;

    void Draw(Image& image, const SceneObject& object);  // collect_images.cpp
    enum class Copies { One, Mirrored, Both };  // itself, those on both sides of it
    bool FitPicture(const Image& image, const Sprite& picture, const Leaf& leaf, Item& item, Area& r, bool& cut);
    void AddStill(Vec2 at, Vec2 picture, bool mirrored, Copies copies, Colour colour);
    void AddTurned(const Matrix& m, const Area& r, Vec2 picture, Copies copies, Colour colour);

    struct Letters;
    void Draw(Text& text, const SceneObject& object);  // collect_texts.cpp
    void AddBent(const Text& text, Leaf leaf, const Letters& letters);
    void AddLetters(const Text& text, const Leaf& leaf, const Letters& letters);

    void Draw(MeshGraphic& graphic, const SceneObject& object);
    void Draw(const Particles& particles, const SceneObject& object);
    void AddMesh(const Leaf& leaf, Mesh& mesh, Item item, Vec2 pictureSize);

    PictureList& _list;
    int _width, _height, _frame;
    Matrix _stageToScreen;
    float _tall = 1;  // how much backdrops grow in tall windows
    const Drawing::Sparks& _sparks;
    std::vector<State> _states;
};

// Looks into the private parts of the drawn components.
struct LookOf {
    using Common = Graphic::Look;
    using Picture = Image::State;
    using Lettered = Text::State;
    static Common& Of(const Graphic& graphic) { return *graphic._look; }
    static Picture& StateOf(const Image& image) { return *image._state; }
    static Lettered& StateOf(const Text& text) { return *text._state; }
};

}  // namespace Vandrel
