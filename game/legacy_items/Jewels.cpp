/*
 * Rebuilds old artifacts and gems from their kind and rarity, and exchanges them for newer items
 * or melts them. The names and modifiers are derived: Complete sets them for new items, while
 * loaded ones are brought up to date after reading, with the tables in ItemDatabase as the source.
 * Rarities outside 1 to 7 find no entry in the gem tables, so each lookup there has to handle
 * null.
 */
#include "game/legacy_items/Jewels.h"

#include <cmath>

#include "engine/content/Describe.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemFiles.h"
#include "game/items/kinds/GemItem.h"
#include "game/items/kinds/ResourceItem.h"

namespace game {

ENGINE_CLASS(Artifact);
ENGINE_CLASS(Gem);

ItemAssetInfo MeltOldEquipment(int rarity) {
  // Rarity 1 gives 1, rarity 3 gives 4 and rarity 7 gives 64. Any other rarity gives 0, which also
  // avoids a shift by a negative number.
  const int amount = rarity >= 1 && rarity <= 7 ? 1 << (rarity - 1) : 0;
  return {ItemFiles::Instance()->MagicSubstanceAsset.Get(), amount};
}

Artifact::Artifact(game::ArtType type, int ownRarity) : ArtType(type) {
  // The rarity must be set before Complete, which multiplies the modifiers by it.
  rarity = ownRarity;
  Complete();
}

void Artifact::Describe(engine::Description<Artifact>& d) {
  d.Base<SavableItem>().Field("ArtType", &Artifact::ArtType);
}

void Artifact::Complete() {
  name = engine::NameOf(ArtType);
  MakeModifiers();
}

void Artifact::OnAfterDeserialize() {
  SavableItem::OnAfterDeserialize();
  // The modifiers aren't among the described fields, so they are made again from the kind and
  // rarity that were read.
  MakeModifiers();
}

void Artifact::MakeModifiers() {
  modifiers.clear();
  if (const auto* known = ItemDatabase::Instance().artifacts.TryGetValue(ArtType)) {
    // This copies the list, so the scaling below doesn't change the database.
    modifiers = *known;
  } else if (engine::NameOf(ArtType).empty()) {
    // Only numbers that have no name in ArtType get this modifier. A named kind without an entry
    // in the table ends up with none.
    modifiers = {{StatName::Damage, 1, ModifierType::Flat}};
  }
  // The table holds the values for rarity 1: a value of 2 becomes 6 at rarity 3.
  for (StatModifier& each : modifiers) each.Value *= static_cast<float>(rarity);
}

const game::EquipmentType& Artifact::EquipmentType() const {
  return ItemFiles::Instance()->GetEquipmentTypeAsset(EquipmentTypeEnum::Artifact);
}

float Artifact::GetTotalGearScore() const { return static_cast<float>(GetScore(modifiers)); }

std::string Artifact::GetDescription() const {
  std::string text;
  for (const StatModifier& each : modifiers) text += game::ToString(each, true) + "\n";
  return text;
}

ItemInspectionData Artifact::GetInspectableData(const Player* viewer) const {
  ItemInspectionData data = SavableItem::GetInspectableData(viewer);
  data.AddEquipmentData(GetItemGearScore(), GetTotalGearScore());
  return data;
}

int Artifact::GetPrice(CurrencyType currency) const {
  return ToInt(FourfoldByRarity(rarity, currency == CurrencyType::Gold ? 500 : 100));
}

ItemAssetInfo Artifact::GetMeltResource() const { return MeltOldEquipment(rarity); }

std::shared_ptr<ItemInstance> Artifact::TryGetNewItemVersion() const {
  // Only a GoldRaven of rarity 5 or more has a newer version. For all others the result is null,
  // and ItemDatabase::TryRead then keeps the old artifact.
  if (ArtType != ArtType::GoldRaven || rarity < 5) return nullptr;
  return MakeNewItem(ItemDatabase::Instance().others["GoldRaven"].Get(), 1);
}

Gem::Gem(game::GemType type, int ownRarity, int ownAmount) : GemType(type) {
  // Both the name and the modifiers depend on the rarity, so it is set before Complete.
  rarity = ownRarity;
  amount = ownAmount;
  Complete();
}

void Gem::Describe(engine::Description<Gem>& d) {
  d.Base<SavableItem>()
      .Field("GemType", &Gem::GemType)
      .Field("modifiers", &Gem::modifiers)
      .Field("amount", &Gem::amount);
}

void Gem::Complete() {
  SetName();
  SetModifiers();
}

void Gem::SetName() {
  // The position in the list is the rarity minus 1: a Ruby of rarity 2 is called "SmallRuby".
  // Outside 1 to 7 the name becomes empty.
  static const std::array<const char*, 7> patterns = {
      "{0}Shard", "Small{0}", "Simple{0}", "Large{0}", "Refined{0}", "Radiant{0}", "Flawless{0}"};
  const auto* pattern = TryGetOfRarity(patterns, rarity);
  name = pattern ? Format(*pattern, engine::NameOf(GemType)) : "";
}

// Gems of an unknown kind keep the modifiers from the save file.
void Gem::SetModifiers() {
  const OldGem* known = ItemDatabase::Instance().gems.TryGetValue(GemType);
  const float* value = known ? TryGetOfRarity(known->values, rarity) : nullptr;
  // The modifiers also stay as they are if the kind is known but the rarity is outside 1 to 7.
  if (value) modifiers = {{known->stat, *value, ModifierType::Flat}};
}

void Gem::UpdateObsolete() {
  if (Version() < 5) SetName();
  if (Version() < 6) {
    // In records before version 6, some numbers of GemType meant another gem.
    if (GemType == GemType::Topaz) GemType = GemType::Heliodor;
    // This must come after the Topaz check. In the reverse order, an Amethyst would become a Topaz
    // and then at once a Heliodor.
    if (GemType == GemType::Amethyst) GemType = GemType::Topaz;
    // The name contains the kind, which may just have changed.
    SetName();
  }
  // Runs for records of every version, so the gem takes its stat and value from the database and
  // not from the save file.
  SetModifiers();
}

bool Gem::CanStackWith(const Item& other) const {
  auto* gem = dynamic_cast<const Gem*>(&other);
  return gem && GemType == gem->GemType && SavableStack::CanStackWith(other);
}

std::string Gem::GetDescription() const {
  std::string effects;
  for (const StatModifier& each : modifiers) {
    effects += (effects.empty() ? "" : "\n") + game::ToString(each);
  }
  return Format(Localize("GemDescription"), effects);
}

int Gem::GetPrice(CurrencyType currency) const {
  return ToInt(FourfoldByRarity(rarity, currency == CurrencyType::Gold ? 250 : 50) * amount);
}

ItemAssetInfo Gem::GetMeltResource() const {
  // One gem gives three times as much with each rarity: two gems of rarity 3 give 9 * 2 = 18.
  const double each = rarity >= 1 && rarity <= 7 ? std::pow(3.0, rarity - 1) : 0;
  return {ItemDatabase::Instance().resources["MagicDust"].becomes, ToInt(each * amount)};
}

std::shared_ptr<GemItem> Gem::TryGetNewGemVersion() const {
  const OldGem* known = ItemDatabase::Instance().gems.TryGetValue(GemType);
  const auto* asset = known ? TryGetOfRarity(known->becomes, rarity) : nullptr;
  // Null if the kind or rarity has no entry, and also if the new item isn't a GemItem. The whole
  // stack is exchanged at once, as the amount is passed on.
  return asset ? std::dynamic_pointer_cast<GemItem>(MakeNewItem(asset->Get(), amount)) : nullptr;
}

std::shared_ptr<ItemInstance> Gem::TryGetNewItemVersion() const { return TryGetNewGemVersion(); }

void OldGemSlot::Describe(engine::Description<OldGemSlot>& d) {
  d.Field("Status", &OldGemSlot::Status).Field("Gem", &OldGemSlot::Gem);
}

}  // namespace game
