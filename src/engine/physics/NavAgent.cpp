/*
 * Keeps lists of the enabled agents, obstacles and grounds, and walks the agents once a frame. The
 * crowd is rebuilt from current positions and sorted before the first agent moves, so agents steer
 * by where the others stood at the start and not by who went first. An agent's step then passes
 * through steering, limited acceleration, freeing from obstacles and the edge of the ground, and
 * its velocity is corrected to what remained of the step.
 */
#include "engine/physics/NavAgent.h"

#include "engine/physics/Crowd.h"

REGISTER_COMPONENT(NavAgent)
REGISTER_COMPONENT(NavObstacle)
REGISTER_COMPONENT(NavGround)

namespace {

// What is active and enabled, oldest first.
struct NavField {
    List<NavAgent*> agents;
    List<NavObstacle*> obstacles;
    List<NavGround*> grounds;
    Crowd crowd;
};

NavField& TheNavField() {
    // Never deleted, so that components disabled while the program shuts down still find it.
    static auto& field = *new NavField;
    return field;
}

Vec2 OnPlane(Vec3 position) {
    return {position.x, position.z};
}

bool IsWalkable(Vec2 point) {
    const auto& grounds = TheNavField().grounds;
    return grounds.empty() ||
           std::ranges::any_of(grounds, [&](NavGround* ground) { return ground->area().Contains(point); });
}

// A step that would leave the ground slides along its edge.
Vec2 KeptOnGround(Vec2 from, Vec2 to) {
    // An agent already off the ground may go anywhere, or it could never get back on.
    if (IsWalkable(to) || !IsWalkable(from)) return to;
    // With an edge at x = 5, a step from (4, 0) to (6, 1) first tries (6, 0), which fails, and
    // then takes (4, 1).
    for (const Vec2& slid : {Vec2(to.x, from.y), Vec2(from.x, to.y)}) {
        if (IsWalkable(slid)) return slid;
    }
    return from;
}

}  // namespace

void MoveNavAgents() {
    auto& [agents, obstacles, grounds, crowd] = TheNavField();
    // Moving divides by the frame's length, so a paused game must not get any further.
    if (agents.empty() || Time::delta() <= 0) return;
    crowd.Clear();
    for (const NavAgent* agent : agents)
        crowd.Add(Crowd::Walker{OnPlane(agent->transform().position()), agent->radius});
    for (const NavObstacle* obstacle : obstacles) {
        crowd.Add(Crowd::Obstacle{OnPlane(obstacle->transform().position()), obstacle->size / 2.f, obstacle->radius});
    }
    crowd.Sort();
    // The agents were added in list order to an emptied crowd, so `i` is also the index by which
    // Steer leaves out the agent itself.
    for (int i = 0; i < agents.count(); ++i) agents[i]->Move(crowd, i, Time::delta());
}
FRAME_SYSTEM(Animation, -10, MoveNavAgents)

float NavAgent::RemainingDistance() const {
    return glm::distance(OnPlane(destination()), OnPlane(transform().position()));
}

void NavAgent::Warp(Vec3 position) {
    transform().SetPosition(position);
    destination_.reset();
    velocity_ = {};
}

bool NavAgent::IsOnGround() const {
    return activeAndEnabled() && IsWalkable(OnPlane(transform().position()));
}

void NavAgent::OnEnable() {
    TheNavField().agents.push_back(this);
}

void NavAgent::OnDisable() {
    TheNavField().agents.Remove(this);
    destination_.reset();
    velocity_ = {};
    stopped = false;
}

// The pace is capped so that one frame cannot overshoot: 0.1 left in a frame of 0.05 seconds
// allows 2. Braking tightens this further: an acceleration of 50 with 0.08 left also gives 2, the
// root of 4.
Vec2 NavAgent::WantedVelocity(Vec2 position, float seconds) const {
    const Vec2 way = OnPlane(*destination_) - position;
    const float left = std::max(0.f, glm::length(way) - stoppingDistance);
    float pace = std::min(speed, left / seconds);
    // Half of what it could brake at, as the steps are too coarse to follow the exact curve.
    if (autoBraking) pace = std::min(pace, std::sqrt(acceleration * left));
    return Math::Normalized(way) * pace;
}

void NavAgent::Move(const Crowd& crowd, int index, float seconds) {
    if (stopped || !destination_) {
        velocity_ = {};
        return;
    }
    const Vec3 position = transform().position();
    const Vec2 from = OnPlane(position);
    const Vec2 steered = crowd.Steer({from, radius}, index, WantedVelocity(from, seconds), std::max(speed, 0.f));
    const Vec2 velocity = Math::MoveTowards(velocity_, steered, acceleration * seconds);

    // One that was put inside an obstacle walks out rather than jumping.
    const Vec2 stepped = from + velocity * seconds;
    // Capped at a frame's walk, so a deep overlap takes several frames to leave.
    const Vec2 freed = Math::MoveTowards(stepped, crowd.PushOutOfObstacles({stepped, radius}), speed * seconds);
    const Vec2 to = KeptOnGround(from, freed);
    // If an obstacle or edge changed the step, the velocity is taken from the ground really
    // covered, and the next frame accelerates from there.
    velocity_ = to == stepped ? velocity : (to - from) / seconds;
    if (to != from) transform().SetPosition({to.x, position.y, to.y});
}

void NavObstacle::OnEnable() {
    TheNavField().obstacles.push_back(this);
}

void NavObstacle::OnDisable() {
    TheNavField().obstacles.Remove(this);
}

Rect NavGround::area() const {
    const Vec2 center = OnPlane(transform().position());
    return Rect::FromCorners(center - size / 2.f, center + size / 2.f);
}

void NavGround::OnEnable() {
    TheNavField().grounds.push_back(this);
}

void NavGround::OnDisable() {
    TheNavField().grounds.Remove(this);
}
