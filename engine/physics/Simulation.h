// The part of Physics that uses the physics library. Only source files of this folder include this.
#pragma once

#include <box2d/b2_body.h>
#include <box2d/b2_contact.h>
#include <box2d/b2_dynamic_tree.h>
#include <box2d/b2_fixture.h>
#include <box2d/b2_world.h>
#include <box2d/b2_world_callbacks.h>

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/physics/Gravity.h"
#include "engine/physics/Physics.h"

namespace engine {

// The library computes in metres, and works best with objects of about one metre. So a metre is the
// width of a map cell.
constexpr float unitsPerMetre = 16;

// The steepest slope on which a body can stand, as the vertical part of the slope's normal. Level
// ground has 1, a wall 0.
constexpr float steepest = 0.6f;

inline b2Vec2 ToMetres(Vector2 units) { return {units.x / unitsPerMetre, units.y / unitsPerMetre}; }
inline Vector2 ToUnits(b2Vec2 metres) {
  return {metres.x * unitsPerMetre, metres.y * unitsPerMetre};
}

inline Collider& ColliderOf(b2Fixture* fixture) {
  return *reinterpret_cast<Collider*>(fixture->GetUserData().pointer);
}

inline b2AABB ToMetres(const Rect& units) { return {ToMetres(units.min), ToMetres(units.max)}; }

struct Physics::Simulation : b2ContactFilter, b2ContactListener, b2DestructionListener {
  explicit Simulation(Physics& owner);

  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
  void BeginContact(b2Contact* contact) override;
  static Rect AreaOf(const b2Fixture& shape);
  static bool LetsThrough(const b2Fixture& board, const Collider& guest);
  void EndContact(b2Contact* contact) override;
  void PreSolve(b2Contact* contact, const b2Manifold* before) override;
  void SayGoodbye(b2Joint* joint) override;
  void SayGoodbye(b2Fixture*) override {}

  Physics& physics;
  b2World world;
  b2Body* staticBody;  // for joints that have no second body
  // Finds colliders by their position. It has one entry for each piece of each collider, also of
  // triggers.
  b2DynamicTree tree;
  struct Owner {
    Collider* collider;
    std::size_t piece;
  };
  std::vector<Owner> owners;  // the owner of each entry in "tree", by the entry's number
};

template <class Visit>
void Physics::ForEachNear(const Rect& area, Visit visit) const {
  struct Callback {
    const Simulation& simulation;
    Visit& visit;
    bool QueryCallback(int proxy) {
      const auto& owner = simulation.owners[static_cast<std::size_t>(proxy)];
      visit(*owner.collider, owner.piece);
      return true;
    }
  } callback{*simulation, visit};
  simulation->tree.Query(&callback, ToMetres(area));
}

template <class Wanted>
std::span<const Physics::Near> Physics::FindNear(const Rect& area, Wanted wanted) const {
  near.clear();
  ForEachNear(area, [&](Collider& collider, std::size_t piece) {
    if (wanted(collider)) near.push_back({&collider, &collider.Pieces()[piece]});
  });
  std::ranges::sort(near, {},
                    [](const Near& each) { return std::pair(each.collider->number, each.piece); });
  return near;
}

}  // namespace engine
