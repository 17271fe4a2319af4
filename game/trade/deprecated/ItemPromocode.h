#pragma once

#include <string>
#include <vector>

#include "engine/content/Enum.h"
#include "game/items/ItemAssetInfo.h"
#include "game/trade/promocodes/Promocode.h"

namespace game {

class Player;

ENGINE_ENUM(CodeType, int, Production, Developement);

// A promo code as an asset of its own. Replaced by the list of RemotePromocodes.
class ItemPromocode : public engine::Asset {
 public:
  CodeType Type() const { return type; }
  const std::string& Hash() const { return hash; }
  ApplyCallback TryUse(Player& user) const;

  static void Describe(engine::Description<ItemPromocode>& d);

 private:
  CodeType type{};
  std::string hash;
  std::vector<ItemAssetInfo> itemBasesInfo;
};

}  // namespace game
