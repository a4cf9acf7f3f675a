#pragma once

#include <optional>
#include <span>

#include "engine/base/Random.h"
#include "engine/render/Renderer.h"
#include "engine/tween/Curve.h"

// One speck of an effect. Position and velocity are in its system's own space, or in the world if it is `worldSpace`.
struct Particle {
    Vec3 position;
    Vec3 velocity;
    float remainingLifetime = 0;
    float startLifetime = 0;
    float size = 1;
    float rotation = 0;
    float spin = 0;
    Color color;
    const Sprite* sprite = nullptr;
};

// Emits, moves and draws particles. An effect is one such system with more on its children; playing, stopping and
// clearing reach them all unless told otherwise. It draws on random numbers of its own, never on the game's.
class ParticleSystem : public Renderer {
public:
    // Circle and Ring lie on the ground, Disc stands upright.
    NESTED_ENUM(Shape, Sphere, Box, Disc, Circle, Ring);
    NESTED_ENUM(Facing, Camera, Ground, Velocity);
    NESTED_ENUM(StopAction, None, Deactivate, Destroy);

    struct Burst {
        float time = 0;
        int count = 0;

        FIELDS(time, count)
    };

    ParticleSystem();

    // Starts emitting from the beginning, unless it is emitting already. Living particles stay.
    void Play(bool withChildren = true);
    // Stops emitting; living particles finish their lives.
    void Stop(bool withChildren = true);
    void Clear(bool withChildren = true);
    void Emit(int count);

    bool isPlaying() const { return emitting || !particles_.empty(); }
    bool IsAlive(bool withChildren = true) const;
    // To read and to write. A particle with no lifetime left goes in the next frame.
    std::span<Particle> particles() { return particles_; }

    void Draw(Batcher& batcher) override;

    DERIVED_FIELDS(Renderer, sprites, duration, looping, playOnEnable, delay, rate, burst, bursts, maxParticles,
                   emissionEnabled, shape, shapeSize, direction, spread, lifetime, speed, size, rotation, spin,
                   startColor, otherStartColor, gravity, drag, sizeOverLife, alphaOverLife, colorOverLife, facing,
                   stretch, worldSpace, stopAction)

    // Each particle takes one at random; with none it is a plain square.
    List<const Sprite*> sprites;
    float duration = 1;
    bool looping = false;
    bool playOnEnable = true;
    float delay = 0;
    // Particles a second, particles at the start of each round, and particles at later moments of it.
    float rate = 0;
    int burst = 0;
    List<Burst> bursts;
    int maxParticles = 500;
    // While off, the system runs on but bears nothing.
    bool emissionEnabled = true;

    Shape shape = Shape::Sphere;
    // Half the shape's extent along each axis.
    Vec3 shapeSize;
    // Particles leave within `spread` degrees of this; with none, away from the shape's centre.
    Vec3 direction;
    float spread = 0;

    // Each is a range that a new particle draws from. `size` is its width.
    Vec2 lifetime{1};
    Vec2 speed{0};
    Vec2 size{1};
    Vec2 rotation{0};
    Vec2 spin{0};
    Color startColor;
    // When set, a new particle's colour lies anywhere between the two.
    std::optional<Color> otherStartColor;

    // Downward, in units a second squared; below 0 it lifts.
    float gravity = 0;
    // The rate at which speed decays, per second.
    float drag = 0;
    // Factors over a life that runs from 0 to 1. The colours are evenly spaced.
    Curve sizeOverLife;
    Curve alphaOverLife;
    List<Color> colorOverLife;

    Facing facing = Facing::Camera;
    // Facing its velocity, a particle is longer by the way it goes in this many seconds.
    float stretch = 0;
    // Whether particles stay behind when the object moves.
    bool worldSpace = false;
    // What becomes of the object once this system and those below it have run out.
    StopAction stopAction = StopAction::None;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    void Move(float seconds);
    void RunEmitter(float seconds);
    void EmitBursts(float from, float to);
    Particle MakeParticle();
    // A point of the shape at size 1.
    Vec3 PickPoint();
    Vec3 PickDirection(Vec3 point);
    float Pick(Vec2 range) { return random.Range(range.x, range.y); }
    Color ColorAt(float life) const;

    std::vector<Particle> particles_;
    RandomGenerator random;
    bool emitting = false;
    bool awaitsStopAction = false;
    // Seconds into this round; negative during the delay.
    float clock = 0;
    // The fraction of a particle that the rate still owes.
    float owed = 0;
};
