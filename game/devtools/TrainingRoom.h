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

// Every object template with a skill, by its key below content/skills. A new one is there by
// itself.
std::vector<std::string> KeysOfAllSkills(engine::Assets& assets);

// Lets the player cast every skill there is, at any rank and as often as wanted, at whoever stands
// around, and weighs it: how long that took, and how many plain blows it was worth to each of them
// so far.
class TrainingRoom : public engine::Component {
 public:
  void Cast(const std::string& key);
  // One after the other, for photographs of them all. Those of the player's class come first.
  void CastNext();
  void SetRank(int newRank);  // and begin with the first again

  static void Describe(engine::Description<TrainingRoom>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  Skill& Learn(const std::string& key);
  // Everybody back to where they stood at first, whatever the last skill has done to them.
  void PutBack();

  engine::Ref<ButtonsBlock> skillButtons;
  engine::Ref<ButtonsBlock> rankButtons;
  engine::Ref<engine::Label> nextText;
  engine::Ref<engine::Label> weight;
  engine::Ref<Skill> weighed;
  float busy = 0;  // seconds that it has kept the player from anything else
  std::map<std::string, engine::Ref<Skill>> learned;
  std::vector<std::pair<engine::Ref<Character>, engine::Vector2>> places;
  std::size_t next = 0;
  int rank = 6;
};

}  // namespace game
