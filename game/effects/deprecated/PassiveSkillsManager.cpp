/*
 * Works out how many passive skills of a row an attribute unlocks, and announces attribute
 * changes. A change to one of the four attributes queues GatherPassives, which raises Changed.
 * Initialize has to run before GetAvailablePassives, which reads the owner's stats.
 */
#include "game/effects/deprecated/PassiveSkillsManager.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/foundation/FrameHelpers.h"

namespace game {

ENGINE_CLASS(PassiveSkillsManager);

void PassiveSkillsManager::Describe(engine::Description<PassiveSkillsManager>& d) {
  d.Field("strengthSkillBases", &PassiveSkillsManager::strengthSkillBases)
      .Field("staminaSkillBases", &PassiveSkillsManager::staminaSkillBases)
      .Field("dexteritySkillBases", &PassiveSkillsManager::dexteritySkillBases)
      .Field("intelligenceSkillBases", &PassiveSkillsManager::intelligenceSkillBases);
}

void PassiveSkillsManager::Initialize(Character& player) {
  owner = &player;
  for (StatName name :
       {StatName::Strength, StatName::Stamina, StatName::Dexterity, StatName::Intelligence}) {
    Stats& stats = owner->Stats();
    // Makes sure that the stat exists, since the next line uses the result of GetStat right away.
    stats.TryAddStat(name);
    stats.GetStat(name)->ValueChanged.Add(this, &PassiveSkillsManager::GatherPassivesDelayed);
  }
}

// Waits for the end of the frame, because several attributes often change together.
void PassiveSkillsManager::GatherPassivesDelayed() {
  WaitTillNextFrame::Add({this, &PassiveSkillsManager::GatherPassives});
}

PassiveSkillsManager::Passives PassiveSkillsManager::GetAvailablePassives(
    StatName attribute, const Passives& row) const {
  constexpr int pointsForEach = 10;
  // A negative value has to become 0 here: -15 / 10 is -1, which as a std::size_t would be huge
  // and unlock the whole row.
  int points = std::max(static_cast<int>(owner->Stats().GetStatValue(attribute)), 0);
  // With 37 points, a row of five gives 3 and a row of two gives 2.
  auto count = std::min(row.size(), static_cast<std::size_t>(points / pointsForEach));
  return {row.begin(), row.begin() + static_cast<std::ptrdiff_t>(count)};
}

}  // namespace game
