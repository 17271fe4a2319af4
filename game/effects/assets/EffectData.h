#pragma once

#include <string>
#include <vector>

namespace engine {
template <class T>
class Description;
}

namespace game {

class Character;
class Effect;

// An effect in a save file: the id of its asset, and how many whole seconds of it were left.
struct EffectData {
  std::string assetId;
  int duration = 0;

  static void Describe(engine::Description<EffectData>& d);
};

bool IsSavable(const Effect& effect);
// Returns those of the character's active effects that belong into the save file.
std::vector<EffectData> GetSavableEffects(const Character& character);
// Applies saved effects to the character again. Skips effects that the game no longer knows or no
// longer saves.
void RestoreEffects(Character& character, const std::vector<EffectData>& saved);

}  // namespace game
