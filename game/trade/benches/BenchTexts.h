// What several benches show alike.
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

// "<color=#4AE015>14</color>"
std::string InColor(const std::string& text, const char* color);
// A line for each stat, and what it will be when all grow by this factor. Without a colour, as
// they are.
void ShowGrowth(ModifiersChangePanel& panel, const std::vector<VisualStatModifier>& modifiers,
                float factor, const char* color);
void ShowPrice(PriceLine& line, CurrencyType currency, int amount);
// Nothing for an empty one.
void ShowPrice(PriceLine& line, const ItemAssetInfo& price);
// How many of it there are in the bag, behind such a price. Money shows below the bag anyway.
void ShowOwned(PriceLine& line, const ItemAssetInfo& price, const ItemContainer& bag);
// What one gets back, with a plus before it.
void ShowRefund(PriceLine& line, const ItemAssetInfo& refund);

}  // namespace game
