/*
 * Lists the fields of Material for its description: shader, blending, floats and colors. The map
 * of textures isn't among them.
 */
#include "engine/graphics/Material.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Texture.h"

namespace engine {

ENGINE_CLASS(Material);

void Material::Describe(Description<Material>& description) {
  description.Field("shader", &Material::shader)
      .Field("blending", &Material::blending)
      .Field("floats", &Material::floats)
      .Field("colors", &Material::colors);
}

}  // namespace engine
