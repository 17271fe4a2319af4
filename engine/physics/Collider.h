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

// Gives an object a shape that others run into, or that notices who is inside. It belongs to the
// nearest body above it and moves with that; without one it stands still. Mirroring the object
// mirrors the shape and ends no contact.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  // Lets everything through and tells both sides instead.
  bool IsTrigger() const { return trigger; }
  void SetTrigger(bool on);
  // Solid only for what comes from above.
  bool IsOneWay() const { return oneWay; }
  void SetOneWay(bool on) { oneWay = on; }
  Ref<PhysicsMaterial> Material() const { return material; }
  void SetMaterial(Ref<PhysicsMaterial> newMaterial);

  // Exactly, in the world.
  Rect Bounds() const;
  // The point itself when it lies inside.
  Vector2 ClosestPoint(Vector2 point) const;
  // The body that moves it; null when it stands still for good.
  engine::Body* Body() const;

  // The shape in the world, as it stands now.
  std::span<const Convex> Pieces() const;

  static void Describe(Description<Collider>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override;
  void OnLayerChanged() override;
  void OnDestroy() override;

  // The shape around the object, before its placement. Asked for once after each change.
  virtual std::vector<Convex> Shape() const = 0;
  // For whoever has changed it. Keeps contacts that still hold afterwards.
  void ShapeChanged();
  // The closed lines that bodies slide along, solid on their left; none when the pieces do.
  virtual std::vector<std::vector<Vector2>> Outlines() const { return {}; }

 private:
  friend class engine::Body;
  friend class Physics;

  // To the nearest body above that is on.
  void Attach();
  void Detach();
  void MakeFixtures();
  // After the object has moved, if that was within its body.
  void UpdateFixtures();
  Transform2D PlaceInBody() const;
  // After a change of what it meets.
  void Refilter();
  const std::vector<Convex>& LocalPieces() const;

  bool trigger = false;
  bool oneWay = false;
  Ref<PhysicsMaterial> material;

  const std::uint32_t number;  // tells colliders apart for good
  bool present = false;        // between being switched on and off
  engine::Body* body = nullptr;
  b2Body* home = nullptr;  // the body's, or one of its own
  std::vector<b2Fixture*> fixtures;
  Transform2D inBody;  // the placement that the fixtures were made for

  mutable std::vector<Convex> localPieces;
  mutable bool localPiecesKnown = false;
  mutable std::vector<Convex> pieces;
  mutable unsigned piecesVersion = 0;
  std::vector<int> proxies;
  unsigned proxiesVersion = 0;
  bool moved = false;  // since triggers were last looked for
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
