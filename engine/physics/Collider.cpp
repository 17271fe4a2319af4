#include "engine/physics/Collider.h"

#include <box2d/b2_chain_shape.h>
#include <box2d/b2_circle_shape.h>
#include <box2d/b2_polygon_shape.h>

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Simulation.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(BoxCollider);
ENGINE_CLASS(CircleCollider);
ENGINE_CLASS(CapsuleCollider);
ENGINE_CLASS(PolygonCollider);
ENGINE_CLASS(PhysicsMaterial);

namespace {

// A shape of the object, placed somewhere. Circles stay round: they take the larger scale.
Convex Place(const Convex& shape, const Placement& place) {
  Convex placed = shape;
  for (int i = 0; i < shape.count; ++i) {
    auto at = static_cast<std::size_t>(i);
    placed.corners[at] = place.Point(shape.corners[at]);
  }
  placed.radius = shape.radius * std::max(place.x.Length(), place.y.Length());
  // Mirrored corners run the other way round.
  if (Cross(place.x, place.y) < 0) {
    std::reverse(placed.corners.begin(), placed.corners.begin() + placed.count);
  }
  return placed;
}

bool Alike(const Placement& a, const Placement& b) {
  constexpr float tolerance = 1e-3f;
  auto near = [](Vector2 p, Vector2 q) { return (p - q).LengthSquared() < tolerance * tolerance; };
  return near(a.x, b.x) && near(a.y, b.y) && near(a.origin, b.origin);
}

// The body's shapes for one piece, in metres around the body.
void SetPolygon(b2PolygonShape& polygon, const Convex& piece) {
  b2Vec2 corners[Convex::most];
  for (int i = 0; i < piece.count; ++i)
    corners[i] = ToMetres(piece.corners[static_cast<std::size_t>(i)]);
  polygon.Set(corners, piece.count);
}

// A capsule is its two ends and what lies between them.
Convex Middle(const Convex& capsule) {
  Vector2 along = (capsule.corners[1] - capsule.corners[0]).Normalized();
  Vector2 aside = Vector2{along.y, -along.x} * capsule.radius;
  Convex box;
  box.corners = {capsule.corners[0] + aside, capsule.corners[1] + aside, capsule.corners[1] - aside,
                 capsule.corners[0] - aside};
  box.count = 4;
  return box;
}

bool HasArea(const Convex& piece) {
  float area = 0;
  for (int i = 1; i + 1 < piece.count; ++i) {
    auto at = static_cast<std::size_t>(i);
    area += Cross(piece.corners[at] - piece.corners[0], piece.corners[at + 1] - piece.corners[0]);
  }
  return area > 0.05f;
}

}  // namespace

void PhysicsMaterial::Describe(Description<PhysicsMaterial>& description) {
  description.Field("friction", &PhysicsMaterial::friction)
      .Field("bounce", &PhysicsMaterial::bounce);
}

void Collider::Describe(Description<Collider>& description) {
  description.Property("trigger", &Collider::IsTrigger, &Collider::SetTrigger)
      .Field("oneWay", &Collider::oneWay)
      .Field("material", &Collider::material);
}

Collider::~Collider() = default;

void Collider::OnEnable() {
  World().Get<Physics>().Add(*this);
  Attach();
}

void Collider::OnDisable() {
  World().Get<Physics>().Remove(*this);
  Detach();
}

void Collider::OnDestroy() { World().Get<Physics>().Forget(*this); }

void Collider::OnParentChanged() {
  if (!home) return;
  Detach();
  Attach();
}

void Collider::OnLayerChanged() {
  if (!home) return;
  auto& physics = World().Get<Physics>();
  std::vector<Physics::Pair> parted;
  auto apart = [&](const Physics::Pair& pair) {
    if (pair.first != number && pair.second != number) return false;
    Collider* other = physics.Find(pair.first == number ? pair.second : pair.first);
    return other && !physics.Meet(Object().Layer(), other->Object().Layer());
  };
  for (const auto& pair : physics.overlaps) {
    if (apart(pair)) parted.push_back(pair);
  }
  for (const auto& pair : parted) {
    physics.overlaps.erase(pair);
    physics.Send({Physics::Notice::Kind::TriggerEnd, pair, {}});
  }
  for (b2Fixture* fixture : fixtures) fixture->Refilter();
}

void Collider::SetTrigger(bool on) {
  if (trigger == on) return;
  trigger = on;
  if (!home) return;
  World().Get<Physics>().EndAllOf(*this);
  MakeFixtures();
}

