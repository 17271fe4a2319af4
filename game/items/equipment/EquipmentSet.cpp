/*
 * Finds out which bonuses of an equipment set a hero has earned, and builds the texts for sets and
 * passive skills. What counts is the number of different piece assets worn, so two copies of the
 * same piece count once. EquipmentSet creates its skills once, and GetPassives selects from them
 * by that number. GetDescriptionFor counts in the same way, so that the highlighted bonuses agree
 * with the active ones.
 */
#include "game/items/equipment/EquipmentSet.h"

#include <set>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"

namespace game {

ENGINE_CLASS(EquipmentSetAsset);
ENGINE_CLASS(EquipmentSetsAsset);

namespace {

std::string Heading(const std::string& key) {
  return "<size=75%><color=#626778>" + Localize(key) +
         "\n</color><line-height=50%><size=100%><line-height=100%>";
}

std::string Shine(bool owned, const std::string& text) {
  return (owned ? "<color=#00ffff>" : "<color=#545454>") + text + "</color>";
}

}  // namespace

void SetBonusAsset::Describe(engine::Description<SetBonusAsset>& d) {
  d.Field("requiredAmount", &SetBonusAsset::requiredAmount)
      .Needed("passiveSkillBase", &SetBonusAsset::passiveSkillBase);
}

void EquipmentSetAsset::Describe(engine::Description<EquipmentSetAsset>& d) {
  d.Needed("name", &EquipmentSetAsset::name)
      .NamesText()
      .Needed("equipmentItemBases", &EquipmentSetAsset::equipmentItemBases)
      .Field("bonuses", &EquipmentSetAsset::bonuses);
}

void EquipmentSetsAsset::Describe(engine::Description<EquipmentSetsAsset>& d) {
  d.Field("setAssets", &EquipmentSetsAsset::setAssets);
}

// Pieces are counted by asset but listed by name. Two worn variants with the same name therefore
// share one highlighted line, yet count as two towards the bonuses.
std::string EquipmentSetAsset::GetDescriptionFor(const Player& player) const {
  const auto& equipment = Equipment::Of(player);
  std::set<const ItemAsset*> wornPieces;
  std::vector<std::string> names;  // without duplicates, because variants of a piece share a name
  std::set<std::string> wornNames;
  for (const auto& piece : equipmentItemBases) {
    if (equipment.HasItem(*piece)) {
      wornPieces.insert(piece.Get());
      wornNames.insert(piece->Name());
    }
    // The class limits only which names are listed. A worn piece has already been counted above.
    // Searching a vector keeps the order of the set, which std::set would replace with
    // alphabetical order.
    if (piece->CanUse(player.Class()) && !Contains(names, piece->Name())) {
      names.push_back(piece->Name());
    }
  }
  std::string text = halfLine + Heading(name);
  for (const auto& each : names) {
    text += Shine(wornNames.contains(each), Localize(each)) + "\n";
  }
  text += Heading("Bonuses");
  for (const SetBonusAsset& bonus : bonuses) {
    if (&bonus != &bonuses.front()) text += "\n";
    text += Shine(std::ssize(wornPieces) >= bonus.requiredAmount,
                  "(" + std::to_string(bonus.requiredAmount) +
                      "): " + bonus.passiveSkillBase->GetDescriptionNoColor());
  }
  return text;
}

// Skills are created in the order of the bonuses. GetPassives relies on this when it uses one
// index for both lists.
EquipmentSet::EquipmentSet(const EquipmentSetAsset& ownAsset) : asset(&ownAsset) {
  for (const auto& bonus : asset->Bonuses()) {
    passives.push_back(bonus.passiveSkillBase->GetInstance());
  }
}

EquipmentSet::Passives EquipmentSet::GetPassives(const std::vector<const ItemAsset*>& worn) const {
  // With pieces A, B and C in the set and A, A and B worn, this holds two pieces. A bonus for two
  // is earned, one for three isn't.
  std::set<const ItemAsset*> pieces;
  for (const auto& piece : asset->EquipmentItemBases()) {
    if (Contains(worn, piece.Get())) pieces.insert(piece.Get());
  }
  Passives earned;
  for (std::size_t i = 0; i < passives.size(); ++i) {
    // Bonuses are tested independently, so a higher one doesn't replace a lower one.
    if (std::ssize(pieces) >= asset->Bonuses()[i].requiredAmount) earned.push_back(passives[i]);
  }
  return earned;
}

std::string SetPart::GetDescription() const {
  const Player* player = Player::Current();
  // Without a current player there is nobody whose pieces could be highlighted, so the text stays
  // empty.
  return player ? setAsset->GetDescriptionFor(*player) : "";
}

PassiveSkillsContainer::PassiveSkillsContainer(
    const std::vector<engine::Ref<PassiveSkillAsset>>& assets)
    : passiveSkills(GetInstances(assets)) {}

std::string PassiveSkillsContainer::GetDescription() const {
  std::string text;
  // The first skill also starts with a line break, so the result can be appended directly to other
  // text.
  for (const auto& passive : passiveSkills) text += "\n" + passive->GetDescription();
  return text;
}

}  // namespace game
