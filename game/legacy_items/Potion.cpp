/*
 * Gives the player a timed change of one stat, and converts old potions in two steps.
 * UpdateObsolete first renames stats and names from the earliest records, then
 * TryGetNewItemVersion looks for the newer item by stat and rarity. The stat also decides which
 * potion effects replace each other.
 */
#include "game/legacy_items/Potion.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/Localization.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/legacy_items/ItemDatabase.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(Potion);

// Strength and duration both grow with the rarity: with a base value of 5 and a base duration of
// 30, a potion of rarity 3 has 15 and 90. The fields hold these final values and are saved that
// way, so they must not be multiplied again after loading.
Potion::Potion(const std::string& ownName, int ownRarity, const StatModifier& baseStat,
               int baseDuration, int ownAmount)
    : Stat(baseStat), Duration(ownRarity * baseDuration) {
  name = ownName;
  rarity = ownRarity;
  amount = ownAmount;
  Stat.Value *= static_cast<float>(rarity);
}

void Potion::Describe(engine::Description<Potion>& d) {
  d.Base<SavableItem>()
      .Field("Stat", &Potion::Stat)
      .Field("Duration", &Potion::Duration)
      .Field("amount", &Potion::amount);
}

void Potion::UpdateObsolete() {
  // Only records of version 0 need these changes. Without this check, the value for
  // DamageReflection would be halved again in later records.
  if (Version() > 0) return;
  static const std::map<StatName, StatName> shares = {
      {StatName::OLD_GeneralDamagePer, StatName::Damage},
      {StatName::OLD_GeneralHealthPer, StatName::Health},
      {StatName::OLD_GeneralManaPer, StatName::Mana},
      {StatName::OLD_GeneralDefensePer, StatName::Defense}};
  static const std::map<std::string, std::string> names = {
      {"PotionOfHealthRegenPer", "PotionOfHealthRegeneration"},
      {"PotionOfManaRegenPer", "PotionOfManaRegeneration"},
      {"PotionOfGeneralDamagePer", "FruitOfFurry"},
      {"PotionOfGeneralDefensePer", "PainkillerMushroom"},
      {"PotionOfMovementSpeedPer", "FruitOfHaste"},
      {"PotionOfDamageReflectionPer", "FiretreeLeaf"}};
  if (Stat.name == StatName::DamageReflection) Stat.Value /= 2;
  if (const StatName* renamed = TryGetValue(shares, Stat.name)) {
    Stat.name = *renamed;
    // The old stats were percentages by their own definition. The stats that replace them can also
    // be flat, so the modifier has to say that it is a percentage.
    Stat.ModifierType = ModifierType::Percent;
  }
  // Names that aren't in the list stay as they are.
  if (const std::string* renamed = TryGetValue(names, name)) name = *renamed;
}

std::string Potion::GetDescription() const {
  return Format(Localize("PotionDescription"), game::ToString(Stat), Duration);
}

int Potion::GetPrice(CurrencyType currency) const {
  return ToInt(FourfoldByRarity(rarity, currency == CurrencyType::Gold ? 50 : 10) * amount);
}

void Potion::Consume(Player& consumer) {
  // The tag contains the stat, so potions for different stats can work at the same time.
  const std::string tag = "Potion" + ToStringCached(Stat.name);
  auto effect = std::make_shared<PotionStatIncreased>(
      static_cast<float>(Duration), std::vector{Stat}, Icon(), Rarity()->Background());
  effect->AddTag(tag);
  // The earlier effect must go before the new one is applied. Both have the same tag, so the
  // reverse order would remove the new effect as well.
  consumer.Effectable().RemoveEffectsWithTag(tag);
  consumer.Effectable().TryApplyEffect(std::move(effect));
  AddAmount(-1);
  // Without an AudioManager the potion still works, only silently.
  if (const auto& audio = AudioManager::Instance()) AudioManager::PlayOneShot(audio->DrinkSound);
}

std::shared_ptr<ItemInstance> Potion::TryGetNewItemVersion() const {
  // The table is keyed by the current stats, so a potion from an early record is found only after
  // UpdateObsolete has renamed its stat. Null if the stat or the rarity has no entry.
  const auto* becomes = ItemDatabase::Instance().potions.TryGetValue(Stat.name);
  const auto* asset = becomes ? TryGetOfRarity(*becomes, rarity) : nullptr;
  return asset ? MakeNewItem(asset->Get(), amount) : nullptr;
}

}  // namespace game
