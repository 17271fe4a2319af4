#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

class b2Joint;

namespace engine {

class Body;

// Ties the body of its object to another one, or to the world when there is none. Holds from the
// next step on, as long as both are on.
class Joint : public Component {
 public:
  ~Joint() override;

  Ref<Body> connected;
  // Around the object.
  Vector2 anchor;

  static void Describe(Description<Joint>& description);

 protected:
  void OnDisable() override;
  void FixedStep() override;

  virtual b2Joint* Make(Body& own, Body* other, Vector2 worldAnchor) = 0;

 private:
  friend class Physics;
  b2Joint* joint = nullptr;
};

// Lets them turn around a point.
class HingeJoint : public Joint {
 public:
  static void Describe(Description<HingeJoint>& description);

 protected:
  b2Joint* Make(Body& own, Body* other, Vector2 worldAnchor) override;
};

// Keeps them at the distance that they have when it is switched on.
class DistanceJoint : public Joint {
 public:
  // Around the other object, or a place in the world when there is none.
  Vector2 connectedAnchor;

  static void Describe(Description<DistanceJoint>& description);

 protected:
  b2Joint* Make(Body& own, Body* other, Vector2 worldAnchor) override;
};

}  // namespace engine
