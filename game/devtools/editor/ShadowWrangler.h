#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class GroundCollider;
}

namespace game {

// What throws a shadow: a closed line around its object. There is no light yet that would ask.
class ShadowCaster : public engine::Component {
 public:
  std::vector<engine::Vector2> shapePath;
  bool selfShadows = false;

  static void Describe(engine::Description<ShadowCaster>& d);
};

// Gives the ground of a place a child with a caster for each of its outlines, anew whenever it is
// enabled. Only in the editor.
class ShadowWrangler : public engine::Component {
 public:
  static void Describe(engine::Description<ShadowWrangler>& d);

 protected:
  void OnEnable() override;

 private:
  std::vector<engine::Ref<engine::GroundCollider>> sourceColliders;
};

}  // namespace game
