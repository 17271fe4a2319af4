#pragma once

namespace game {

class Player;

// Implemented by components that belong to the hero and come along to every location, such as the
// equipment or the quest log. They are on the hero's object or below it. Player::Awake sets the
// hero's level and own stats, and then calls Join.
class IPlayerPart {
 public:
  // The order in which Join is called. A part can use everything that the parts of earlier steps
  // have set up.
  enum class Step { Items, Potions, Pet, Skills, Equipment, AutoCollect, SkillTree, Quests };

  virtual ~IPlayerPart() = default;
  virtual Step JoinsAt() const = 0;
  virtual void Join(Player& player) = 0;
};

}  // namespace game
