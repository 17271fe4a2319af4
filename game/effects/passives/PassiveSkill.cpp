#include "game/effects/passives/PassiveSkill.h"

#include <stdexcept>

#include "game/characters/actors/Character.h"

namespace game {

void PassiveSkill::Initialize(Character& character) {
  if (initialized) throw std::logic_error("This passive skill has been already initialized!");
  owner = &character;
  OnInitialize();
  initialized = true;
}

void PassiveSkill::Update(float deltaTime) {
  if (initialized) OnUpdate(deltaTime);
}

void PassiveSkill::Terminate() {
  if (!initialized) throw std::logic_error("This passive skill has NOT been initialized yet!");
  OnTerminate();
  owner = nullptr;
  initialized = false;
}

}  // namespace game
