#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/StatName.h"

namespace game {

class Character;
class PassiveSkillAsset;

// Lists the passive skills that a character's attributes unlock. Each of the four attributes has a
// row of passive skills. Every ten points of an attribute unlock one more skill of its row. The
// list is only for a screen that shows it: the character doesn't get these passive skills from
// here.
class PassiveSkillsManager : public engine::Component {
 public:
  using Passives = std::vector<engine::Ref<PassiveSkillAsset>>;

  void Initialize(Character& player);

  const Passives& StrengthPassives() const { return strengthSkillBases; }
  const Passives& StaminaPassives() const { return staminaSkillBases; }
  const Passives& DexterityPassives() const { return dexteritySkillBases; }
  const Passives& IntelligencePassives() const { return intelligenceSkillBases; }

  // Returns the passive skills of a row that the owner's attribute unlocks. These are always the
  // first ones of the row.
  Passives GetAvailablePassives(StatName attribute, const Passives& row) const;

  // Raised at the end of a frame in which an attribute has changed.
  engine::Event<> Changed;

  static void Describe(engine::Description<PassiveSkillsManager>& d);

 private:
  void GatherPassivesDelayed();
  void GatherPassives() { Changed(); }

  Passives strengthSkillBases;
  Passives staminaSkillBases;
  Passives dexteritySkillBases;
  Passives intelligenceSkillBases;
  engine::Ref<Character> owner;
};

}  // namespace game
