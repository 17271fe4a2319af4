#include "game/items/PlayerLevel.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"

namespace game {

ENGINE_CLASS(PlayerLevel);

int PlayerLevel::GetInt() const {
  const Player* player = Player::Current();
  return player ? player->Lvl() : 1;
}

}  // namespace game
