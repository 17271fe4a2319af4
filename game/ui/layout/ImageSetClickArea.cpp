/*
 * Gives the Image on the same object a hit threshold of 0.1 when the component starts.
 */
#include "game/ui/layout/ImageSetClickArea.h"

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"

namespace game {

ENGINE_CLASS(ImageSetClickArea);

void ImageSetClickArea::Start() { RequireComponent<engine::Image>(*this).hitThreshold = 0.1f; }

}  // namespace game
