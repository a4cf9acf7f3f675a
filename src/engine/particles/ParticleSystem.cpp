/*
 * Drives a particle effect frame by frame. An update ages and moves the living particles, then
 * lets the emitter's clock add new ones, then checks whether the stop action is due; drawing later
 * turns the particles into flat pictures. New particles are picked in the object's own space and
 * carried into the world at birth if `worldSpace` is set, which is why moving and drawing treat
 * the two cases differently. Playing only resets the emitter's clock and flags, so particles from
 * an earlier run live on beside the new ones.
 */
#include "engine/particles/ParticleSystem.h"

#include "engine/render/Camera.h"

REGISTER_COMPONENT(ParticleSystem)

namespace {

// RunEmitter subtracts one round per pass, so a looping system with a duration of 0 would never
// leave its loop without this floor.
constexpr float kShortestRound = 0.01f;

float FactorAt(const Curve& curve, float life) {
    return curve.empty() ? 1 : curve.Evaluate(life);
}

// Particles keep their shape, so they grow by one factor however the object is scaled.
float UniformScale(const Mat4& matrix) {
    // The first two columns carry the x and y scales, so an object scaled by 2 and 4 gives 3. The
    // z scale has no say.
    return (glm::length(Vec3(matrix[0])) + glm::length(Vec3(matrix[1]))) / 2;
}

// Goes depth first and leaves out the object itself. An inactive child hides its whole branch,
// while a child without a system is still searched. Visitors must not recurse into children
// themselves, or deeper systems would be visited repeatedly.
template <class Visit>
void VisitSystemsBelow(const GameObject& object, const Visit& visit) {
    for (const GameObject* child : object.children()) {
        if (!child->activeSelf()) continue;
        if (auto* system = child->FindComponent<ParticleSystem>()) visit(*system);
        VisitSystemsBelow(*child, visit);
    }
}

}  // namespace

ParticleSystem::ParticleSystem() : random(serial()) {}

void ParticleSystem::Play(bool withChildren) {
    // The systems below come before the early return, so playing a parent that still emits
    // restarts children that have stopped emitting.
    if (withChildren) VisitSystemsBelow(gameObject(), [](ParticleSystem& system) { system.Play(false); });
    if (emitting) return;
    emitting = awaitsStopAction = true;
    // RunEmitter emits nothing until the clock passes 0, so a delay of 0.5 is simply a start at
    // -0.5.
    clock = -delay;
    owed = 0;
}

void ParticleSystem::Stop(bool withChildren) {
    if (withChildren) VisitSystemsBelow(gameObject(), [](ParticleSystem& system) { system.Stop(false); });
    // `awaitsStopAction` stays set, so the stop action still comes once the last particles have
    // died.
    emitting = false;
}

void ParticleSystem::Clear(bool withChildren) {
    if (withChildren) VisitSystemsBelow(gameObject(), [](ParticleSystem& system) { system.Clear(false); });
    particles_.clear();
}

bool ParticleSystem::IsAlive(bool withChildren) const {
    bool alive = isPlaying();
    if (alive || !withChildren) return alive;
    VisitSystemsBelow(gameObject(), [&](const ParticleSystem& system) { alive |= system.isPlaying(); });
    return alive;
}

void ParticleSystem::OnEnable() {
    Renderer::OnEnable();
    // Systems below go by their own `playOnEnable`, so this one starts only itself.
    if (playOnEnable) Play(false);
}

void ParticleSystem::OnDisable() {
    Renderer::OnDisable();
    emitting = awaitsStopAction = false;
    particles_.clear();
}

void ParticleSystem::OnUpdate() {
    // Moving comes before emitting, so a particle born in this frame is first drawn where it was
    // born and with its full lifetime.
    if (!particles_.empty()) Move(Time::delta());
    if (emitting) RunEmitter(Time::delta());
    if (stopAction == StopAction::None || !awaitsStopAction || IsAlive()) return;
    // Lowered before acting, so the action happens once per Play.
    awaitsStopAction = false;
    if (stopAction == StopAction::Deactivate) return gameObject().SetActive(false);
    Destroy(gameObject());
}

