#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/picture/DrawList.h"
#include "engine/picture/Material.h"

namespace engine {

class SceneObject;
class Texture;

// While it is on, the painted world passes through its material before the interface comes over it.
// The material's shader reads the whole picture as its sprite, and learns where the focus is: see
// "_Focus" in Shaders.cpp. Of several, the last one counts.
class WorldFilter : public Component {
 public:
  // In the middle of the screen while there is none.
  Ref<SceneObject> focus;
  // A copy for itself alone.
  engine::Material& OwnMaterial() { return own; }

  // Takes the picture of a world that is as large as the screen.
  Texture& Target(Vector2 screenSize);
  // That picture as it comes out, in pixels of the screen.
  const DrawList& Paint();

  static void Describe(Description<WorldFilter>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  Ref<engine::Material> Material() const { return nullptr; }
  void SetMaterial(Ref<engine::Material> material) {
    if (material) own = *material;
  }
  Color FocusOnPicture() const;

  engine::Material own;
  std::unique_ptr<Texture> picture;
  DrawList list;
};

}  // namespace engine
