#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace game {

// Tells when its place comes into view: enemies wait for that. The marker, the sprite on its
// object, is seen only while a location is being built.
class VisualTrigger : public engine::Component {
 public:
  engine::Event<> BecameVisibleStart;  // only the first time
  engine::Event<> BecameVisible;
  engine::Event<> BecameInvisible;

  static void Describe(engine::Description<VisualTrigger>&) {}

 protected:
  void OnVisible() override;
  void OnInvisible() override;

 private:
  bool startCalled = false;
};

}  // namespace game
