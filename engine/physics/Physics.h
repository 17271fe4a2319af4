#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <set>
#include <unordered_map>
#include <vector>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/physics/Convex.h"

namespace engine {

class Body;
class Collider;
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
  bool Meet(int layerA, int layerB) const;
  void SetMeet(int layerA, int layerB, bool meet);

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
  std::vector<Collider*> OverlapCircle(Vector2 center, float radius,
                                       std::uint32_t layers = everything,
                                       Triggers triggers = Triggers::Include) const;
  std::vector<Collider*> OverlapPoint(Vector2 point, std::uint32_t layers = everything,
                                      Triggers triggers = Triggers::Include) const;
  // One hit for each collider, the nearest first.
  std::vector<RayHit> Ray(Vector2 from, Vector2 direction, float length,
                          std::uint32_t layers = everything,
                          Triggers triggers = Triggers::Include) const;
  std::vector<RayHit> Line(Vector2 from, Vector2 to, std::uint32_t layers = everything,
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

  using Pair = std::pair<int, int>;  // numbers of colliders, the lower first
  static Pair PairOf(const Collider& a, const Collider& b);

  struct Notice {
    enum class Kind { ContactBegin, ContactEnd, TriggerBegin, TriggerEnd };
    Kind kind;
    Pair pair;
    Vector2 normal;  // away from the second
    bool enabled = true;
  };
  struct Touching {
    int fixtures = 0;
    Vector2 normal;
    bool passes = false;
  };

  void Step();
  void Interpolate();

  // Walking bodies; see Walking.cpp.
  void PrepareWalk(Body& body);
  void FinishWalk(Body& body);
  struct Foothold {
    float height;  // above the body's place
    float slope;   // rise to the right, for each unit
  };
  // Where the foot would come to stand after a way to the side, if there is ground within reach.
  std::optional<Foothold> FindFoothold(const Body& body, float aside, float reach) const;
  // Takes a body out of the ground that somebody has put it into.
  void FreeFromGround(Body& body);

  void FindTriggers();
  // Whether these two have anything to do with each other.
  bool TakeNotice(const Collider& a, const Collider& b) const;
  // Pieces of colliders whose bounds reach into an area, always in the same order.
  struct Near {
    Collider* collider;
    const Convex* piece;
  };
  std::vector<Near> FindNear(const Rect& area) const;
  std::vector<Collider*> Overlap(const Convex& shape, std::uint32_t layers,
                                 Triggers triggers) const;
  std::vector<RayHit> CastAll(const Convex& shape, Vector2 way, std::uint32_t layers,
                              Triggers triggers) const;

  // Colliders that come and go.
  void Add(Collider& collider);
  void Remove(Collider& collider);
  void UpdateProxies(Collider& collider);
  void EndAllOf(const Collider& collider);
  void Forget(const Collider& collider);

  void Send(Notice notice);
  void Deliver();
  void Tell(const Notice& notice);
  Collider* Find(int number) const;

  World& world;
  std::unique_ptr<Simulation> simulation;
  std::uint32_t meeting[32];
  std::set<Pair> ignored;

  std::vector<Body*> bodies;
  std::map<int, Collider*> colliders;
  int lastNumber = 0;

  std::map<Pair, Touching> contacts;
  std::set<Pair> overlaps;
  std::deque<Notice> notices;
  bool delivering = false;
};

}  // namespace engine
