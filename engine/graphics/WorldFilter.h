#pragma once

#include <memory>

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Material.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class SceneObject;
class Texture;

// Changes the image of the world with the shader of a material (post-processing), before the
// interface is painted on top. The shader reads the whole image as its sprite, and gets the
// position of the focus in "_Focus", see Shaders.cpp. If several filters are enabled, the one that
// was enabled last is used.
class WorldFilter : public Component {
 public:
  // The object whose position the shader gets in "_Focus". If null, it gets the middle of the
  // screen.
  Ref<SceneObject> focus;
  // A copy of the material that only this filter uses, so that it can be changed.
  engine::Material& OwnMaterial() { return own; }

  // The texture into which the world has to be painted before Paint is called. It is as large as
  // the screen.
  Texture& Target(Vector2 screenSize);
  // Returns a list that paints this texture with the filter's material. Its positions are in pixels
  // of the screen.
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
