/*
 * Writes a character's running effects into records for a save file and builds effects from such
 * records again. Both directions skip effects whose asset isn't savable. Restoring looks assets up
 * by id and does nothing while there is no registry.
 */
#include "game/effects/assets/EffectData.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Character.h"
#include "game/effects/EffectFiles.h"
#include "game/effects/assets/Buff.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Numbers.h"

namespace game {

void EffectData::Describe(engine::Description<EffectData>& d) {
  d.Field("assetId", &EffectData::assetId).Field("duration", &EffectData::duration);
}

bool IsSavable(const Effect& effect) {
  auto* buff = dynamic_cast<const Buff*>(&effect);
  return buff && buff->Asset().Savable();
}

std::vector<EffectData> GetSavableEffects(const Character& character) {
  std::vector<EffectData> saved;
  for (const auto& effect : character.Effectable().ActiveEffects()) {
    // IsSavable has shown that the effect is a Buff, which the static_cast below relies on.
    if (!IsSavable(*effect)) continue;
    saved.push_back(
        {static_cast<const Buff&>(*effect).Asset().Id(), ToInt(effect->CurrentDuration())});
  }
  return saved;
}

void RestoreEffects(Character& character, const std::vector<EffectData>& saved) {
  const auto& registry = EffectFiles::Instance();
  if (!registry) return;
  for (const EffectData& data : saved) {
    auto* asset = registry->TryGetAsset(data.assetId);
    if (!asset || !asset->Savable()) continue;
    auto effect = asset->GetEffect();
    // Set this before applying, so that the effect starts with its saved remaining time.
    effect->SetDuration(static_cast<float>(data.duration));
    character.Effectable().TryApplyEffect(effect);
  }
}

}  // namespace game
