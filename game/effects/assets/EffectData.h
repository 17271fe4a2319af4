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

// An effect in a save file: the id of its asset, and how many whole seconds the effect still had to
// last.
struct EffectData {
  std::string assetId;
  int duration = 0;

  static void Describe(engine::Description<EffectData>& d);
};

bool IsSavable(const Effect& effect);
std::vector<EffectData> GetSavableEffects(const Character& character);
// Applies saved effects to the character again. Skips effects that the game no longer knows or no
// longer saves.
void RestoreEffects(Character& character, const std::vector<EffectData>& saved);

}  // namespace game
