#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class GroundCollider;
}

namespace game {

// Holds the closed outline of something that casts a shadow. No shadows are drawn: the game has no
// light that would use the outline.
class ShadowCaster : public engine::Component {
 public:
  std::vector<engine::Vector2> shapePath;
  bool selfShadows = false;

  static void Describe(engine::Description<ShadowCaster>& d);
};

// Creates a child object with a ShadowCaster for each outline of its sourceColliders. Whenever the
// component is enabled, it replaces these children by new ones. Works only while a
// LocationEditor::Editor is in the scene.
class ShadowWrangler : public engine::Component {
 public:
  static void Describe(engine::Description<ShadowWrangler>& d);

 protected:
  void OnEnable() override;

 private:
  std::vector<engine::Ref<engine::GroundCollider>> sourceColliders;
};

}  // namespace game