void Collider::SetMaterial(Ref<PhysicsMaterial> newMaterial) {
  material = newMaterial;
  if (!home) return;
  Ref<PhysicsMaterial> used = material || !body ? material : body->Material();
  static const PhysicsMaterial ordinary;
  const PhysicsMaterial& surface = used ? *used : ordinary;
  for (b2Fixture* fixture : fixtures) {
    fixture->SetFriction(surface.friction);
    fixture->SetRestitution(surface.bounce);
  }
  // What touches already keeps the old values until it is told.
  for (b2ContactEdge* edge = home->GetContactList(); edge; edge = edge->next) {
    edge->contact->ResetFriction();
    edge->contact->ResetRestitution();
  }
}

void Collider::Attach() {
  auto& physics = World().Get<Physics>();
  engine::Body* above = Object().GetInParents<engine::Body>();
  body = above && above->simulated ? above : nullptr;
  if (body) {
    home = body->simulated;
  } else {
    b2BodyDef definition;
    home = physics.simulation->world.CreateBody(&definition);
  }
  MakeFixtures();
}

void Collider::Detach() {
  if (!home) return;
  auto& physics = World().Get<Physics>();
  for (b2Fixture* fixture : fixtures) home->DestroyFixture(fixture);
  fixtures.clear();
  if (!body) physics.simulation->world.DestroyBody(home);
  home = nullptr;
  body = nullptr;
}

void Collider::MakeFixtures() {
  for (b2Fixture* fixture : fixtures) home->DestroyFixture(fixture);
  fixtures.clear();
  Placement bodyPlace =
      Placement::From(ToUnits(home->GetPosition()), home->GetAngle() / degreesToRadians, {1, 1});
  const Placement& own = Object().WorldPlacement();
  inBody = {bodyPlace.ToLocal(own.x + bodyPlace.origin),
            bodyPlace.ToLocal(own.y + bodyPlace.origin), bodyPlace.ToLocal(own.origin)};
  if (trigger) return;

  b2FixtureDef definition;
  definition.density = 1;
  definition.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
  auto add = [&](const b2Shape& shape) {
    definition.shape = &shape;
    fixtures.push_back(home->CreateFixture(&definition));
  };
  auto outlines = Outlines();
  for (const auto& outline : outlines) {
    std::vector<b2Vec2> corners;
    for (Vector2 corner : outline) corners.push_back(ToMetres(inBody.Point(corner)));
    if (Cross(inBody.x, inBody.y) < 0) std::ranges::reverse(corners);
    b2ChainShape chain;
    chain.CreateLoop(corners.data(), static_cast<int>(corners.size()));
    add(chain);
  }
  if (outlines.empty()) {
    for (const Convex& shape : Shape()) {
      Convex piece = Place(shape, inBody);
      for (int i = 0; piece.radius > 0 && i < piece.count; ++i) {
        b2CircleShape circle;
        circle.m_p = ToMetres(piece.corners[static_cast<std::size_t>(i)]);
        circle.m_radius = piece.radius / unitsPerMetre;
        add(circle);
      }
      if (piece.radius > 0 && piece.count == 2) piece = Middle(piece);
      if (piece.count < 3 || !HasArea(piece)) continue;
      b2PolygonShape polygon;
      SetPolygon(polygon, piece);
      add(polygon);
    }
  }
  SetMaterial(material);
}

// The object moved in its body, or was mirrored. Shapes of the same make are changed in place,
// which keeps their contacts.
void Collider::UpdateFixtures() {
  Placement bodyPlace =
      Placement::From(ToUnits(home->GetPosition()), home->GetAngle() / degreesToRadians, {1, 1});
  const Placement& own = Object().WorldPlacement();
  Placement now{bodyPlace.ToLocal(own.x + bodyPlace.origin),
                bodyPlace.ToLocal(own.y + bodyPlace.origin), bodyPlace.ToLocal(own.origin)};
  if (Alike(now, inBody)) return;
  if (fixtures.empty()) {
    inBody = now;
    return;
  }
  std::vector<Convex> shapes = Shape();
  bool simple = Outlines().empty() && shapes.size() == 1;
  Convex piece = simple ? Place(shapes[0], now) : Convex{};
  std::size_t next = 0;
  if (simple) {
    for (int i = 0; piece.radius > 0 && i < piece.count && next < fixtures.size(); ++i) {
      auto* circle = static_cast<b2CircleShape*>(fixtures[next++]->GetShape());
      circle->m_p = ToMetres(piece.corners[static_cast<std::size_t>(i)]);
      circle->m_radius = piece.radius / unitsPerMetre;
    }
    if (piece.radius > 0 && piece.count == 2) piece = Middle(piece);
    simple = (piece.count < 3 || !HasArea(piece)) ? next == fixtures.size()
                                                  : next + 1 == fixtures.size();
  }
  if (!simple) return MakeFixtures();
  if (next < fixtures.size()) {
    SetPolygon(*static_cast<b2PolygonShape*>(fixtures[next]->GetShape()), piece);
  }
  inBody = now;
  home->SetTransform(home->GetPosition(), home->GetAngle());
  home->ResetMassData();
}

