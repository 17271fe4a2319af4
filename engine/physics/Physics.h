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

// A solid contact, as one of the two sides sees it.
struct Contact {
  Collider& own;
  Collider& other;
  // Away from the other.
  Vector2 normal;
  // False when a one-way platform lets the other through.
  bool enabled = true;
};

// What a cast met.
struct RayHit {
  Collider* collider = nullptr;
  Vector2 point;
  Vector2 normal;      // none when the start lies inside
  float distance = 0;  // 0 when the start lies inside
};

enum class Triggers { Include, Skip };

// Bodies, contacts, triggers and questions about what is where. Lengths are world units; a body
// moves at most 1,600 of them a second.
class Physics : public Tracked {
 public:
  // Has the bit of every layer set.
  static constexpr std::uint32_t everything = 0xffffffff;
  static constexpr std::uint32_t Mask(int layer) { return std::uint32_t{1} << layer; }

  explicit Physics(World& ownWorld);
  ~Physics();

  // Which of the 32 layers take notice of each other. All do at first.
  bool LayersCollide(int layerA, int layerB) const;
  void SetLayersCollide(int layerA, int layerB, bool meet);
  void SetLayers(const PhysicsLayers& layers);

  // These two go through each other, also when they are switched off and on again. Ends with
  // either of them.
  void SetIgnored(const Collider& a, const Collider& b, bool ignored);
  bool IsIgnored(const Collider& a, const Collider& b) const;

  // Everything that overlaps, always in the same order.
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

  // The numbers of two colliders, whichever is named first.
  using Pair = std::uint64_t;
  static Pair PairOf(const Collider& a, const Collider& b);

  // Two solid colliders in contact, or a trigger and what is in it.
  struct Touch {
    Collider* first = nullptr;  // the one with the lower number
    Collider* second = nullptr;
    bool solid = true;
    int fixtures = 0;         // solid ones: how many of their shapes touch
    std::int64_t seenIn = 0;  // triggers: the last step that found them together
    bool overlaps = false;    // triggers: then, and not only on the way
    float fraction = 0;       // of the step, until they met
    Vector2 normal;           // away from the second
    // Of a one-way platform: each of its boards lets through or holds by itself.
    struct Board {
      const b2Fixture* shape;
      int contacts;
      bool passes;
    };
    std::vector<Board> boards;
    Board* FindBoard(b2Contact& contact);
    bool Passes() const { return !boards.empty() && std::ranges::all_of(boards, &Board::passes); }
    bool told = false;  // the begin; only who has heard it hears the end
    bool secondTold = true;
  };
  struct Notice {
    Pair pair;
    bool begins;
  };

  void Step();
  void Interpolate();
  // Takes over what game code has moved since the last call.
  void FollowObjects() const;
  void UpdateProxies() const;
  void UpdateProxies(Collider& collider) const;

  // Walking bodies; see Walking.cpp.
  struct Foothold {
    float height;  // above the body's place
    float slope;   // rise to the right, for each unit
    const Collider* ground;
  };
  void PrepareWalk(Body& body);
  void FinishWalk(Body& body);
  // Where the foot would come to stand after a way to the side, if there is ground within reach.
  std::optional<Foothold> FindFoothold(const Body& body, float aside, float reach) const;
  // Takes a body out of the ground that somebody has put it into.
  void FreeFromGround(Body& body);

  // Whether these two have anything to do with each other.
  bool TakeNotice(const Collider& a, const Collider& b) const;
  // Pieces of colliders that may reach into an area, in no particular order.
  template <class Visit>
  void ForEachNear(const Rect& area, Visit visit) const;
  // The same in an order that never changes, of those colliders only that are wanted. Good until
  // the next call: everybody who walks asks several times a step, and the heap would take longest.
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

  // Colliders that come and go.
  void Add(Collider& collider);
  void Remove(Collider& collider);
  void Forget(const Collider& collider);

  void FindTriggers();
  void QueueNotices();
  // All that touches the collider lets go of it.
  void Part(const Collider& collider);
  // One notice at a time: a listener that causes others doesn't hear them inside its own.
  void Deliver();
  void TellBegin(Touch& touch);
  void TellEnd(const Touch& touch);
  void Tell(const Touch& touch, bool second, bool begins);

  World& world;
  std::unique_ptr<Simulation> simulation;
  std::uint32_t meeting[32];
  std::unordered_set<Pair> ignored;

  std::vector<Body*> bodies;
  std::vector<Collider*> colliders;  // in the order of their numbers
  mutable bool objectsMoved = false;
  mutable std::vector<Near> near;  // what FindNear has found

  std::int64_t steps = 0;
  std::unordered_map<Pair, Touch> touches;
  std::deque<Notice> notices;
  std::deque<Touch> parted;  // by switching one off; told before anything else
  bool delivering = false;
};

}  // namespace engine
