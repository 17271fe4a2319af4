#pragma once

namespace game {

class Player;

// Something that a player owns and that goes wherever the player goes: a potion belt, equipment, a
// quest log. A component on the player's object or below it. It joins while the player wakes, when
// the player has its level and its own statistics.
class IPlayerPart {
 public:
  // The order in which they join: later ones may look at what earlier ones have brought.
  enum class Step { Items, Potions, Pet, Skills, Equipment, AutoCollect, SkillTree, Quests };

  virtual ~IPlayerPart() = default;
  virtual Step JoinsAt() const = 0;
  virtual void Join(Player& player) = 0;
};

}  // namespace game
