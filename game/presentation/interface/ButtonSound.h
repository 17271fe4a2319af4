#pragma once

namespace game {

// The click of buttons and windows.
void PlayButtonSound();

}  // namespace game
