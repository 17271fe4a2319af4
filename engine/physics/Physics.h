#pragma once

#include <algorithm>
#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <span>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/physics/Convex.h"

class b2Contact;
class b2Fixture;

namespace engine {

class Body;
class Collider;
class PhysicsLayers;
class World;

// A contact of two solid colliders, as one of the two sees it.
struct Contact {
  Collider& own;
  Collider& other;
  // Points away from the other collider.
  Vector2 normal;
  // False while a one-way platform lets the other collider through.
  bool enabled = true;
};

// A collider that was hit by RayCast, LineCast or BoxCast.
struct RayHit {
  Collider* collider = nullptr;
  Vector2 point;
  Vector2 normal;      // (0, 0) if the cast begins inside the collider
  float distance = 0;  // 0 if the cast begins inside the collider
};

enum class Triggers { Include, Skip };

// Simulates bodies, contacts and triggers, and finds colliders in an area or along a line. Lengths
// are in world units. A body moves by at most 1,600 units per second.
class Physics : public Tracked {
 public:
  // A mask with the bits of all layers.
  static constexpr std::uint32_t everything = 0xffffffff;
  static constexpr std::uint32_t Mask(int layer) { return std::uint32_t{1} << layer; }

  explicit Physics(World& ownWorld);
  ~Physics();

  // Whether colliders on these two layers collide, or notice each other if one is a trigger. There
  // are 32 layers. At first, colliders of all layers collide.
  bool LayersCollide(int layerA, int layerB) const;
  void SetLayersCollide(int layerA, int layerB, bool meet);
  void SetLayers(const PhysicsLayers& layers);

  // If "ignored" is true, the two colliders pass through each other from now on, even after one was
  // disabled and enabled again. That ends when one of them is destroyed.
  void SetIgnored(const Collider& a, const Collider& b, bool ignored);
  bool IsIgnored(const Collider& a, const Collider& b) const;

  // All colliders that overlap the area, in the order in which they were created.
  std::vector<Collider*> OverlapBox(Vector2 center, Vector2 size, std::uint32_t layers = everything,
                                    Triggers triggers = Triggers::Include) const;
  std::vector<Collider*> OverlapCapsule(Vector2 center, Vector2 size,
                                        std::uint32_t layers = everything,
                                        Triggers triggers = Triggers::Include) const;
  std::vector<Collider*> OverlapCapsule(Vector2 center, Vector2 size, CapsuleDirection direction,
                                        std::uint32_t layers = everything,
                                        Triggers triggers = Triggers::Include) const;
  std::vector<Collider*> OverlapPoint(Vector2 point, std::uint32_t layers = everything,
                                      Triggers triggers = Triggers::Include) const;
  // One hit for each collider, the nearest first.
  std::vector<RayHit> RayCast(Vector2 from, Vector2 direction, float length,
                              std::uint32_t layers = everything,
                              Triggers triggers = Triggers::Include) const;
  std::vector<RayHit> LineCast(Vector2 from, Vector2 to, std::uint32_t layers = everything,
                               Triggers triggers = Triggers::Include) const;
  std::vector<RayHit> BoxCast(Vector2 center, Vector2 size, Vector2 direction, float length,
                              std::uint32_t layers = everything,
                              Triggers triggers = Triggers::Include) const;

 private:
  friend class Body;
  friend class Collider;
  friend class DistanceJoint;
  friend class HingeJoint;
  friend class Joint;
  struct Simulation;

  // Identifies two colliders by one number. PairOf(a, b) and PairOf(b, a) return the same number.
  using Pair = std::uint64_t;
  static Pair PairOf(const Collider& a, const Collider& b);

