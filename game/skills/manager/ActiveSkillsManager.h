#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "game/characters/actors/IPlayerPart.h"
#include "game/skills/manager/SkillSlot.h"

namespace game {

class Character;

// A skill of the character's class, and the level at which the character learns it.
struct ClassSkill {
  engine::Ref<game::Skill> skill;
  int requiredLvl = 1;

  static void Describe(engine::Description<ClassSkill>& d);
};

// Manages the skills of the player's character: which skills the character has, their ranks, which
// of them are in the five slots, and the points that the player can spend on higher ranks. Saves
// each change at once.
class ActiveSkillsManager : public engine::Component, public IPlayerPart {
 public:
  static constexpr std::size_t slotsCount = 5;

  // Called once, when the character is created. The keys say where in the key-value store the
  // character's points, learned skills and selected skills are saved.
  void Initialize(Character& newOwner, const std::string& newPointsKey,
                  const std::string& learnedDataKey, const std::string& selectedDataKey);

  Step JoinsAt() const override { return Step::Skills; }
  void Join(Player& player) override;

  // The class skills, in the order in which the skill screen shows them.
  const std::vector<ClassSkill>& ClassSkills() const { return classSkills; }
  // Skills that every character of the class has besides the class skills, such as the dash.
  const std::vector<engine::Ref<Skill>>& OtherSkills() const { return otherSkills; }
  // All skills that the character has or can learn.
  const std::vector<engine::Ref<Skill>>& AllSkills() const { return allSkills; }
  std::array<SkillSlot, slotsCount>& SkillSlots() { return skillSlots; }

  // Pays skill points for the skill's next rank, and gives the skill this rank. Returns false if
  // that isn't possible.
  bool TryUpgradeSkill(Skill* skill);
  // Puts the skill into a free slot. The first slot is used only if no other slot is free. Returns
  // false if all slots are taken.
  bool TryEquipSkill(Skill& skill);
  // Learns all class skills that need at most this level.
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
  // Skills that the player doesn't see before they are learned.
  std::vector<engine::Ref<Skill>> hiddenSkills;
  // Skills that are no longer in the game. The player gets back the points spent on them.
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
