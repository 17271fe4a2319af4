/*
 * Defines buffs as content and turns them into running effects. GetEffect creates a Buff, whose
 * constructor takes over the asset's duration, stat modifiers, passive skills, icon, background
 * and tags. The constructor and the description both get their modifiers from
 * GetBaseStatModifiers, so the text matches the effect as long as the player's level is the same.
 */
#include "game/effects/assets/Buff.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/Localization.h"
#include "game/effects/kinds/CommonBehaviours.h"
#include "game/effects/passives/PassiveSkillAsset.h"

namespace game {

ENGINE_CLASS(EffectAssetWithId);
ENGINE_CLASS(BuffAsset);

void EffectAssetWithId::Describe(engine::Description<EffectAssetWithId>& d) {
  d.Field("id", &EffectAssetWithId::id)
      .Field("savable", &EffectAssetWithId::savable)
      .Field("icon", &EffectAssetWithId::icon)
      .Field("background", &EffectAssetWithId::background)
      .Field("baseDuration", &EffectAssetWithId::baseDuration)
      .Field("tags", &EffectAssetWithId::tags);
}

void BuffAsset::Describe(engine::Description<BuffAsset>& d) {
  d.Base<EffectAssetWithId>()
      .Field("levelDependent", &BuffAsset::levelDependent)
      .Field("baseStatModifiers", &BuffAsset::baseStatModifiers)
      .Field("passiveSkillAssets", &BuffAsset::passiveSkillAssets);
}

std::shared_ptr<Effect> BuffAsset::GetEffect() const { return std::make_shared<Buff>(*this); }

std::vector<StatModifier> BuffAsset::GetBaseStatModifiers() const {
  // Works on a copy. Scaling the asset's own modifiers would multiply them again with every call.
  std::vector<StatModifier> modifiers = baseStatModifiers;
  // Without a current player there is no level to scale by, so the plain values are returned.
  if (!levelDependent || !Player::Current()) return modifiers;
  // The level is always the current player's, whichever character gets the buff.
  float factor = LevelStat(Player::Current()->Lvl());
  for (StatModifier& modifier : modifiers) modifier.MultiplyBy(factor);
  return modifiers;
}

std::string BuffAsset::GetDescription() const {
  std::string text;
  for (const StatModifier& modifier : GetBaseStatModifiers()) text += "\n" + ToString(modifier);
  for (const auto& passive : passiveSkillAssets) text += "\n" + passive->GetDescriptionNoColor();
  if (levelDependent) text += "\n(" + Localize("ValueDependsOnYourLevel") + ")";
  return text;
}

Buff::Buff(const BuffAsset& buffAsset) : asset(&buffAsset) {
  SetDuration(buffAsset.BaseDuration());
  // The modifiers are scaled here, once, with the level at the time of creation.
  for (const StatModifier& modifier : buffAsset.GetBaseStatModifiers()) {
    // Each modifier gets a behaviour of its own, so the list passed on holds just one.
    AddBehaviour(std::make_unique<StatChange>(std::vector{modifier}, true));
  }
  for (const auto& passive : buffAsset.PassiveSkillAssets()) {
    AddBehaviour(std::make_unique<PassiveSkillChange>(passive));
  }
  SetIcon(buffAsset.Icon());
  SetBackground(buffAsset.Background());
  for (const std::string& tag : buffAsset.Tags()) AddTag(tag);
}

}  // namespace game
