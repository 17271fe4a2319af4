/*
 * Builds the log entry for a received item from its localized name in the color of its rarity, the
 * amount and the icon; the info must name an item.
 */
#include "game/items/ItemMessages.h"

#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

LogMessage ItemReceivedMessage(const ItemAssetInfo& info) {
  const ItemAsset& asset = *info.Asset();
  std::string name = ColorString(Localize(asset.Name()), asset.Rarity()->Color());
  std::string text = Format(Localize("ItemReceived"), name);
  // A single piece gets no suffix.
  if (info.Amount() > 1) text += " x" + std::to_string(info.Amount());
  return {text, asset.Icon()};
}

}  // namespace game
