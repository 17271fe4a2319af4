/*
 * Makes numbers and text depend on the current hero's level, which PlayerLevel looks up on each
 * call and AmountByLevel feeds into its curve.
 */
#include "game/items/PlayerLevel.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Formulas.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"

namespace game {

ENGINE_CLASS(PlayerLevel);
ENGINE_CLASS(AmountByLevel);

int PlayerLevel::GetInt() const {
  const Player* player = Player::Current();
  return player ? player->Lvl() : 1;
}

int AmountByLevel::GetInt() const {
  const int exact = ToInt(Follow(curve, static_cast<float>(PlayerLevel().GetInt())));
  // Finds the unit that leaves at most two leading digits, then rounds to it. 1249 gives unit 100
  // and becomes 1200; 996 gives unit 10 and becomes 1000. Below 100 the unit stays 1 and the
  // amount is unchanged.
  int unit = 1;
  while (exact / unit >= 100) unit *= 10;
  return (exact + unit / 2) / unit * unit;
}

void AmountByLevel::Describe(engine::Description<AmountByLevel>& d) {
  d.Needed("curve", &AmountByLevel::curve);
}

std::string DescribeRequiredLevel(int lvl) {
  constexpr engine::Color red{0.94f, 0.25f, 0.29f}, white{1, 1, 1};
  // Without a current hero, nothing counts as missing and the level is white.
  const bool missing = Player::Current() && Player::Current()->Lvl() < lvl;
  return Replace(Localize("RequiredLevelBlock"), "{lvl}",
                 Format("<color=#{0}>{1}</color>", GetHex(missing ? red : white), lvl));
}

}  // namespace game
