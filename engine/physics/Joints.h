#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

class b2Joint;

namespace engine {

class Body;

// Connects the body of its object to another body, or to a fixed point in the world if "connected"
// is none. Takes effect in the next physics step, and holds while both bodies are enabled.
class Joint : public Component {
 public:
  ~Joint() override;

  Ref<Body> connected;
  // The point at which this object is connected, in its local coordinates.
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

// Lets the two bodies turn around the anchor.
class HingeJoint : public Joint {
 public:
  static void Describe(Description<HingeJoint>& description);

 protected:
  b2Joint* Make(Body& own, Body* other, Vector2 worldAnchor) override;
};

// Keeps the two anchors at the distance that they have when the joint is enabled.
class DistanceJoint : public Joint {
 public:
  // The point at which the other object is connected, in its local coordinates. In world
  // coordinates if there is no other object.
  Vector2 connectedAnchor;

  static void Describe(Description<DistanceJoint>& description);

 protected:
  b2Joint* Make(Body& own, Body* other, Vector2 worldAnchor) override;
};

}  // namespace engine
