#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Renderer;
}

namespace game {

// Lets all sprites of its object and of the objects below it burn away (Dissolve), or plays the
// same effect backwards to make them visible (Appear). At the end, each sprite gets its own
// material back, which would make it visible again after Dissolve. So the caller must hide the
// object when Dissolve is over.
class Dissolver : public engine::Component {
 public:
  void Dissolve(float time = 2) { Begin(time, -1); }
  void Appear(float time = 2) { Begin(time, 1); }

  std::string shader = "Dissolve";
  float noiseScale = 0.1f;
  float outlineSize = 0.05f;
  engine::Color outlineColor{0, 0.63994f, 0.7490196f};

  static void Describe(engine::Description<Dissolver>& d);

 protected:
  void Update() override;
  void OnDisable() override { Restore(); }

 private:
  void Begin(float time, float towards);
  void Restore();

  engine::Material dissolveMaterial;
  // The renderers that are dissolving, with their own materials.
  std::vector<std::pair<engine::Ref<engine::Renderer>, engine::Ref<engine::Material>>> previous;
  float seconds = 0;
  float direction = 0;
};

}  // namespace game
