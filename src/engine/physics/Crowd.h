#pragma once

#include <span>
#include <vector>

#include "engine/base/Math.h"

// Where the walkers and obstacles of flat ground stand at one moment, sorted into a grid so that a walker only looks at
// those near it. Points are the world's x and z. The same input always gives the same answers.
class Crowd {
public:
    struct Walker {
        Vec2 position;
        float radius = 0;
    };
    // An upright box grown by `radius`; a circle when its size is zero.
    struct Obstacle {
        Vec2 center;
        Vec2 halfSize;
        float radius = 0;
    };

    void Clear();
    // Returns the walker's index.
    int Add(const Walker& walker);
    void Add(const Obstacle& obstacle) { obstacles.push_back(obstacle); }
    // Call this after adding and before asking.
    void Sort();

    // A velocity no faster than `speed` that follows `wanted` while giving way. `self` is the walker's index, or -1.
    Vec2 Steer(const Walker& walker, int self, Vec2 wanted, float speed) const;
    // The nearest position at which the walker is inside no obstacle.
    Vec2 PushOutOfObstacles(const Walker& walker) const;

private:
    struct Entry {
        Walker walker;
        glm::ivec2 cell;
        int index = 0;
    };

    glm::ivec2 CellOf(Vec2 position) const;
    std::span<const Entry> BucketOf(glm::ivec2 cell) const;
    Vec2 Separation(const Walker& walker, int self, Vec2 heading) const;
    Vec2 AroundObstacles(const Walker& walker, Vec2 velocity) const;

    std::vector<Entry> added;
    std::vector<Entry> sorted;
    std::vector<int> bucketStarts;
    std::vector<Obstacle> obstacles;
    float cellSize = 1;
};
