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

std::vector<EffectData> GetSavableEffects(const Character& character) {
  std::vector<EffectData> saved;
  for (const auto& effect : character.Effectable().ActiveEffects()) {
    auto* buff = dynamic_cast<const Buff*>(effect.get());
    if (!buff || !buff->Asset().Savable()) continue;
    saved.push_back({buff->Asset().Id(), ToInt(buff->CurrentDuration())});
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
    effect->SetDuration(static_cast<float>(data.duration));
    character.Effectable().TryApplyEffect(effect);
  }
}

}  // namespace game
