#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "game/characters/actors/IPlayerPart.h"
#include "game/skills/manager/SkillSlot.h"

namespace game {

class Character;

// A skill of the character's class, and the level that opens it.
struct ClassSkill {
  engine::Ref<game::Skill> skill;
  int requiredLvl = 1;

  static void Describe(engine::Description<ClassSkill>& d);
};

// The skills of the player's character: which it has, which are learned and how well, which lie in
// the five slots, and the points to improve them with. Every change is saved at once.
class ActiveSkillsManager : public engine::Component, public IPlayerPart {
 public:
  static constexpr std::size_t slotsCount = 5;

  // Once, when the character wakes. The keys are those of its records in the settings store.
  void Initialize(Character& newOwner, const std::string& newPointsKey,
                  const std::string& learnedDataKey, const std::string& selectedDataKey);

  Step JoinsAt() const override { return Step::Skills; }
  void Join(Player& player) override;

  // In the order of the screen.
  const std::vector<ClassSkill>& ClassSkills() const { return classSkills; }
  // Those that every character of the class carries beside them, such as the dash.
  const std::vector<engine::Ref<Skill>>& OtherSkills() const { return otherSkills; }
  // Everything that the character has or may learn.
  const std::vector<engine::Ref<Skill>>& AllSkills() const { return allSkills; }
  std::array<SkillSlot, slotsCount>& SkillSlots() { return skillSlots; }

  // Pays for the next rank. False when that isn't possible.
  bool TryUpgradeSkill(Skill* skill);
  // Puts it into a free slot; the first is the last to be taken.
  bool TryEquipSkill(Skill& skill);
  // Learns all that this level opens.
  void OpenSkillOnCharLvl(int lvl);

  int Points() const { return points; }
  void AddPoints(int amount);
  void RemovePoints(int amount);
  void ChangePoints(int newPoints);
  void LoadPoints();
  engine::Event<> PointsChanged;

  void SaveLearnedSkills() const;
  void SaveSelectedSkills() const;

  static void Describe(engine::Description<ActiveSkillsManager>& d);

 private:
  void LoadRanks(const std::vector<engine::Ref<Skill>>& skills) const;
  void RefundRemovedSkills();
  void LoadSelectedSkills();
  bool Has(const Skill* skill) const;
  void Learn(Skill* skill);

  std::vector<ClassSkill> classSkills;
  std::vector<engine::Ref<Skill>> otherSkills;
  // Not shown until they are learned.
  std::vector<engine::Ref<Skill>> hiddenSkills;
  // No longer in the game. What was paid for them is given back.
  std::vector<engine::Ref<Skill>> removedSkills;

  std::vector<engine::Ref<Skill>> allSkills;
  engine::Ref<Character> owner;
  int points = 0;
  std::array<SkillSlot, slotsCount> skillSlots;
  std::string pointsKey;
  std::string learnedSkillsDataKey;
  std::string selectedSkillsDataKey;
};

}  // namespace game
