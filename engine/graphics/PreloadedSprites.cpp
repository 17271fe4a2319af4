/*
 * Declares "series" as a needed field; holding those references is all that the component does.
 */
#include "engine/graphics/PreloadedSprites.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteSeries.h"

namespace engine {

ENGINE_CLASS(PreloadedSprites);

void PreloadedSprites::Describe(Description<PreloadedSprites>& description) {
  description.Needed("series", &PreloadedSprites::series);
}

}  // namespace engine
