/*
 * Sends out bursts of small sprites and works out where each one is. Play only arms a burst;
 * Animation::Update ages the pieces, removes the old ones and sends new ones as they fall due, and
 * Animation::Collect turns those alive into sparks for drawing. A piece keeps the values it set
 * out with, and its place follows from its age alone, so Collect changes nothing.
 */
#include "engine/log.h"
#include "graphics/drawing.h"
#include "motion/animation.h"
#include "motion/particle_kind.h"

namespace Vandrel {

namespace {

constexpr float DegreesToRadians = 3.14159265f / 180;

// Only age changes after the start; sprite and colour are indices into the lists of the kind.
struct Piece {
    float age, life;
    Vec2 from, speed;
    float size, rotation, spin, phase;
    int sprite, colour;
};

}  // namespace

struct Particles::State {
    std::shared_ptr<ParticleKind> kind;
    bool atOnce = true;
    bool emitting = false;
    float time = 0;  // since the burst began
    int sent = 0;
    std::vector<Piece> pieces;
    std::uint64_t chance = ++bursts;  // of its own: what flies must not change the course of a game
    static inline std::uint64_t bursts = 0;

    // The top 24 bits give a share from 0 to just under 1: a share of 0.5 in 400 to 800 gives 600.
    // Each call moves `chance` on, so the order of calls decides who gets which number.
    float Between(Vec2 range) {
        std::uint64_t bits = (chance += 0x9E3779B97F4A7C15u);
        bits = (bits ^ (bits >> 31)) * 0xBF58476D1CE4E5B9u;
        return range.x + (range.y - range.x) * float(bits >> 40) / float(1 << 24);
    }
    void Send(const Area& area) {
        const ParticleKind& k = *kind;
        float angle = Between(k.angle) * DegreesToRadians, speed = Between(k.speed);
        Vec2 from;
        if (k.spread) from = {Between({area.min.x, area.Max().x}), Between({area.min.y, area.Max().y})};
        // Values in braces are worked out from left to right, which fixes the order of the draws.
        // Taking 0.01 off keeps an index inside its list: three sprites give 0 to 2.99, cut to 0,
        // 1 or 2.
        pieces.push_back({0,
                          Between(k.life),
                          from,
                          {std::cos(angle) * speed, std::sin(angle) * speed},
                          Between(k.size),
                          Between(k.tilt),
                          Between(k.spin),
                          Between({0, 1}),
                          int(Between({0, float(k.sprites.size()) - 0.01f})),
                          int(Between({0, float(k.colours.size()) - 0.01f}))});
    }
};

// The state is made first because Field is given addresses inside it.
Particles::Particles() : _state(std::make_unique<State>()) {
    Animation::Begin();
    _state->kind = Field("kind", &_state->kind);
    _state->atOnce = Field("playing", &_state->atOnce, true);
}
Particles::~Particles() = default;

void Particles::OnEnabled() {
    if (_state->atOnce) Play();
}
// Pieces in flight vanish at once, while Stop lets them live out their time.
void Particles::OnDisabled() {
    _state->emitting = false;
    _state->pieces.clear();
}

void Particles::Play() {
    State& s = *_state;
    // Update and Send count on a kind with at least one sprite once a burst is under way.
    if (!s.kind || s.kind->sprites.empty() || !ActiveAndEnabled()) return;
    s.emitting = true;
    // Starts the count again but keeps the pieces of an earlier burst flying.
    s.time = 0;
    s.sent = 0;
}
void Particles::Stop() { _state->emitting = false; }
bool Particles::Alive() const { return _state->emitting || !_state->pieces.empty(); }

void Animation::Update(Particles& particles, float seconds) {
    Particles::State& s = *particles._state;
    if (!particles.Alive()) return;
    const ParticleKind& kind = *s.kind;
    // Ageing and removal come before sending, so new pieces are first seen at age 0.
    for (Piece& piece : s.pieces) piece.age += seconds;
    std::erase_if(s.pieces, [](const Piece& piece) { return piece.age >= piece.life; });
    if (!s.emitting) return;
    // With count 20, over 2 and time 0.5 it is 5 + 1 = 6 pieces; the 1 sends the first piece
    // without delay.
    int due = kind.over > 0 ? std::min(int(float(kind.count) * s.time / kind.over) + 1, kind.count) : kind.count;
    Area area = SceneInternals::Rectangle(*SceneInternals::ObjectOf(particles));
    for (; s.sent < due; ++s.sent) s.Send(area);
    s.time += seconds;
    if (s.sent < kind.count) return;
    // A loop starts again once all are sent and `over` has passed, but not before 0.05 seconds, or
    // an `over` of 0 would send a full burst in every short frame.
    if (!kind.loop) s.emitting = false;
    else if (s.time >= std::max(kind.over, 0.05f)) s.time = 0, s.sent = 0;
}

void Animation::Collect(const Particles& particles, std::vector<Spark>& sparks) {
    const Particles::State& s = *particles._state;
    for (const Piece& piece : s.pieces) {
        const ParticleKind& kind = *s.kind;
        float part = piece.age / piece.life, t = piece.age;
        // Seconds' worth of the starting speed that drag leaves: with drag 3 it is about 0.32
        // after one second and nears 1/3. Gravity is added apart and isn't slowed.
        float way = kind.drag > 0 ? (1 - std::exp(-kind.drag * t)) / kind.drag : t;
        Spark spark;
        spark.at = piece.from + piece.speed * way - Vec2{0, kind.gravity * t * t / 2};
        float size = piece.size * (1 + (kind.grow - 1) * part);
        // Goes below 0 in half of each turn, which turns the height over; phase keeps the pieces
        // out of step.
        float turned = kind.flutter > 0 ? std::cos((piece.phase + kind.flutter * t) * 360 * DegreesToRadians) : 1;
        spark.size = {size, size * turned};
        spark.rotation = piece.rotation + piece.spin * t;
        spark.colour = kind.colours[std::size_t(piece.colour)];
        // With fade 0.3 a piece is at full strength until 0.7 of its life; at 0.85 half is left.
        float left = kind.fade > 0 ? std::min((1 - part) / kind.fade, 1.0f) : 1;
        spark.colour = spark.colour.WithAlpha(float(spark.colour.a) / 255 * left);
        spark.sprite = kind.sprites[std::size_t(piece.sprite)].name;
        sparks.push_back(std::move(spark));
    }
}

}  // namespace Vandrel
