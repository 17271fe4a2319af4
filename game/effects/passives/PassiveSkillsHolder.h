#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/object/Ref.h"

namespace game {

class Character;
class PassiveSkill;

// The passive skills that run on one character, in the order in which they were added. Each runs
// from being added to being removed.
class PassiveSkillsHolder {
 public:
  using List = std::vector<std::shared_ptr<PassiveSkill>>;

  explicit PassiveSkillsHolder(Character& holdersOwner) : owner(holdersOwner) {}

  void Add(std::shared_ptr<PassiveSkill> passiveSkill);
  void AddRange(const List& added);
  // The last occurrence of this very one; nothing when it isn't there.
  void Remove(const PassiveSkill& passiveSkill);
  void RemoveRange(const List& removed);

  // Remembers who brought them, so that all of them can leave together.
  void AddRange(const List& added, const engine::Tracked& source);
  void RemoveFromSource(const engine::Tracked& source);

  // One that is added meanwhile begins with the next frame.
  void Update(float deltaTime);

  const List& PassiveSkills() const { return passiveSkills; }

 private:
  struct Source {
    engine::Identity source;
    List passives;
  };

  Character& owner;
  List passiveSkills;
  std::vector<Source> sources;
};

}  // namespace game
