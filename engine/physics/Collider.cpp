/*
 * Turns box, circle and capsule colliders into convex pieces, and these into fixtures of the
 * physics library. Attach picks the nearest simulated Body, on the object itself or above it, or
 * else makes a separate static one; MakeFixtures then fills it, and Detach undoes both. Shape
 * gives pieces in the object's own space. From there they go two ways: Pieces places them in the
 * world for bounds and closest points, and MakeFixtures places them relative to the body. Triggers
 * get no fixtures.
 */
#include "engine/physics/Collider.h"

#include <box2d/b2_chain_shape.h>
#include <box2d/b2_circle_shape.h>
#include <box2d/b2_polygon_shape.h>

#include <algorithm>
#include <limits>

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Simulation.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(BoxCollider);
ENGINE_CLASS(CircleCollider);
ENGINE_CLASS(CapsuleCollider);
ENGINE_CLASS(PhysicsMaterial);

namespace {

// Applies a transform to a shape. Circles stay round: the larger scale counts for their radius.
Convex Place(const Convex& shape, const Transform2D& place) {
  Convex placed = shape;
  for (int i = 0; i < shape.count; ++i) {
    auto at = static_cast<std::size_t>(i);
    placed.corners[at] = place.Point(shape.corners[at]);
  }
  placed.radius = shape.radius * std::max(place.x.Length(), place.y.Length());
  // Mirroring reverses the order of the corners, but it has to be counter-clockwise.
  if (Cross(place.x, place.y) < 0) {
    std::reverse(placed.corners.begin(), placed.corners.begin() + placed.count);
  }
  return placed;
}

bool Alike(const Transform2D& a, const Transform2D& b) {
  auto near = [](Vector2 p, Vector2 q, float tolerance) {
    return (p - q).LengthSquared() < tolerance * tolerance;
  };
  return near(a.x, b.x, 1e-3f) && near(a.y, b.y, 1e-3f) && near(a.origin, b.origin, 1e-2f);
}

// Converts a piece to a polygon of the library, in metres relative to the body.
void SetPolygon(b2PolygonShape& polygon, const Convex& piece) {
  b2Vec2 corners[Convex::maxCorners];
  for (int i = 0; i < piece.count; ++i) {
    corners[i] = ToMetres(piece.corners[static_cast<std::size_t>(i)]);
  }
  polygon.Set(corners, piece.count);
}

// The rectangle between the two round ends of a capsule.
Convex Middle(const Convex& capsule) {
  // For ends at (0, 0) and (0, 4) and radius 1, aside is (1, 0). The corners are then (1, 0), (1,
  // 4), (-1, 4) and (-1, 0), which is counter-clockwise.
  Vector2 along = (capsule.corners[1] - capsule.corners[0]).Normalized();
  Vector2 aside = Vector2{along.y, -along.x} * capsule.radius;
  Convex box;
  box.corners = {capsule.corners[0] + aside, capsule.corners[1] + aside, capsule.corners[1] - aside,
                 capsule.corners[0] - aside};
  box.count = 4;
  return box;
}

// Shapes that are thinner than this, in units, are left out of the simulation, because the library
// refuses them. An object that grows from nothing begins so thin.
constexpr float thinnest = 0.1f;

// Adds up a fan of triangles from corner 0. A box of 10 by 0.05 has area 0.5, less than 0.1 * 10,
// so it is too thin. Clockwise corners give a negative area and fail, as do pieces of one or two
// corners.
bool IsThick(const Convex& piece) {
  float area = 0;
  float longest = 0;
  for (int i = 1; i < piece.count; ++i) {
    auto at = static_cast<std::size_t>(i);
    Vector2 side = piece.corners[at] - piece.corners[0];
    longest = std::max(longest, side.Length());
    if (i > 1) area += Cross(piece.corners[at - 1] - piece.corners[0], side) / 2;
  }
  return area > thinnest * longest;
}

bool IsThick(const std::vector<Vector2>& outline) {
  for (std::size_t i = 0; i < outline.size(); ++i) {
    if (Distance(outline[i], outline[(i + 1) % outline.size()]) < thinnest) return false;
  }
  return true;
}

std::uint32_t NextNumber() {
  static std::uint32_t last = 0;
  return ++last;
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

Collider::Collider() : number(NextNumber()) {}
Collider::~Collider() = default;

void Collider::OnEnable() {
  auto& physics = World().Get<Physics>();
  Object().SetMovedFlag(&physics.objectsMoved);
  // From now on, a Body that is enabled above this object takes the collider over; its OnEnable
  // skips colliders that aren't present.
  present = true;
  Attach();
  physics.Add(*this);
}

void Collider::OnDisable() {
  auto& physics = World().Get<Physics>();
  present = false;
  physics.Remove(*this);
  Detach();
  physics.Deliver();
}

void Collider::OnDestroy() { World().Get<Physics>().Forget(*this); }

void Collider::OnParentChanged() {
  if (!present) return;
  Detach();
  Attach();
}

void Collider::OnLayerChanged() { Refilter(); }

void Collider::Refilter() {
  for (b2Fixture* fixture : fixtures) fixture->Refilter();
  moved = true;
}

// While attached, this is the body that holds the fixtures, or null if the collider has a static
// one of its own.
engine::Body* Collider::Body() const {
  return simulatedBody ? body : Object().GetInParents<engine::Body>();
}

void Collider::SetTrigger(bool on) {
  if (trigger == on) return;
  trigger = on;
  if (!present) return;
  auto& physics = World().Get<Physics>();
  physics.EndTouches(*this);
  MakeFixtures();
  moved = true;
  physics.Deliver();
}

void Collider::SetMaterial(Ref<PhysicsMaterial> newMaterial) {
  material = newMaterial;
  if (!simulatedBody) return;
  // The collider's own material comes first, then the body's, then the defaults.
  // Body::ApplyMaterial relies on this: it passes in the material that the collider has already,
  // only to have the body's looked up again.
  Ref<PhysicsMaterial> used = material || !body ? material : body->Material();
  static const PhysicsMaterial ordinary;
  const PhysicsMaterial& surface = used ? *used : ordinary;
  for (b2Fixture* fixture : fixtures) {
    fixture->SetFriction(surface.friction);
    fixture->SetRestitution(surface.bounce);
  }
  // Contacts that exist already keep their old friction and bounce until they are reset.
  for (b2ContactEdge* edge = simulatedBody->GetContactList(); edge; edge = edge->next) {
    edge->contact->ResetFriction();
    edge->contact->ResetRestitution();
  }
}

void Collider::Attach() {
  body = nullptr;
  for (const SceneObject* above = &Object(); above && !body; above = above->Parent()) {
    auto* found = above->Get<engine::Body>();
    // A disabled Body is passed over. Body::OnDisable needs this: it clears simulated first, so
    // its colliders can't attach to the body that is about to be destroyed.
    if (found && found->simulated) body = found;
  }
  if (body) {
    auto& others = body->colliders;
    // Keeps the list sorted by creation, whatever the order of attaching: number 5 goes between 2
    // and 7.
    others.insert(std::ranges::lower_bound(others, number, {}, &Collider::number), this);
    simulatedBody = body->simulated;
  } else {
    // The default is a static body at the origin, so relative to it, places are world places.
    b2BodyDef definition;
    simulatedBody = World().Get<Physics>().simulation->world.CreateBody(&definition);
  }
  MakeFixtures();
  // Colliders of the same body ignore each other, and this collider may belong to another body now.
  // So look for overlapping triggers again.
  moved = true;
}

void Collider::Detach() {
  // Body::OnDisable may have detached the collider already and left it so, because it was no
  // longer running.
  if (!simulatedBody) return;
  for (b2Fixture* fixture : fixtures) simulatedBody->DestroyFixture(fixture);
  fixtures.clear();
  if (body) {
    // This changes the list, which is why Body::OnDisable loops over a copy of it.
    std::erase(body->colliders, this);
  } else {
    World().Get<Physics>().simulation->world.DestroyBody(simulatedBody);
  }
  simulatedBody = nullptr;
  body = nullptr;
}

Transform2D Collider::PlaceInBody() const {
  Transform2D bodyPlace = Transform2D::From(ToUnits(simulatedBody->GetPosition()),
                                            simulatedBody->GetAngle() / degreesToRadians, {1, 1});
  const Transform2D& own = Object().WorldTransform();
  // ToLocal expects points, but the axes are directions. Adding the body's origin cancels the one
  // that ToLocal subtracts, so only the rotation is undone. With an unrotated body at (5, 0), the
  // axis (2, 0) goes in as (7, 0) and comes out as (2, 0).
  return {bodyPlace.ToLocal(own.x + bodyPlace.origin), bodyPlace.ToLocal(own.y + bodyPlace.origin),
          bodyPlace.ToLocal(own.origin)};
}

void Collider::MakeFixtures() {
  for (b2Fixture* fixture : fixtures) simulatedBody->DestroyFixture(fixture);
  fixtures.clear();
  // The shape's position is relative to the body. Update the body first, because the object may
  // have moved in this frame.
  if (body) body->ReadPlace();
  inBody = PlaceInBody();
  // A trigger needs inBody too: UpdateFixtures compares with it, and would otherwise come back
  // here on each call.
  if (trigger) return;

  b2FixtureDef definition;
  definition.density = 1;
  definition.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
  auto add = [&](const b2Shape& shape) {
    definition.shape = &shape;
    fixtures.push_back(simulatedBody->CreateFixture(&definition));
  };
  auto outlines = Outlines();
  for (std::vector<Vector2>& outline : outlines) {
    for (Vector2& corner : outline) corner = inBody.Point(corner);
    if (!IsThick(outline)) continue;
    // The direction of a loop decides which of its sides is solid, and mirroring reverses it.
    if (Cross(inBody.x, inBody.y) < 0) std::ranges::reverse(outline);
    std::vector<b2Vec2> corners;
    for (Vector2 corner : outline) corners.push_back(ToMetres(corner));
    b2ChainShape chain;
    chain.CreateLoop(corners.data(), static_cast<int>(corners.size()));
    add(chain);
  }
  if (outlines.empty()) {
    for (const Convex& shape : LocalPieces()) {
      Convex piece = Place(shape, inBody);
      // A round piece gets a circle at each corner, so a capsule gets one at both ends. Pieces
      // without a radius get none.
      for (int i = 0; piece.radius > thinnest && i < piece.count; ++i) {
        b2CircleShape circle;
        circle.m_p = ToMetres(piece.corners[static_cast<std::size_t>(i)]);
        circle.m_radius = piece.radius / unitsPerMetre;
        add(circle);
      }
      if (piece.radius > 0 && piece.count == 2) piece = Middle(piece);
      // A circle ends here: it has a single corner and so no area, and its fixture is already
      // added.
      if (!IsThick(piece)) continue;
      b2PolygonShape polygon;
      SetPolygon(polygon, piece);
      add(polygon);
    }
  }
  // New fixtures start with the library's own friction and bounce, so the material must be applied
  // again.
  SetMaterial(material);
}

// Rebuilds only if the collider has moved relative to its body. While both move together, the
// fixtures stay, and their contacts with them.
void Collider::UpdateFixtures() {
  if (simulatedBody && !Alike(PlaceInBody(), inBody)) MakeFixtures();
}

void Collider::ShapeChanged() {
  // Both caches are dropped even while the collider is disabled, so that OnEnable builds the new
  // shape. Pieces compares piecesVersion with the object's version, so 0 works as a mark only
  // while no object has that version.
  localPiecesKnown = false;
  piecesVersion = 0;
  if (!present) return;
  if (simulatedBody) MakeFixtures();
  World().Get<Physics>().UpdateProxies(*this);
}

const std::vector<Convex>& Collider::LocalPieces() const {
  if (!localPiecesKnown) localPieces = Shape();
  localPiecesKnown = true;
  return localPieces;
}

// Places the pieces again only when the object's transform version has changed. The span points
// into the cache, so don't keep it across a move or a change of shape.
std::span<const Convex> Collider::Pieces() const {
  if (piecesVersion != Object().TransformVersion()) {
    const Transform2D& place = Object().WorldTransform();
    pieces.clear();
    for (const Convex& shape : LocalPieces()) pieces.push_back(Place(shape, place));
    piecesVersion = Object().TransformVersion();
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

// Squared distances are enough for comparing. On a tie the earlier piece wins, and without pieces
// the point itself comes back.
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
      .Property("direction", &CapsuleCollider::Direction, &CapsuleCollider::SetDirection);
}

void CapsuleCollider::SetOffset(Vector2 newOffset) {
  offset = newOffset;
  ShapeChanged();
}
void CapsuleCollider::SetSize(Vector2 newSize) {
  size = newSize;
  ShapeChanged();
}
void CapsuleCollider::SetDirection(CapsuleDirection newDirection) {
  direction = newDirection;
  ShapeChanged();
}
std::vector<Convex> CapsuleCollider::Shape() const {
  // MakeFixtures turns this one piece into two circles and the rectangle from Middle.
  return {Convex::Capsule(offset, size, direction)};
}

}  // namespace engine
