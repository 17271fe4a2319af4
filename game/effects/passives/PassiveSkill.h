#pragma once

#include <string>

#include "engine/object/Ref.h"

namespace game {

class Character;

// A lasting rule for one character: a bonus, a change of its hits, an aura. Runs from Initialize to
// Terminate and can then be started again. A kind takes back in OnTerminate all that it did.
class PassiveSkill : public engine::Tracked {
 public:
  virtual ~PassiveSkill() = default;

  // For PassiveSkillsHolder only.
  void Initialize(Character& character);
  void Update(float deltaTime);
  void Terminate();

  bool Running() const { return initialized; }
  Character& Owner() const { return *owner; }
  virtual std::string GetDescription() const { return ""; }

 protected:
  virtual void OnInitialize() = 0;
  virtual void OnTerminate() = 0;
  virtual void OnUpdate(float /*deltaTime*/) {}

 private:
  engine::Ref<Character> owner;
  bool initialized = false;
};

}  // namespace game