void ParticleSystem::Move(float seconds) {
    // The change of velocity in this step. In world space it grows with the object's scale;
    // otherwise the object's rotation is undone, as Draw applies it again and the fall must still
    // point down.
    Vec3 fall(0, -gravity * seconds, 0);
    if (gravity != 0) {
        fall = worldSpace ? fall * UniformScale(transform().localToWorld())
                          : glm::conjugate(transform().rotation()) * fall;
    }
    // An exponential makes the decay independent of the frame rate: two half steps multiply to the
    // same factor as a whole one. A drag of 1 over 0.1 seconds keeps about 0.905.
    const float kept = std::exp(-drag * seconds);
    for (Particle& particle : particles_) {
        particle.remainingLifetime -= seconds;
        particle.velocity = (particle.velocity + fall) * kept;
        particle.position += particle.velocity * seconds;
        particle.rotation += particle.spin * seconds;
    }
    std::erase_if(particles_, [](const Particle& particle) { return particle.remainingLifetime <= 0; });
}

// Cuts the frame at the ends of rounds. With a duration of 1, the clock at 0.9 and a frame of 0.3,
// a looping system covers 0.9 to 1, then 0 to 0.2, and leaves the clock at 0.2.
void ParticleSystem::RunEmitter(float seconds) {
    const float round = std::max(duration, kShortestRound);
    float end = clock + seconds;
    while (end > 0) {
        const float from = std::max(clock, 0.f), to = std::min(end, round);
        // A rate of 10 over 0.25 seconds owes 2.5: two are due now and 0.5 carries over. This is
        // settled even while emission is off, so switching it on releases no backlog.
        owed += rate * (to - from);
        const int due = Math::FloorToInt(owed);
        owed -= due;
        if (emissionEnabled) {
            Emit(due);
            EmitBursts(from, to);
        }
        if (end < round) break;
        emitting = looping;
        if (!looping) break;
        clock = 0;
        end -= round;
    }
    clock = end;
}

void ParticleSystem::EmitBursts(float from, float to) {
    // The clock is set or clamped to exactly 0 at the start of a round, so this comparison holds
    // once per round.
    if (from == 0) Emit(burst);
    for (const Burst& later : bursts) {
        // The end is excluded, so a burst on the border between two frames belongs to the later
        // one and is not emitted twice.
        if (later.time >= from && later.time < to) Emit(later.count);
    }
}

void ParticleSystem::Emit(int count) {
    // Particles beyond the cap are dropped, not put off. A negative count does nothing.
    for (; count > 0 && std::ssize(particles_) < maxParticles; --count) particles_.push_back(MakeParticle());
}

Particle ParticleSystem::MakeParticle() {
    const Vec3 point = PickPoint();
    // The direction comes from the point before `shapeSize` scales it, so a shape of size 0 still
    // throws its particles outwards.
    Particle particle{.position = point * shapeSize, .velocity = PickDirection(point) * Pick(speed)};
    particle.remainingLifetime = particle.startLifetime = Pick(lifetime);
    particle.size = Pick(size);
    particle.rotation = Pick(rotation);
    particle.spin = Pick(spin);
    particle.color = Math::Lerp(startColor, otherStartColor.value_or(startColor), random.Value());
    if (!sprites.empty()) particle.sprite = sprites[random.Range(0, sprites.count())];
    if (worldSpace) {
        const Mat4 toWorld = transform().localToWorld();
        // The 1 lets the position take the object's translation; the 0 gives the velocity only
        // rotation and scale.
        particle.position = toWorld * Vec4(particle.position, 1);
        particle.velocity = toWorld * Vec4(particle.velocity, 0);
    }
    return particle;
}

