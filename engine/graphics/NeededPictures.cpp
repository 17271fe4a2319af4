/*
 * Names the member "series" in the class's description with Needed, where Camera and Material use
 * Field.
 */
#include "engine/graphics/NeededPictures.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteSeries.h"

namespace engine {

ENGINE_CLASS(NeededPictures);

void NeededPictures::Describe(Description<NeededPictures>& description) {
  description.Needed("series", &NeededPictures::series);
}

}  // namespace engine
