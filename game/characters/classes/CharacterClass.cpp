/*
 * Matches equipment types and classes by linear search through lists filled from content. A search
 * for an asset compares addresses, so it finds only that very object, while a search for an
 * enumeration value accepts any entry that carries the value. An empty list matches nothing.
 */
#include "game/characters/classes/CharacterClass.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(CharacterClass);
ENGINE_CLASS(CharacterClasses);

void CharacterClass::Describe(engine::Description<CharacterClass>& description) {
  description.Base<DataAssetWithId>()
      .Field("enum", &CharacterClass::value)
      .Field("name", &CharacterClass::name)
      .Field("equipmentTypes", &CharacterClass::equipmentTypes);
}

bool CharacterClass::CanUse(const EquipmentType& type) const {
  return std::ranges::any_of(equipmentTypes, [&](const auto& each) { return each.Get() == &type; });
}

void CharacterClasses::Describe(engine::Description<CharacterClasses>& description) {
  description.Field("classes", &CharacterClasses::classes);
}

bool CharacterClasses::Contains(const CharacterClass& characterClass) const {
  return std::any_of(classes.begin(), classes.end(),
                     [&](const auto& each) { return each.Get() == &characterClass; });
}

// Skips empty references, because reading the value needs an existing asset.
bool CharacterClasses::Contains(Class characterClass) const {
  return std::any_of(classes.begin(), classes.end(),
                     [&](const auto& each) { return each && each->Enum() == characterClass; });
}

// Needs a list without empty references, since it reads each entry's value. A class that is listed
// twice also appears twice in the result.
std::vector<std::string> CharacterClasses::GetLocalizedClasses() const {
  std::vector<std::string> texts;
  for (const auto& each : classes) texts.push_back(Localize(each->Enum()));
  return texts;
}

}  // namespace game
