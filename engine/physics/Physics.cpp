#include "engine/physics/Physics.h"

#include <box2d/b2_joint.h>

#include <algorithm>

#include "engine/object/Scene.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joints.h"
#include "engine/physics/Simulation.h"
#include "engine/time/World.h"

namespace engine {
namespace {

constexpr float gravity = -9.81f;  // units per second, each second, times a body's scale
constexpr int velocityIterations = 8;
constexpr int positionIterations = 3;

b2AABB ToBox(const Rect& rect) { return {{rect.min.x, rect.min.y}, {rect.max.x, rect.max.y}}; }

}  // namespace

Physics::Simulation::Simulation(Physics& owner)
    : physics(owner), world({0, gravity / unitsPerMetre}) {
  world.SetContactFilter(this);
  world.SetContactListener(this);
  world.SetDestructionListener(this);
  b2BodyDef definition;
  still = world.CreateBody(&definition);
}

void Physics::Simulation::SayGoodbye(b2Joint* joint) {
  reinterpret_cast<Joint*>(joint->GetUserData().pointer)->joint = nullptr;
}

bool Physics::Simulation::ShouldCollide(b2Fixture* a, b2Fixture* b) {
  return physics.TakeNotice(ColliderOf(a), ColliderOf(b));
}

void Physics::Simulation::BeginContact(b2Contact* contact) {
  Collider& a = ColliderOf(contact->GetFixtureA());
  Collider& b = ColliderOf(contact->GetFixtureB());
  Touching& touching = physics.contacts[PairOf(a, b)];
  if (++touching.fixtures > 1) return;
  b2WorldManifold manifold;
  contact->GetWorldManifold(&manifold);
  // The library's normal points from A to B; ours away from the second of the pair.
  Vector2 normal{manifold.normal.x, manifold.normal.y};
  bool aIsFirst = a.number < b.number;
  touching.normal = aIsFirst ? -normal : normal;

  if (a.IsOneWay() || b.IsOneWay()) {
    // Decided once for the pair: whoever isn't above, or still rises, goes through.
    constexpr float tolerance = 2;
    const Collider& platform = a.IsOneWay() ? a : b;
    const Collider& guest = a.IsOneWay() ? b : a;
    float rising = guest.Body() ? ToUnits(guest.home->GetLinearVelocity()).y : 0;
    float before = guest.Body() ? guest.Body()->positionBefore.y - guest.Body()->position.y : 0;
    bool above =
        guest.Bounds().min.y + std::max(before, 0.0f) > platform.Bounds().max.y - tolerance;
    touching.passes = !above || (rising > 1 && !(guest.Body() && guest.Body()->onGround));
  }
  physics.notices.push_back(
      {Notice::Kind::ContactBegin, PairOf(a, b), touching.normal, !touching.passes});
}

void Physics::Simulation::EndContact(b2Contact* contact) {
  Pair pair = PairOf(ColliderOf(contact->GetFixtureA()), ColliderOf(contact->GetFixtureB()));
  auto found = physics.contacts.find(pair);
  if (found == physics.contacts.end() || --found->second.fixtures > 0) return;
  physics.notices.push_back(
      {Notice::Kind::ContactEnd, pair, found->second.normal, !found->second.passes});
  physics.contacts.erase(found);
}

void Physics::Simulation::PreSolve(b2Contact* contact, const b2Manifold*) {
  Pair pair = PairOf(ColliderOf(contact->GetFixtureA()), ColliderOf(contact->GetFixtureB()));
  auto found = physics.contacts.find(pair);
  if (found != physics.contacts.end() && found->second.passes) contact->SetEnabled(false);
}

Physics::Physics(World& ownWorld)
    : world(ownWorld), simulation(std::make_unique<Simulation>(*this)) {
  std::ranges::fill(meeting, everything);
  world.Simulate.Add(this, &Physics::Step);
  world.Stepped.Add(this, &Physics::Interpolate);
}

Physics::~Physics() = default;

bool Physics::Meet(int layerA, int layerB) const { return meeting[layerA] & Mask(layerB); }

void Physics::SetMeet(int layerA, int layerB, bool meet) {
  auto set = [meet](std::uint32_t& mask, int layer) {
    mask = meet ? mask | Mask(layer) : mask & ~Mask(layer);
  };
  set(meeting[layerA], layerB);
  set(meeting[layerB], layerA);
}

Physics::Pair Physics::PairOf(const Collider& a, const Collider& b) {
  return std::minmax(a.number, b.number);
}

void Physics::SetIgnored(const Collider& a, const Collider& b, bool ignore) {
  if (ignore) {
    ignored.insert(PairOf(a, b));
  } else {
    ignored.erase(PairOf(a, b));
  }
  for (const Collider* collider : {&a, &b}) {
    for (b2Fixture* fixture : collider->fixtures) fixture->Refilter();
  }
}

bool Physics::IsIgnored(const Collider& a, const Collider& b) const {
  return ignored.contains(PairOf(a, b));
}

bool Physics::TakeNotice(const Collider& a, const Collider& b) const {
  if (a.home == b.home || !Meet(a.Object().Layer(), b.Object().Layer())) return false;
  return ignored.empty() || !IsIgnored(a, b);
}

void Physics::Add(Collider& collider) {
  if (collider.number == 0) collider.number = ++lastNumber;
  colliders[collider.number] = &collider;
  collider.hasLastPosition = false;
  UpdateProxies(collider);
}

void Physics::Remove(Collider& collider) {
  EndAllOf(collider);
  for (int proxy : collider.proxies) simulation->tree.DestroyProxy(proxy);
  collider.proxies.clear();
  colliders.erase(collider.number);
}

void Physics::Forget(const Collider& collider) {
  std::erase_if(ignored, [number = collider.number](const Pair& pair) {
    return pair.first == number || pair.second == number;
  });
}

void Physics::UpdateProxies(Collider& collider) {
  auto pieces = collider.Pieces();
  auto& tree = simulation->tree;
  while (collider.proxies.size() > pieces.size()) {
    tree.DestroyProxy(collider.proxies.back());
    collider.proxies.pop_back();
  }
  // Fast ones are found where they were a step ago as well.
  Vector2 way =
      collider.hasLastPosition ? collider.Object().Position() - collider.lastPosition : Vector2{};
  for (std::size_t i = 0; i < pieces.size(); ++i) {
    Rect bounds = pieces[i].Bounds();
    b2AABB box = ToBox(bounds.Including(Rect{bounds.min - way, bounds.max - way}));
    if (i < collider.proxies.size()) {
      tree.MoveProxy(collider.proxies[i], box, {0, 0});
      continue;
    }
    int proxy = tree.CreateProxy(box, nullptr);
    auto at = static_cast<std::size_t>(proxy);
    if (simulation->owners.size() <= at) simulation->owners.resize(at + 1);
    simulation->owners[at] = {&collider, i};
    collider.proxies.push_back(proxy);
  }
  collider.proxiesVersion = collider.Object().PlacementVersion();
}

// Everything that touches it hears the end now, while it is still whole.
void Physics::EndAllOf(const Collider& collider) {
  auto concerns = [&collider](const Pair& pair) {
    return pair.first == collider.number || pair.second == collider.number;
  };
  // What hasn't been told to begin doesn't end either.
  auto isTold = [this](const Pair& pair, Notice::Kind begin) {
    return std::ranges::none_of(
        notices, [&](const Notice& notice) { return notice.kind == begin && notice.pair == pair; });
  };
  std::vector<Notice> ends;
  for (const Pair& pair : overlaps) {
    if (concerns(pair) && isTold(pair, Notice::Kind::TriggerBegin)) {
      ends.push_back({Notice::Kind::TriggerEnd, pair, {}});
    }
  }
  for (const auto& [pair, touching] : contacts) {
    if (concerns(pair) && isTold(pair, Notice::Kind::ContactBegin)) {
      ends.push_back({Notice::Kind::ContactEnd, pair, touching.normal, !touching.passes});
    }
  }
  std::erase_if(overlaps, concerns);
  std::erase_if(contacts, [&concerns](const auto& each) { return concerns(each.first); });
  std::erase_if(notices, [&concerns](const Notice& notice) { return concerns(notice.pair); });
  for (const Notice& end : ends) Tell(end);
}

Collider* Physics::Find(int number) const {
  auto found = colliders.find(number);
  return found == colliders.end() ? nullptr : found->second;
}

void Physics::Send(Notice notice) {
  notices.push_back(notice);
  Deliver();
}

// One at a time: a listener that causes further notices doesn't hear them inside its own.
void Physics::Deliver() {
  if (delivering) return;
  delivering = true;
  while (!notices.empty()) {
    Notice notice = notices.front();
    notices.pop_front();
    Tell(notice);
  }
  delivering = false;
}

void Physics::Tell(const Notice& notice) {
  for (bool second : {false, true}) {
    // The first listener may have switched one of them off.
    Collider* own = Find(second ? notice.pair.second : notice.pair.first);
    Collider* other = Find(second ? notice.pair.first : notice.pair.second);
    if (!own || !other) return;
    Scene& scene = own->Object().Scene();
    switch (notice.kind) {
      case Notice::Kind::TriggerBegin:
        scene.TellTrigger(own->Object(), *other, true);
        break;
      case Notice::Kind::TriggerEnd:
        scene.TellTrigger(own->Object(), *other, false);
        break;
      default:
        scene.TellContact(own->Object(),
                          {*own, *other, second ? -notice.normal : notice.normal, notice.enabled},
                          notice.kind == Notice::Kind::ContactBegin);
    }
  }
}

void Physics::Step() {
  float step = Clock::StepDelta();
  for (Body* body : bodies) {
    body->ReadPlace();
    if (body->hasTarget) {
      body->ownVelocity = ToUnits(body->simulated->GetLinearVelocity());
      body->simulated->SetLinearVelocity(ToMetres((body->target - body->position) / step));
    }
    if (body->hasTargetRotation) {
      body->ownAngularVelocity = body->simulated->GetAngularVelocity();
      body->simulated->SetAngularVelocity((body->targetRotation - body->rotation) *
                                          degreesToRadians / step);
    }
  }
  for (const auto& [number, collider] : colliders) {
    if (collider->proxiesVersion != collider->Object().PlacementVersion())
      collider->UpdateFixtures();
  }
  for (Body* body : bodies) {
    if (std::exchange(body->placed, false) && body->kind == BodyKind::Dynamic)
      FreeFromGround(*body);
    if (body->walks) PrepareWalk(*body);
  }
  simulation->world.Step(step, velocityIterations, positionIterations);
  for (Body* body : bodies) {
    if (std::exchange(body->hasTarget, false)) {
      body->simulated->SetLinearVelocity(ToMetres(body->ownVelocity));
    }
    if (std::exchange(body->hasTargetRotation, false)) {
      body->simulated->SetAngularVelocity(body->ownAngularVelocity);
    }
    body->WritePlace();
    if (body->walks) FinishWalk(*body);
  }
  for (const auto& [number, collider] : colliders) {
    if (collider->proxiesVersion != collider->Object().PlacementVersion()) UpdateProxies(*collider);
  }
  FindTriggers();
  Deliver();
}

void Physics::Interpolate() {
  float share = world.clock.BetweenSteps();
  for (Body* body : bodies) {
    // Drawn between the last two steps, which is up to one step behind.
    body->Object().SetDrawShift((body->positionBefore - body->position) * (1 - share));
  }
}

void Physics::FindTriggers() {
  struct Found {
    float share;
    Pair pair;
    bool operator<(const Found& other) const {
      return share != other.share ? share < other.share : pair < other.pair;
    }
  };
  std::set<Pair> now;
  std::vector<Found> begun;
  auto wayOf = [](const Collider& collider) {
    return collider.hasLastPosition ? collider.Object().Position() - collider.lastPosition
                                    : Vector2{};
  };
  for (const auto& [number, collider] : colliders) {
    if (!collider->trigger) continue;
    Vector2 way = wayOf(*collider);
    for (const Convex& piece : collider->Pieces()) {
      Rect bounds = piece.Bounds();
      for (const auto& [other, otherPiece] :
           FindNear(bounds.Including(Rect{bounds.min - way, bounds.max - way}))) {
        if (!TakeNotice(*collider, *other)) continue;
        Pair pair = PairOf(*collider, *other);
        bool overlapping = Distance(piece, *otherPiece) == 0;
        if (overlaps.contains(pair)) {
          if (overlapping) now.insert(pair);
          continue;
        }
        // What was only passed through on the way counts too.
        Vector2 relative = way - wayOf(*other);
        if (!overlapping && relative == Vector2{}) continue;
        auto hit = Cast(piece.Moved(-relative), relative, *otherPiece);
        if (!hit && !overlapping) continue;
        begun.push_back({hit ? hit->share : 1, pair});
      }
    }
  }
  // Several pieces may have met: the first counts.
  std::sort(begun.begin(), begun.end());
  std::erase_if(begun, [&now](const Found& each) { return !now.insert(each.pair).second; });
  std::vector<Pair> ended;
  std::ranges::set_difference(overlaps, now, std::back_inserter(ended));
  overlaps = std::move(now);
  for (const Pair& pair : ended) notices.push_back({Notice::Kind::TriggerEnd, pair, {}});
  for (const Found& each : begun) notices.push_back({Notice::Kind::TriggerBegin, each.pair, {}});
  for (const auto& [number, collider] : colliders) {
    collider->lastPosition = collider->Object().Position();
    collider->hasLastPosition = true;
  }
}

}  // namespace engine