  // Two solid colliders that touch, or a trigger and a collider inside it.
  struct Touch {
    Collider* first = nullptr;  // the collider that was created first
    Collider* second = nullptr;
    bool solid = true;
    int fixtures = 0;         // solid colliders: how many of their shapes touch
    std::int64_t seenIn = 0;  // triggers: the last step in which the two met
    // For triggers: whether the two overlap at the end of the step "seenIn". False if one has only
    // passed through the other.
    bool overlaps = false;
    float fraction = 0;  // when they met, from 0 to 1 within the step
    Vector2 normal;      // points away from the second collider
    // If one of the two is a one-way platform: those of its shapes that are touched. Each of them
    // is solid or lets the other collider through, independently of the rest.
    struct Board {
      const b2Fixture* shape;
      int contacts;
      bool passes;
    };
    std::vector<Board> boards;
    Board* FindBoard(b2Contact& contact);
    bool Passes() const { return !boards.empty() && std::ranges::all_of(boards, &Board::passes); }
    // Whether components were notified that the touch has begun. Only then are they notified of its
    // end.
    bool notified = false;
    bool secondNotified = true;  // false if only the first object was notified
  };
  struct Notice {
    Pair pair;
    bool begins;
  };

  void Step();
  void Interpolate();
  // Updates the simulation after game code has moved objects.
  void FollowObjects() const;
  void UpdateProxies() const;
  void UpdateProxies(Collider& collider) const;

  // The ground under a walking body; see Walking.cpp.
  struct Foothold {
    float height;  // how much higher the ground is than the body's position
    float slope;   // how much the ground rises with each unit to the right
    const Collider* ground;
  };
  void PrepareWalk(Body& body);
  void FinishWalk(Body& body);
  // Finds the ground on which a walking body would stand if it were moved sideways by "aside".
  // Empty if there is no ground within "reach" above or below the body.
  std::optional<Foothold> FindFoothold(const Body& body, float aside, float reach) const;
  // Moves a body out of the ground when game code has put it there.
  void FreeFromGround(Body& body);

  // Whether two colliders can collide, or a trigger can notice the other.
  bool CanInteract(const Collider& a, const Collider& b) const;
  // Visits all pieces of colliders that may overlap an area, in no particular order.
  template <class Visit>
  void ForEachNear(const Rect& area, Visit visit) const;
  // Returns the pieces of those colliders that may overlap an area and for which "wanted" is true,
  // always in the same order. The result is valid until the next call. It is kept in a member,
  // because each walking body asks several times per step, and allocating memory would take the
  // most time.
  struct Near {
    Collider* collider;
    const Convex* piece;
  };
  template <class Wanted>
  std::span<const Near> FindNear(const Rect& area, Wanted wanted) const;
  std::vector<Collider*> Overlap(const Convex& shape, std::uint32_t layers,
                                 Triggers triggers) const;
  std::vector<RayHit> CastAll(const Convex& shape, Vector2 way, std::uint32_t layers,
                              Triggers triggers) const;

  // Called when a collider is enabled, disabled or destroyed.
  void Add(Collider& collider);
  void Remove(Collider& collider);
  void Forget(const Collider& collider);

  void FindTriggers();
  void QueueNotices();
  void EndTouches(const Collider& collider);
  // Notifies components of everything in the queue. If a callback causes further notifications,
  // they follow after it has returned.
  void Deliver();
  void TellBegin(Touch& touch);
  void TellEnd(const Touch& touch);
  void Tell(const Touch& touch, bool second, bool begins);

  World& world;
  std::unique_ptr<Simulation> simulation;
  // For each layer, a mask of the layers with which it collides.
  std::uint32_t collisionMasks[32];
  std::unordered_set<Pair> ignored;

  std::vector<Body*> bodies;
  std::vector<Collider*> colliders;  // in the order in which they were created
  mutable bool objectsMoved = false;
  mutable std::vector<Near> near;  // the result of FindNear

  std::int64_t steps = 0;
  std::unordered_map<Pair, Touch> touches;
  std::deque<Notice> notices;
  // Touches that ended because a collider was disabled. Deliver notifies these first.
  std::deque<Touch> endedTouches;
  bool delivering = false;
};

}  // namespace engine
