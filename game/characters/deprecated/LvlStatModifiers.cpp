/*
 * Turns saved attribute points into flat stat modifiers on the owner's Stats. The constructor
 * loads the data and applies it, and each later change goes through ApplyModifiers, which also
 * raises Changed. Spending a point changes only memory until Save is called, whereas Reset saves
 * by itself.
 */
#include "game/characters/deprecated/LvlStatModifiers.h"

#include "game/characters/stats/StatName.h"
#include "game/characters/stats/Stats.h"
#include "game/core/SaveKey.h"
#include "game/core/SavedRecords.h"

namespace game {
namespace {

const SaveKey pointsKey("LvlStatModifiersData", SaveKey::Kind::File);

}  // namespace

void LvlStatModifiers::Data::Describe(engine::Description<Data>& d) {
  d.Field("AvailablePoints", &Data::AvailablePoints)
      .Field("Strength", &Data::Strength)
      .Field("Stamina", &Data::Stamina)
      .Field("Dexterity", &Data::Dexterity)
      .Field("Intelligence", &Data::Intelligence);
}

// Members are initialized in the order of their declaration, so saveKey must stay declared before
// data, which is loaded with it.
LvlStatModifiers::LvlStatModifiers(const std::string& characterId, Stats& ownerStats)
    : saveKey(pointsKey.Of(characterId)), data(LoadObject<Data>(saveKey)), stats(ownerStats) {
  ApplyModifiers();
}

void LvlStatModifiers::AddModifier(int& attribute) {
  if (data.AvailablePoints <= 0) return;
  --data.AvailablePoints;
  ++attribute;
  ApplyModifiers();
}

void LvlStatModifiers::Reset() {
  data = {};
  // A character of level 5 gets 4 points, and one of level 1 gets none.
  data.AvailablePoints = stats.levels.Lvl() - 1;
  Save();
  ApplyModifiers();
}

void LvlStatModifiers::Save() const { SaveObject(saveKey, data); }

void LvlStatModifiers::ApplyModifiers() {
  // The earlier modifiers go first, or repeated calls would add up.
  for (const StatModifier& each : givenModifiers) stats.RemoveModifier(each);
  givenModifiers.clear();
  const std::pair<StatName, int> attributes[] = {{StatName::Strength, data.Strength},
                                                 {StatName::Stamina, data.Stamina},
                                                 {StatName::Dexterity, data.Dexterity},
                                                 {StatName::Intelligence, data.Intelligence}};
  for (const auto& [name, value] : attributes) {
    givenModifiers.emplace_back(name, static_cast<float>(value), ModifierType::Flat);
    stats.AddModifier(givenModifiers.back());
  }
  Changed();
}

}  // namespace game
