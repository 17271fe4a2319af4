#pragma once

#include <map>
#include <string>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"

namespace engine {

class Texture;

// How pixels join what is painted already. Light brightens it and never covers it.
ENGINE_ENUM(Blending, int, Over, Light);

// How something is painted: a shader of Shaders.cpp, and the values that it reads by their names.
// Shared by all who refer to it; a copy can be changed for one of them.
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
