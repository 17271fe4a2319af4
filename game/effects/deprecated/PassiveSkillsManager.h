#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/StatName.h"

namespace game {

class Character;
class PassiveSkillAsset;

// Four rows of passive skills, one for each attribute. Every ten points of it open one more of its
// row. It only knows them, for a screen that shows them; nobody gets them from here.
class PassiveSkillsManager : public engine::Component {
 public:
  using Passives = std::vector<engine::Ref<PassiveSkillAsset>>;

  void Initialize(Character& player);

  const Passives& StrengthPassives() const { return strengthSkillBases; }
  const Passives& StaminaPassives() const { return staminaSkillBases; }
  const Passives& DexterityPassives() const { return dexteritySkillBases; }
  const Passives& IntelligencePassives() const { return intelligenceSkillBases; }

  // The first ones of a row, as many as the owner's attribute opens.
  Passives GetAvailablePassives(StatName attribute, const Passives& row) const;

  // An attribute has changed.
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
