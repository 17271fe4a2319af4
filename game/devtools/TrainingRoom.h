#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Assets;
class Label;
}  // namespace engine

namespace game {

class ButtonsBlock;
class Character;
class Skill;

// The keys of all object templates below content/skills that contain a Skill.
std::vector<std::string> KeysOfAllSkills(engine::Assets& assets);

// Lets the player cast every skill of the game at any rank on the characters of the scene, without
// waiting for cooldown or mana. After each cast, shows how strong the skill is: how long the cast
// kept the player from other actions, and how much health each character has lost, counted in basic
// attacks.
class TrainingRoom : public engine::Component {
 public:
  void Cast(const std::string& key);
  // Casts the next skill of the list, so that a script can take screenshots of all. The skills of
  // the player's own class come first.
  void CastNext();
  // Sets the rank for all further casts. CastNext then begins with the first skill again.
  void SetRank(int newRank);

  static void Describe(engine::Description<TrainingRoom>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  Skill& Learn(const std::string& key);
  // Undoes what the last skill has done: moves all characters back to where they stood at first,
  // heals them, and removes summoned creatures and mines.
  void PutBack();

  engine::Ref<ButtonsBlock> skillButtons;
  engine::Ref<ButtonsBlock> rankButtons;
  engine::Ref<engine::Label> nextText;
  engine::Ref<engine::Label> weight;
  engine::Ref<Skill> weighed;
  float busy = 0;  // seconds for which the cast has kept the player from other actions
  std::map<std::string, engine::Ref<Skill>> learned;
  std::vector<std::pair<engine::Ref<Character>, engine::Vector2>> places;
  std::size_t next = 0;
  int rank = 6;
};

}  // namespace game
