/*
 * Sets, once at the start, how opaque the neighbouring image must be to take taps.
 */
#include "game/interface/layout/ImageSetClickArea.h"

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/object/Beside.h"

namespace game {

ENGINE_CLASS(ImageSetClickArea);

void ImageSetClickArea::Start() { Beside<engine::Image>(*this).hitThreshold = 0.1f; }

}  // namespace game
