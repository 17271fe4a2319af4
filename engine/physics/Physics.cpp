#include "engine/physics/Physics.h"

#include <box2d/b2_joint.h>

#include <algorithm>

#include "engine/object/Scene.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joints.h"
#include "engine/physics/PhysicsLayers.h"
#include "engine/physics/Simulation.h"
#include "engine/time/World.h"

namespace engine {
namespace {

constexpr int velocityIterations = 8;
constexpr int positionIterations = 3;

}  // namespace

Physics::Simulation::Simulation(Physics& owner)
    : physics(owner), world({0, gravity / unitsPerMetre}) {
  world.SetContactFilter(this);
  world.SetContactListener(this);
  world.SetDestructionListener(this);
  b2BodyDef definition;
  staticBody = world.CreateBody(&definition);
}

void Physics::Simulation::SayGoodbye(b2Joint* joint) {
  reinterpret_cast<Joint*>(joint->GetUserData().pointer)->joint = nullptr;
}

bool Physics::Simulation::ShouldCollide(b2Fixture* a, b2Fixture* b) {
  return physics.CanInteract(ColliderOf(a), ColliderOf(b));
}

void Physics::Simulation::BeginContact(b2Contact* contact) {
  Collider& a = ColliderOf(contact->GetFixtureA());
  Collider& b = ColliderOf(contact->GetFixtureB());
  auto [entry, isNew] = physics.touches.try_emplace(PairOf(a, b));
  Touch& touch = entry->second;
  ++touch.fixtures;
  if (a.oneWay || b.oneWay) {
    if (Touch::Board* board = touch.FindBoard(*contact)) {
      ++board->contacts;
    } else {
      b2Fixture* shape = a.oneWay ? contact->GetFixtureA() : contact->GetFixtureB();
      touch.boards.push_back({shape, 1, LetsThrough(*shape, a.oneWay ? b : a)});
    }
  }
  if (!isNew) return;
  bool aIsFirst = a.number < b.number;
  touch.first = aIsFirst ? &a : &b;
  touch.second = aIsFirst ? &b : &a;
  b2WorldManifold manifold;
  contact->GetWorldManifold(&manifold);
  // The library's normal points from A to B. Ours points away from the second collider.
  Vector2 normal{manifold.normal.x, manifold.normal.y};
  touch.normal = aIsFirst ? -normal : normal;
}

Physics::Touch::Board* Physics::Touch::FindBoard(b2Contact& contact) {
  auto found = std::ranges::find_if(boards, [&contact](const Board& board) {
    return board.shape == contact.GetFixtureA() || board.shape == contact.GetFixtureB();
  });
  return found == boards.end() ? nullptr : &*found;
}

Rect Physics::Simulation::AreaOf(const b2Fixture& shape) {
  b2AABB area = shape.GetAABB(0);
  for (int i = 1; i < shape.GetShape()->GetChildCount(); ++i) area.Combine(shape.GetAABB(i));
  return {ToUnits(area.lowerBound), ToUnits(area.upperBound)};
}

// Whether a one-way platform lets a body through. It does if the body flies, isn't above the
// platform, or still rises. This is decided when the two meet, and holds until they part.
bool Physics::Simulation::LetsThrough(const b2Fixture& board, const Collider& guest) {
  constexpr float tolerance = 2;
  if (!guest.body) return false;
  const bool flies = !guest.body->walks && guest.body->GravityScale() == 0;
  if (flies) return true;
  float fallen = std::max(-guest.body->Way().y, 0.0f);
  if (guest.Bounds().min.y + fallen <= AreaOf(board).max.y - tolerance) return true;
  b2Vec2 rising = guest.simulatedBody->GetLinearVelocity() - board.GetBody()->GetLinearVelocity();
  return ToUnits(rising).y > 1 && !guest.body->onGround;
}

void Physics::Simulation::EndContact(b2Contact* contact) {
  Pair pair = PairOf(ColliderOf(contact->GetFixtureA()), ColliderOf(contact->GetFixtureB()));
  auto found = physics.touches.find(pair);
  if (found == physics.touches.end()) return;
  Touch& touch = found->second;
  --touch.fixtures;
  if (Touch::Board* board = touch.FindBoard(*contact)) --board->contacts;
  std::erase_if(touch.boards, [](const Touch::Board& board) { return board.contacts == 0; });
}

void Physics::Simulation::PreSolve(b2Contact* contact, const b2Manifold*) {
  const Collider& a = ColliderOf(contact->GetFixtureA());
  const Collider& b = ColliderOf(contact->GetFixtureB());
  if (!a.oneWay && !b.oneWay) return;
  auto found = physics.touches.find(PairOf(a, b));
  if (found == physics.touches.end()) return;
  Touch::Board* board = found->second.FindBoard(*contact);
  if (!board) return;
  const Collider& guest = a.oneWay ? b : a;
  // A lift may come down through a body that stands below it. Once the lift is at the body's feet,
  // it becomes solid, so that it carries the body up again.
  if (board->passes && guest.body && guest.body->onGround) {
    board->passes = LetsThrough(*board->shape, guest);
  }
  // A body that touches the platform's end at a steep angle can't stand there, so ignore this
  // contact. If the body moves towards the platform, as in a jump, it may still land there later.
  // If not, it is falling past the end: let it through until the two no longer touch. Otherwise
  // another part of its shape would touch the platform from above a moment later, and the body
  // would get caught.
  b2WorldManifold manifold;
  contact->GetWorldManifold(&manifold);
  const b2Vec2 push = a.oneWay ? manifold.normal : -manifold.normal;
  const bool isSteep = push.y < steepest;
  if (isSteep && push.x * guest.simulatedBody->GetLinearVelocity().x >= 0) board->passes = true;
  if (board->passes || isSteep) contact->SetEnabled(false);
}

Physics::Physics(World& ownWorld)
    : world(ownWorld), simulation(std::make_unique<Simulation>(*this)) {
  std::ranges::fill(collisionMasks, everything);
  world.Simulate.Add(this, &Physics::Step);
  world.Stepped.Add(this, &Physics::Interpolate);
}

Physics::~Physics() = default;

bool Physics::LayersCollide(int layerA, int layerB) const {
  return collisionMasks[layerA] & Mask(layerB);
}

void Physics::SetLayersCollide(int layerA, int layerB, bool meet) {
  auto set = [meet](std::uint32_t& mask, int layer) {
    mask = meet ? mask | Mask(layer) : mask & ~Mask(layer);
  };
  set(collisionMasks[layerA], layerB);
  set(collisionMasks[layerB], layerA);
  for (Collider* collider : colliders) collider->Refilter();
}

void Physics::SetLayers(const PhysicsLayers& layers) {
  for (int a = 0; a < 32; ++a) {
    for (int b = a; b < 32; ++b) SetLayersCollide(a, b, layers.LayersCollide(a, b));
  }
}

Physics::Pair Physics::PairOf(const Collider& a, const Collider& b) {
  auto [first, second] = std::minmax(a.number, b.number);
  return std::uint64_t{first} << 32 | second;
}

void Physics::SetIgnored(const Collider& a, const Collider& b, bool ignore) {
  if (ignore) {
    ignored.insert(PairOf(a, b));
  } else {
    ignored.erase(PairOf(a, b));
  }
  for (std::uint32_t number : {a.number, b.number}) {
    auto collider = std::ranges::lower_bound(colliders, number, {}, &Collider::number);
    if (collider != colliders.end() && (*collider)->number == number) (*collider)->Refilter();
  }
}

bool Physics::IsIgnored(const Collider& a, const Collider& b) const {
  return ignored.contains(PairOf(a, b));
}

bool Physics::CanInteract(const Collider& a, const Collider& b) const {
  if (a.simulatedBody == b.simulatedBody || &a.Object() == &b.Object()) return false;
  if (!LayersCollide(a.Object().Layer(), b.Object().Layer())) return false;
  return ignored.empty() || !IsIgnored(a, b);
}

void Physics::Add(Collider& collider) {
  auto place = std::ranges::lower_bound(colliders, collider.number, {}, &Collider::number);
  colliders.insert(place, &collider);
  UpdateProxies(collider);
}

void Physics::Remove(Collider& collider) {
  std::erase(colliders, &collider);
  for (int proxy : collider.proxies) simulation->tree.DestroyProxy(proxy);
  collider.proxies.clear();
  EndTouches(collider);
}

void Physics::Forget(const Collider& collider) {
  std::erase_if(ignored, [number = collider.number](Pair pair) {
    return pair >> 32 == number || static_cast<std::uint32_t>(pair) == number;
  });
}

void Physics::FollowObjects() const {
  if (!std::exchange(objectsMoved, false)) return;
  for (Body* body : bodies) body->ReadPlace();
  for (Collider* collider : colliders) {
    if (collider->proxiesVersion == collider->Object().TransformVersion()) continue;
    collider->UpdateFixtures();
    UpdateProxies(*collider);
  }
}

void Physics::UpdateProxies() const {
  for (Collider* collider : colliders) {
    if (collider->proxiesVersion != collider->Object().TransformVersion()) UpdateProxies(*collider);
  }
}

void Physics::UpdateProxies(Collider& collider) const {
  auto pieces = collider.Pieces();
  auto& tree = simulation->tree;
  while (collider.proxies.size() > pieces.size()) {
    tree.DestroyProxy(collider.proxies.back());
    collider.proxies.pop_back();
  }
  // Include the area where the collider was one step ago, to find triggers through which a fast
  // body has passed.
  Vector2 way = collider.body ? collider.body->Way() : Vector2{};
  for (std::size_t i = 0; i < pieces.size(); ++i) {
    Rect bounds = pieces[i].Bounds();
    b2AABB box = ToMetres(bounds.Including(Rect{bounds.min - way, bounds.max - way}));
    if (i < collider.proxies.size()) {
      tree.MoveProxy(collider.proxies[i], box, ToMetres(way));
      continue;
    }
    int proxy = tree.CreateProxy(box, nullptr);
    auto at = static_cast<std::size_t>(proxy);
    if (simulation->owners.size() <= at) simulation->owners.resize(at + 1);
    simulation->owners[at] = {&collider, i};
    collider.proxies.push_back(proxy);
  }
  collider.proxiesVersion = collider.Object().TransformVersion();
  collider.moved = true;
}

void Physics::Step() {
  ++steps;
  FollowObjects();
  for (Body* body : bodies) body->BeginStep();
  for (Body* body : bodies) {
    if (std::exchange(body->teleported, false) && body->kind == BodyKind::Dynamic) {
      FreeFromGround(*body);
    }
    if (body->walks) PrepareWalk(*body);
  }
  simulation->world.Step(Clock::StepDelta(), velocityIterations, positionIterations);
  for (Body* body : bodies) body->EndStep();
  UpdateProxies();
  for (Body* body : bodies) {
    if (body->walks) FinishWalk(*body);
  }
  UpdateProxies();
  FindTriggers();
  QueueNotices();
  Deliver();
}

void Physics::Interpolate() {
  float fraction = world.clock.InterpolationAlpha();
  for (Body* body : bodies) {
    // Draw the body between its positions of the last two physics steps. So it is shown up to one
    // step late.
    body->Object().SetDrawShift(body->Way() * (fraction - 1));
  }
}

void Physics::FindTriggers() {
  // Within one step, two colliders can pass through each other only if they move farther than this
  // relative to each other (in units). Only then does FindTriggers look for such pairs.
  constexpr float shortWay = 4;
  struct Found {
    Pair pair;
    Touch touch;
  };
  std::vector<Found> found;
  auto wayOf = [](const Collider& each) { return each.body ? each.body->Way() : Vector2{}; };
  auto meet = [&](Collider& trigger, const Convex& piece, Collider& other,
                  const Convex& otherPiece) {
    if (!CanInteract(trigger, other)) return;
    Vector2 relative = wayOf(trigger) - wayOf(other);
    bool isFast = relative.LengthSquared() > shortWay * shortWay;
    bool overlaps = Distance(piece, otherPiece) == 0;
    if (!overlaps && !isFast) return;

    Pair pair = PairOf(trigger, other);
    auto known = touches.find(pair);
    if (known != touches.end()) {
      if (!overlaps) return;
      known->second.seenIn = steps;
      known->second.overlaps = true;
      return;
    }
    // A collider that was only passed through during the step counts, too.
    auto hit = Cast(piece.Moved(-relative), relative, otherPiece);
    if (!hit && !overlaps) return;
    bool isFirst = trigger.number < other.number;
    found.push_back({pair,
                     {.first = isFirst ? &trigger : &other,
                      .second = isFirst ? &other : &trigger,
                      .solid = false,
                      .seenIn = steps,
                      .overlaps = overlaps,
                      .fraction = hit ? hit->fraction : 1}});
  };
  // Colliders that haven't moved still overlap. Don't test them again: a location has hundreds of
  // them.
  for (auto& [pair, touch] : touches) {
    if (touch.overlaps && !touch.first->moved && !touch.second->moved) touch.seenIn = steps;
  }
  for (Collider* mover : colliders) {
    if (!mover->moved) continue;
    Vector2 way = wayOf(*mover);
    for (const Convex& piece : mover->Pieces()) {
      Rect bounds = piece.Bounds();
      Rect area = bounds.Including(Rect{bounds.min - way, bounds.max - way});
      ForEachNear(area, [&](Collider& other, std::size_t index) {
        if (!mover->trigger && !other.trigger) return;
        // If both are triggers, only the one that was created first (it has the lower number) tests
        // the other. So they aren't tested twice.
        const bool looks = mover->trigger && (!other.trigger || mover->number < other.number);
        if (other.moved && !looks) return;
        const Convex& otherPiece = other.Pieces()[index];
        looks ? meet(*mover, piece, other, otherPiece) : meet(other, otherPiece, *mover, piece);
      });
    }
  }
  // Several pieces of two colliders may have met. The earliest time counts.
  for (const Found& each : found) {
    Touch& touch = touches.try_emplace(each.pair, each.touch).first->second;
    touch.fraction = std::min(touch.fraction, each.touch.fraction);
    touch.overlaps |= each.touch.overlaps;
  }
  for (Collider* collider : colliders) collider->moved = false;
}

// Queues a notification for each pair of colliders that has begun or ceased to touch in this step.
// The ends come first, then the begins in the order in which they happened.
void Physics::QueueNotices() {
  struct Begin {
    float fraction;
    Pair pair;
    auto operator<=>(const Begin&) const = default;
  };
  std::vector<Begin> begins;
  std::vector<Pair> ends;
  std::vector<Pair> brief;  // began and ended within the step
  for (const auto& [pair, touch] : touches) {
    bool together = touch.solid ? touch.fixtures > 0 : touch.seenIn == steps;
    if (!touch.notified && (together || touch.solid)) begins.push_back({touch.fraction, pair});
    if (!together) (touch.notified ? ends : brief).push_back(pair);
  }
  std::ranges::sort(ends);
  std::ranges::sort(begins);
  std::ranges::sort(brief);
  for (Pair pair : ends) notices.push_back({pair, false});
  for (const Begin& begin : begins) notices.push_back({begin.pair, true});
  for (Pair pair : brief) notices.push_back({pair, false});
}

void Physics::EndTouches(const Collider& collider) {
  std::vector<std::pair<Pair, Touch>> ended;
  std::erase_if(touches, [&](const auto& each) {
    const Touch& touch = each.second;
    if (touch.first != &collider && touch.second != &collider) return false;
    if (touch.notified) ended.push_back(each);
    return true;
  });
  std::ranges::sort(ended, {}, &std::pair<Pair, Touch>::first);
  for (const auto& [pair, touch] : ended) endedTouches.push_back(touch);
}

void Physics::Deliver() {
  if (delivering) return;
  delivering = true;
  while (!endedTouches.empty() || !notices.empty()) {
    if (!endedTouches.empty()) {
      Touch touch = endedTouches.front();
      endedTouches.pop_front();
      TellEnd(touch);
      continue;
    }
    Notice notice = notices.front();
    notices.pop_front();
    auto found = touches.find(notice.pair);
    if (found == touches.end()) continue;  // one of the two was disabled meanwhile
    if (notice.begins) {
      TellBegin(found->second);
    } else {
      Touch touch = found->second;
      touches.erase(found);
      TellEnd(touch);
    }
  }
  delivering = false;
}

void Physics::TellBegin(Touch& touch) {
  // A callback that ran before this one may have moved one of the two colliders to another layer.
  if (!CanInteract(*touch.first, *touch.second)) return;
  touch.notified = true;
  const Touch now = touch;  // a copy, because the callbacks may end the touch
  Tell(now, false, true);
  if (now.second->present) return Tell(now, true, true);
  // A callback of the first object has disabled the second collider. So the second object is
  // notified neither of the begin nor of the end.
  for (Touch& each : endedTouches) {
    if (each.first == now.first && each.second == now.second) each.secondNotified = false;
  }
}

void Physics::TellEnd(const Touch& touch) {
  if (!touch.notified) return;
  Tell(touch, false, false);
  if (touch.secondNotified) Tell(touch, true, false);
}

void Physics::Tell(const Touch& touch, bool second, bool begins) {
  Collider& own = second ? *touch.second : *touch.first;
  Collider& other = second ? *touch.first : *touch.second;
  Scene& scene = own.Object().Scene();
  if (!touch.solid) return scene.TellTrigger(own.Object(), other, begins);
  Vector2 normal = second ? -touch.normal : touch.normal;
  scene.TellContact(own.Object(), {own, other, normal, !touch.Passes()}, begins);
}

}  // namespace engine
