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

// An effect as it is saved with the player: by its asset, with the whole seconds that were left.
struct EffectData {
  std::string assetId;
  int duration = 0;

  static void Describe(engine::Description<EffectData>& d);
};

bool IsSavable(const Effect& effect);
// Those of a character's effects that are worth saving.
std::vector<EffectData> GetSavableEffects(const Character& character);
// Applies them anew. Those that the game no longer knows or saves are left out.
void RestoreEffects(Character& character, const std::vector<EffectData>& saved);

}  // namespace game