Vec3 ParticleSystem::PickPoint() {
    if (shape == Shape::Sphere) return random.InsideUnitSphere();
    if (shape == Shape::Box) return {Pick({-1, 1}), Pick({-1, 1}), Pick({-1, 1})};
    Vec2 flat = random.InsideUnitCircle();
    if (shape == Shape::Disc) return {flat, 0};
    // Stretching the point to length 1 moves it from the inside of the circle to its rim.
    if (shape == Shape::Ring) flat = Math::Normalized(flat);
    return {flat.x, 0, flat.y};
}

Vec3 ParticleSystem::PickDirection(Vec3 point) {
    const Vec3 axis = Math::Normalized(direction == Vec3(0) ? point : direction);
    if (spread == 0) return axis;
    const Vec3 sideways = Math::Normalized(glm::cross(axis, random.InsideUnitSphere()));
    // The root spreads directions about evenly over the cone; without it they would crowd around
    // the axis. A random value of 0.25 gives half the spread.
    const float angle = spread * Math::kDegToRad * std::sqrt(random.Value());
    return axis * std::cos(angle) + sideways * std::sin(angle);
}

Color ParticleSystem::ColorAt(float life) const {
    Color color;
    if (!colorOverLife.empty()) {
        const int last = colorOverLife.count() - 1;
        // With three colours, a life of 0.75 gives 1.5: halfway from the second to the third. At a
        // life of 1 the index is already the last, so the next one is capped.
        const int index = Math::FloorToInt(life * last);
        color = Math::Lerp(colorOverLife[index], colorOverLife[std::min(index + 1, last)], life * last - index);
    }
    return color.WithAlpha(color.a * Math::Clamp01(FactorAt(alphaOverLife, life)));
}

void ParticleSystem::Draw(Batcher& batcher) {
    if (particles_.empty()) return;
    const Mat4 toWorld = worldSpace ? Mat4(1) : transform().localToWorld();
    // Taken from the object even in world space, so its scale still sets the size of the pictures
    // there.
    const float scale = UniformScale(transform().localToWorld());
    const Quat view = Camera::current()->transform().rotation();
    const Vec3 right = facing == Facing::Ground ? Vec3(1, 0, 0) : view * Vec3(1, 0, 0);
    const Vec3 up = facing == Facing::Ground ? Vec3(0, 0, 1) : view * Vec3(0, 1, 0);
    Paint paint = MakePaint();
    // Kept apart because `paint.color` is overwritten for each particle, and the tints would
    // otherwise pile up.
    const Color tint = paint.color;

    for (const Particle& particle : particles_) {
        // Runs from 0 at birth to 1 at death: 1 second left of 4 gives 0.75.
        const float life = Math::InverseLerp(particle.startLifetime, 0, particle.remainingLifetime);
        const Rect shapeOfPicture = particle.sprite ? particle.sprite->bounds() : Rect{-0.5f, -0.5f, 1, 1};
        Vec2 extent(particle.size * FactorAt(sizeOverLife, life) * scale);
        float angle = particle.rotation * Math::kDegToRad;
        if (facing == Facing::Velocity) {
            const Vec3 velocity = toWorld * Vec4(particle.velocity, 0);
            // The velocity as it appears in the plane of the picture. Motion straight through that
            // plane neither turns nor stretches the particle.
            const Vec2 seen(glm::dot(velocity, right), glm::dot(velocity, up));
            angle += std::atan2(seen.y, seen.x);
            extent.x += glm::length(seen) * stretch;
        }
        // Both sides are divided by the width, so the picture keeps its proportions: at size 3,
        // one that is 2 wide and 1 high is drawn 3 by 1.5.
        extent /= shapeOfPicture.width;
        const float cos = std::cos(angle), sin = std::sin(angle);
        batcher.SetTransform(Mat4(Vec4((right * cos + up * sin) * extent.x, 0),
                                  Vec4((up * cos - right * sin) * extent.y, 0), Vec4(0),
                                  toWorld * Vec4(particle.position, 1)));
        paint.color = tint * particle.color * ColorAt(life);
        batcher.Draw(particle.sprite, shapeOfPicture, paint);
    }
}