void Collider::ShapeChanged() {
  piecesVersion = 0;
  if (!home) return;
  MakeFixtures();
  World().Get<Physics>().UpdateProxies(*this);
}

std::span<const Convex> Collider::Pieces() const {
  const Placement& place = Object().WorldPlacement();
  if (piecesVersion != Object().PlacementVersion()) {
    pieces.clear();
    for (const Convex& shape : Shape()) pieces.push_back(Place(shape, place));
    piecesVersion = Object().PlacementVersion();
  }
  return pieces;
}

Rect Collider::Bounds() const {
  auto all = Pieces();
  if (all.empty()) return {Object().Position(), Object().Position()};
  Rect bounds = all[0].Bounds();
  for (const Convex& piece : all) bounds = bounds.Including(piece.Bounds());
  return bounds;
}

Vector2 Collider::ClosestPoint(Vector2 point) const {
  Vector2 closest = point;
  float nearest = std::numeric_limits<float>::max();
  for (const Convex& piece : Pieces()) {
    Vector2 on = Nearest(piece, point);
    float distance = (on - point).LengthSquared();
    if (distance >= nearest) continue;
    nearest = distance;
    closest = on;
  }
  return closest;
}

void BoxCollider::Describe(Description<BoxCollider>& description) {
  description.Base<Collider>()
      .Property("offset", &BoxCollider::Offset, &BoxCollider::SetOffset)
      .Property("size", &BoxCollider::Size, &BoxCollider::SetSize);
}

void BoxCollider::SetOffset(Vector2 newOffset) {
  offset = newOffset;
  ShapeChanged();
}
void BoxCollider::SetSize(Vector2 newSize) {
  size = newSize;
  ShapeChanged();
}
std::vector<Convex> BoxCollider::Shape() const {
  return {Convex::Box(Rect::FromCenter(offset, size))};
}

void CircleCollider::Describe(Description<CircleCollider>& description) {
  description.Base<Collider>()
      .Property("offset", &CircleCollider::Offset, &CircleCollider::SetOffset)
      .Property("radius", &CircleCollider::Radius, &CircleCollider::SetRadius);
}

void CircleCollider::SetOffset(Vector2 newOffset) {
  offset = newOffset;
  ShapeChanged();
}
void CircleCollider::SetRadius(float newRadius) {
  radius = newRadius;
  ShapeChanged();
}
std::vector<Convex> CircleCollider::Shape() const { return {Convex::Circle(offset, radius)}; }

void CapsuleCollider::Describe(Description<CapsuleCollider>& description) {
  description.Base<Collider>()
      .Property("offset", &CapsuleCollider::Offset, &CapsuleCollider::SetOffset)
      .Property("size", &CapsuleCollider::Size, &CapsuleCollider::SetSize)
      .Field("direction", &CapsuleCollider::direction);
}

void CapsuleCollider::SetOffset(Vector2 newOffset) {
  offset = newOffset;
  ShapeChanged();
}
void CapsuleCollider::SetSize(Vector2 newSize) {
  size = newSize;
  ShapeChanged();
}
std::vector<Convex> CapsuleCollider::Shape() const {
  return {Convex::Capsule(offset, size, direction == CapsuleDirection::Horizontal)};
}

void PolygonCollider::Describe(Description<PolygonCollider>& description) {
  description.Base<Collider>().Field("corners", &PolygonCollider::corners);
}

std::vector<Convex> PolygonCollider::Shape() const {
  Convex piece;
  for (Vector2 corner : corners) {
    if (piece.count < Convex::most) piece.corners[static_cast<std::size_t>(piece.count++)] = corner;
  }
  if (piece.count == 0) return {};
  return {piece};
}

}  // namespace engine
