#pragma once

#include <map>
#include <string>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"

namespace engine {

class Texture;

// How pixels are combined with what has been painted before. Over covers it, depending on the
// opacity. Light only brightens it (screen blending).
ENGINE_ENUM(Blending, int, Over, Light);

// How something is painted: the name of a shader in Shaders.cpp, and values for the shader's
// uniforms, by their names. A material is shared by all renderers that refer to it;
// Renderer::OwnMaterial makes a copy for a single one.
class Material : public Asset {
 public:
  std::string shader = "Plain";
  Blending blending = Blending::Over;
  std::map<std::string, float> floats;
  std::map<std::string, Color> colors;
  std::map<std::string, Ref<Texture>> textures;

  static void Describe(Description<Material>& description);
};

}  // namespace engine
