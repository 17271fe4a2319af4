#pragma once

#include <span>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/physics/Convex.h"

class b2Body;
class b2Fixture;

namespace engine {

class Body;
class Physics;
class PhysicsMaterial;

// Gives an object a shape with which others collide. As a trigger, it only notices which other
// colliders are inside it. A collider belongs to the nearest body on its object or a parent, and
// moves with that body. Without a body it stands still. Mirroring the object also mirrors the
// shape, and ends no contact.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  // A trigger isn't solid. When another collider begins or ceases to overlap it, both objects are
  // notified.
  bool IsTrigger() const { return trigger; }
  void SetTrigger(bool on);
  // A one-way platform is solid only for bodies that come from above.
  bool IsOneWay() const { return oneWay; }
  void SetOneWay(bool on) { oneWay = on; }
  Ref<PhysicsMaterial> Material() const { return material; }
  void SetMaterial(Ref<PhysicsMaterial> newMaterial);

  // The smallest rectangle around the shape, in world coordinates.
  Rect Bounds() const;
  // The point of this collider that is nearest to the given point. If the given point lies inside
  // the collider, it is returned unchanged.
  Vector2 ClosestPoint(Vector2 point) const;
  // The body that moves this collider. Null when there is none.
  engine::Body* Body() const;

  // The shape in world coordinates, made of convex pieces.
  std::span<const Convex> Pieces() const;

  static void Describe(Description<Collider>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override;
  void OnLayerChanged() override;
  void OnDestroy() override;

  // The shape in the object's local coordinates. Called once after each change.
  virtual std::vector<Convex> Shape() const = 0;
  // A subclass calls this when its shape has changed. If the new shape still touches another
  // collider, their contact goes on, and nobody is notified.
  void ShapeChanged();
  // Closed lines on which bodies slide, with the solid side on their left. If there are none,
  // bodies collide with the pieces of the shape.
  virtual std::vector<std::vector<Vector2>> Outlines() const { return {}; }

 private:
  friend class engine::Body;
  friend class Physics;

  // Attaches the collider to the nearest enabled body on its object or a parent. If there is none,
  // it gets a static body of its own.
  void Attach();
  void Detach();
  void MakeFixtures();
  // Updates the collider in the simulation if its object has moved relative to the body.
  void UpdateFixtures();
  Transform2D PlaceInBody() const;
  // Lets the simulation check again with what this collider may collide, after a change of layers
  // or of ignored colliders.
  void Refilter();
  const std::vector<Convex>& LocalPieces() const;

  bool trigger = false;
  bool oneWay = false;
  Ref<PhysicsMaterial> material;

  const std::uint32_t number;  // later colliders have higher numbers; no number is used twice
  bool present = false;        // true between OnEnable and OnDisable
  engine::Body* body = nullptr;
  // The body in the physics library to which this collider belongs: that of "body" or, if "body" is
  // null, a static one that only this collider has.
  b2Body* simulatedBody = nullptr;
  std::vector<b2Fixture*> fixtures;
  // Where the object was relative to the body when the fixtures were created.
  Transform2D inBody;

  mutable std::vector<Convex> localPieces;
  mutable bool localPiecesKnown = false;
  mutable std::vector<Convex> pieces;
  mutable unsigned piecesVersion = 0;
  std::vector<int> proxies;
  unsigned proxiesVersion = 0;
  bool moved = false;  // whether the collider has moved since the last search for triggers
};

class BoxCollider : public Collider {
 public:
  Vector2 Offset() const { return offset; }
  Vector2 Size() const { return size; }
  void SetOffset(Vector2 newOffset);
  void SetSize(Vector2 newSize);

  static void Describe(Description<BoxCollider>& description);

 protected:
  std::vector<Convex> Shape() const override;

 private:
  Vector2 offset;
  Vector2 size{16, 16};
};

class CircleCollider : public Collider {
 public:
  Vector2 Offset() const { return offset; }
  float Radius() const { return radius; }
  void SetOffset(Vector2 newOffset);
  void SetRadius(float newRadius);

  static void Describe(Description<CircleCollider>& description);

 protected:
  std::vector<Convex> Shape() const override;

 private:
  Vector2 offset;
  float radius = 8;
};

class CapsuleCollider : public Collider {
 public:
  Vector2 Offset() const { return offset; }
  Vector2 Size() const { return size; }
  CapsuleDirection Direction() const { return direction; }
  void SetOffset(Vector2 newOffset);
  void SetSize(Vector2 newSize);
  void SetDirection(CapsuleDirection newDirection);

  static void Describe(Description<CapsuleCollider>& description);

 protected:
  std::vector<Convex> Shape() const override;

 private:
  Vector2 offset;
  Vector2 size{16, 32};
  CapsuleDirection direction = CapsuleDirection::Vertical;
};

}  // namespace engine
