#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/object/Ref.h"

namespace game {

class Character;
class PassiveSkill;

// Holds the passive skills of one character, in the order in which they were added. A passive skill
// runs from being added until being removed.
class PassiveSkillsHolder {
 public:
  using List = std::vector<std::shared_ptr<PassiveSkill>>;

  explicit PassiveSkillsHolder(Character& holdersOwner) : owner(holdersOwner) {}

  void Add(std::shared_ptr<PassiveSkill> passiveSkill);
  void AddRange(const List& added);
  // Removes exactly this object, not an equal one. Does nothing if the holder doesn't contain the
  // object.
  void Remove(const PassiveSkill& passiveSkill);
  void RemoveRange(const List& removed);

  // Also remembers the source of these passive skills, such as an item, so that RemoveFromSource
  // can remove all of them together.
  void AddRange(const List& added, const engine::Tracked& source);
  void RemoveFromSource(const engine::Tracked& source);

  // A passive skill that is added during an update gets its first update in the next frame.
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
