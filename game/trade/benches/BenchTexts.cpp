/*
 * Builds the coloured texts, prices and stat lines of the workbenches. ShowGrowth fills a panel
 * with stats through InColor, while the other functions add to a PriceLine. Both ShowPrice for
 * items and ShowOwned tell money from items by casting the asset to CurrencyItemBase, and
 * ShowRefund builds on ShowPrice.
 */
#include "game/trade/benches/BenchTexts.h"

#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/StatTexts.h"
#include "game/characters/stats/Stats.h"
#include "game/core/Localization.h"
#include "game/foundation/NumberReferences.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/containers/ItemContainer.h"
#include "game/items/money/Currencies.h"
#include "game/items/money/CurrencyItem.h"
#include "game/items/screens/ChangeLines.h"
#include "game/items/screens/PriceLine.h"

namespace game {

// Adds the # itself, so the color must be bare hex digits.
std::string InColor(const std::string& text, const char* color) {
  return std::string("<color=#") + color + ">" + text + "</color>";
}

void ShowGrowth(ModifiersChangePanel& panel, const std::vector<VisualStatModifier>& modifiers,
                float factor, const char* color) {
  for (const VisualStatModifier& each : modifiers) {
    // A value of 10 with factor 1.4 shows 10 and then 14. A value of 0 with an infinite factor
    // gives NaN, which is shown as 0 below.
    const float after = each.value * factor;
    panel.AddLine(GetIconCode(each.statName) + " " +
                      InColor(Localize(ToStringCached(each.statName)),
                              GetHex(GetColor(each.statName)).c_str()),
                  InColor(ToStringStatValue(each.value), GetHex(each.valueColor).c_str()),
                  color ? InColor(ToStringStatValue(std::isnan(after) ? 0 : after), color) : "");
  }
}

void ShowPrice(PriceLine& line, CurrencyType currency, int amount) {
  line.AddText(GetIconCode(currency) + " " + NumberToStringK(static_cast<float>(amount)),
               GetColor(currency));
}

void ShowPrice(PriceLine& line, const ItemAssetInfo& price) {
  // Comes before the asset is used, so a price of 0 needs no asset.
  if (price.Amount() <= 0) return;
  if (auto* money = dynamic_cast<const CurrencyItemBase*>(price.Asset())) {
    // Money is shown with the icon code and color of its currency. Other items have no such code,
    // so their icon is added as an image.
    return ShowPrice(line, money->CurrencyType(), price.Amount());
  }
  line.AddImage(price.Asset()->Icon(), {20, 20});
  line.AddText(NumberToStringK(static_cast<float>(price.Amount())));
}

void ShowOwned(PriceLine& line, const ItemAssetInfo& price, const ItemContainer& bag) {
  constexpr engine::Color quiet{0.73f, 0.67f, 0.6f}, tooFew{1, 0.49f, 0.42f};
  if (price.Amount() <= 0 || dynamic_cast<const CurrencyItemBase*>(price.Asset())) return;
  const int owned = bag.GetAmount(*price.Asset());
  line.AddText(Format(Localize("YouHave"), NumberToStringK(static_cast<float>(owned))),
               owned < price.Amount() ? tooFew : quiet);
}

void ShowRefund(PriceLine& line, const ItemAssetInfo& refund) {
  constexpr engine::Color green{0.56f, 0.83f, 0.42f};
  // Uses the same limit as ShowPrice, so that no lone plus sign appears when there is nothing to
  // give back.
  if (refund.Amount() > 0) line.AddText("+", green);
  ShowPrice(line, refund);
}

}  // namespace game
