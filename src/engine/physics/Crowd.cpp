/*
 * Steers walkers past one another and around obstacles, using a grid hashed into a fixed number of
 * buckets. Adding only collects entries; Sort then groups them by bucket, and the queries read
 * that snapshot without changing it, so walkers steered in turn see the same positions. Steering
 * adds the neighbours' push to the wanted velocity, then bends the result along obstacles, while
 * pushing out corrects a position that already overlaps one. Walkers added after sorting are not
 * seen until the next sort, but obstacles are scanned straight from their list.
 */
#include "engine/physics/Crowd.h"

#include <numeric>

namespace {

constexpr unsigned kBuckets = 1024;
// Walkers begin to give way at this multiple of the distance at which they touch.
constexpr float kPersonalSpace = 1.25f;
// As shares of the walker's speed, at full overlap.
constexpr float kPushStrength = 1.5f;
constexpr float kSidestepStrength = 2;
// A throng slows a walker by at most this share, so everyone arrives in the end.
constexpr float kMostHeldBack = 0.6f;
constexpr float kObstacleMargin = 0.5f;
constexpr float kGoldenAngle = 137.5f * Math::kDegToRad;

// The casts make negative cells wrap rather than give a negative remainder. Different cells can
// share a bucket: (0, 37) and (1, 0) both land in 37, so readers must also compare the cell.
unsigned BucketIndex(glm::ivec2 cell) {
    return (static_cast<unsigned>(cell.x) * 37 + static_cast<unsigned>(cell.y)) % kBuckets;
}

Vec2 LeftOf(Vec2 direction) {
    return {-direction.y, direction.x};
}

// Two walkers on the very same spot get opposite directions.
Vec2 PartingDirection(int self, int other) {
    // The sum is the same from either side, so both walkers find one angle and the comparison
    // flips it for one of them.
    const float angle = static_cast<float>(self + other) * kGoldenAngle;
    return Vec2(std::cos(angle), std::sin(angle)) * (self < other ? 1.f : -1.f);
}

struct Clearance {
    Vec2 outward;
    // Negative inside.
    float distance;
};

Clearance ClearanceFrom(const Crowd::Obstacle& obstacle, const Crowd::Walker& walker) {
    const Vec2 offset = walker.position - obstacle.center;
    // An offset of 0 counts as positive, so a walker at the very centre still gets a way out.
    const Vec2 side(offset.x < 0 ? -1 : 1, offset.y < 0 ? -1 : 1);
    const Vec2 beyond = glm::abs(offset) - obstacle.halfSize;
    const Vec2 outside = glm::max(beyond, Vec2(0));
    const float reach = obstacle.radius + walker.radius;
    // With half sizes of 2 and 1, no obstacle radius and a walker of radius 0.5 at offset (3, 0),
    // the centre is 1 from the box, which leaves a clearance of 0.5.
    if (const float distance = glm::length(outside); distance > 0) return {side * outside / distance, distance - reach};
    // The centre is within the box, so the way out is through the nearest face, where `beyond` is
    // closest to 0.
    return beyond.x >= beyond.y ? Clearance{{side.x, 0}, beyond.x - reach} : Clearance{{0, side.y}, beyond.y - reach};
}

}  // namespace

void Crowd::Clear() {
    added.clear();
    obstacles.clear();
}

int Crowd::Add(const Walker& walker) {
    added.push_back({.walker = walker, .index = static_cast<int>(added.size())});
    return added.back().index;
}

void Crowd::Sort() {
    cellSize = 1;
    // Two added walkers affect each other within at most this distance, so the nine cells around
    // one hold its neighbours. A largest radius of 1 gives cells of 2.5.
    for (const Entry& entry : added) cellSize = std::max(cellSize, 2 * kPersonalSpace * entry.walker.radius);
    bucketStarts.assign(kBuckets + 1, 0);
    for (Entry& entry : added) {
        entry.cell = CellOf(entry.walker.position);
        ++bucketStarts[BucketIndex(entry.cell)];
    }
    // The sums mark where buckets end, and filling counts each back to its start. Counts of 2, 0,
    // 1 become 2, 2, 3 and finally 0, 2, 2. The extra last slot keeps the total, so that BucketOf
    // can read one past any bucket.
    std::partial_sum(bucketStarts.begin(), bucketStarts.end(), bucketStarts.begin());
    sorted.resize(added.size());
    for (const Entry& entry : added) sorted[--bucketStarts[BucketIndex(entry.cell)]] = entry;
}

