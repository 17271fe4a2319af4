/*
 * Defines PlayButtonSound with an empty body, so calling it has no effect.
 */
#include "game/presentation/interface/ButtonSound.h"

namespace game {

void PlayButtonSound() {}

}  // namespace game
