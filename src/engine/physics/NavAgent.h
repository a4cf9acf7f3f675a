#pragma once

#include <optional>

#include "engine/scene/Component.h"

class Crowd;

// Walks its object over the x-z plane towards a destination, giving way to other agents and going round obstacles. All
// agents move together after the update hooks. It never turns its object or changes its height, and other code may move
// the object too. A disabled agent neither moves nor is in anyone's way.
class NavAgent : public Component {
public:
    // Its own position while it has none.
    Vec3 destination() const { return destination_.value_or(transform().position()); }
    void SetDestination(Vec3 destination) { destination_ = destination; }
    float RemainingDistance() const;

    // A stopped agent halts at once, stands its ground and keeps its destination.
    bool isStopped() const { return stopped; }
    void SetStopped(bool value) { stopped = value; }

    // Puts the object there, enabled or not, at a standstill and without a destination.
    void Warp(Vec3 position);
    // Whether it is active and enabled, and stands where it can walk.
    bool IsOnGround() const;

    // How it really moved in the last frame.
    Vec3 velocity() const { return {velocity_.x, 0, velocity_.y}; }
    float actualSpeed() const { return glm::length(velocity_); }

    FIELDS(speed, acceleration, radius, stoppingDistance, autoBraking)

    float speed = 3.5f;
    float acceleration = 50;
    float radius = 1;
    float stoppingDistance = 0;
    // Slows down in time to halt at the destination.
    bool autoBraking = true;

protected:
    void OnEnable() override;
    // Forgets the destination and the stop, so that a pooled object starts afresh.
    void OnDisable() override;

private:
    friend void MoveNavAgents();

    void Move(const Crowd& crowd, int index, float seconds);
    Vec2 WantedVelocity(Vec2 position, float seconds) const;

    std::optional<Vec3> destination_;
    Vec2 velocity_;
    bool stopped = false;
};

// Something that agents go round: a box of `size` in x and z about its object, grown by `radius`. With no size it is a
// circle. The object's rotation and scale do not count.
class NavObstacle : public Component {
public:
    FIELDS(size, radius)

    Vec2 size;
    float radius = 1;

protected:
    void OnEnable() override;
    void OnDisable() override;
};

// A rectangle of `size` in x and z about its object, which agents on it do not leave unless onto another. While none is
// active the ground has no edge.
class NavGround : public Component {
public:
    Rect area() const;

    FIELDS(size)

    Vec2 size{100, 100};

protected:
    void OnEnable() override;
    void OnDisable() override;
};