glm::ivec2 Crowd::CellOf(Vec2 position) const {
    // Rounding down first puts -0.5 in cell -1; plain truncation would make cell 0 twice as wide.
    return {Math::Truncate<int16_t>(std::floor(position.x / cellSize)),
            Math::Truncate<int16_t>(std::floor(position.y / cellSize))};
}

std::span<const Crowd::Entry> Crowd::BucketOf(glm::ivec2 cell) const {
    const unsigned bucket = BucketIndex(cell);
    return {sorted.data() + bucketStarts[bucket], sorted.data() + bucketStarts[bucket + 1]};
}

Vec2 Crowd::Steer(const Walker& walker, int self, Vec2 wanted, float speed) const {
    const Vec2 heading = Math::Normalized(wanted);
    Vec2 push = Separation(walker, self, heading) * speed;
    // How far the push against the heading exceeds the permitted share. With a wanted speed of 2
    // and a push of 1.8 straight back, 0.6 is returned, leaving 0.8 of forward speed. The sideways
    // part stays.
    const float heldBack = -glm::dot(push, heading) - kMostHeldBack * glm::length(wanted);
    if (heldBack > 0) push += heading * heldBack;
    const float force = glm::length(push);
    if (force > speed) push *= speed / force;

    const Vec2 velocity = AroundObstacles(walker, wanted + push);
    const float length = glm::length(velocity);
    return length > speed ? velocity * (speed / length) : velocity;
}

Vec2 Crowd::Separation(const Walker& walker, int self, Vec2 heading) const {
    const glm::ivec2 home = CellOf(walker.position);
    const Vec2 left = LeftOf(heading);
    Vec2 push;
    for (int neighbour = 0; neighbour < 9; ++neighbour) {
        const glm::ivec2 cell = home + glm::ivec2(neighbour / 3 - 1, neighbour % 3 - 1);
        for (const Entry& other : BucketOf(cell)) {
            const Vec2 offset = walker.position - other.walker.position;
            const float space = (walker.radius + other.walker.radius) * kPersonalSpace;
            const float squared = offset.x * offset.x + offset.y * offset.y;
            // Comparing the cell skips strangers that share the bucket, and keeps a walker from
            // counting twice when two of the nine cells share one.
            if (squared >= space * space || other.index == self || other.cell != cell) continue;
            const float distance = std::sqrt(squared);
            const Vec2 away = distance > 0 ? offset / distance : PartingDirection(self, other.index);
            // 1 for a neighbour straight ahead, 0 for one beside or behind.
            const float inTheWay = std::max(0.f, -glm::dot(away, heading));
            // Steps to the side the walker is already on. Dead ahead it picks its own left, so two
            // that meet head-on part to opposite sides.
            const Vec2 sidestep = glm::dot(away, left) < 0 ? -left : left;
            push += (away * kPushStrength + sidestep * (inTheWay * kSidestepStrength)) * (1 - distance / space);
        }
    }
    return push;
}

Vec2 Crowd::AroundObstacles(const Walker& walker, Vec2 velocity) const {
    for (const Obstacle& obstacle : obstacles) {
        const Clearance clearance = ClearanceFrom(obstacle, walker);
        if (clearance.distance > kObstacleMargin || glm::dot(velocity, clearance.outward) >= 0) continue;
        // Rounding the obstacle on the walker's own side of it never dithers in front of a flat face.
        const Vec2 along = LeftOf(clearance.outward);
        const Vec2 left = LeftOf(velocity);
        // Walking towards +x into a face while standing on the +y side of the centre counts as
        // passing left, and the walker turns to +y at full speed.
        const bool passesLeft = glm::dot(walker.position - obstacle.center, left) >= 0;
        velocity = (passesLeft ? -along : along) * glm::length(velocity);
    }
    return velocity;
}

Vec2 Crowd::PushOutOfObstacles(const Walker& walker) const {
    Walker moved = walker;
    for (const Obstacle& obstacle : obstacles) {
        const Clearance clearance = ClearanceFrom(obstacle, moved);
        // The distance is negative here, so subtracting moves the walker outwards by just the
        // overlap.
        if (clearance.distance < 0) moved.position -= clearance.outward * clearance.distance;
    }
    return moved.position;
}
