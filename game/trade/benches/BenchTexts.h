// Texts and prices that several workbenches show in the same way.
#pragma once

#include <string>
#include <vector>

#include "game/foundation/CurrencyType.h"

namespace game {

class ItemContainer;
class ModifiersChangePanel;
class PriceLine;
struct ItemAssetInfo;
struct VisualStatModifier;

inline constexpr const char* betterColor = "4AE015";
inline constexpr const char* worseColor = "F0404A";

// Example: InColor("14", betterColor) returns "<color=#4AE015>14</color>".
std::string InColor(const std::string& text, const char* color);
// Adds one line for each stat. It shows the current value, and in the given color what this value
// becomes when it is multiplied by "factor". If color is null, the lines show only the current
// values.
void ShowGrowth(ModifiersChangePanel& panel, const std::vector<VisualStatModifier>& modifiers,
                float factor, const char* color);
void ShowPrice(PriceLine& line, CurrencyType currency, int amount);
// Adds nothing if the price is 0.
void ShowPrice(PriceLine& line, const ItemAssetInfo& price);
// If the price is paid with an item, adds how many pieces of that item are in the bag. Adds nothing
// for currencies, because the bag shows them anyway.
void ShowOwned(PriceLine& line, const ItemAssetInfo& price, const ItemContainer& bag);
// Adds what the player gets back, with a plus sign in front.
void ShowRefund(PriceLine& line, const ItemAssetInfo& refund);

}  // namespace game
