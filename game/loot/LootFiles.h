#pragma once

#include "engine/content/Template.h"
#include "game/core/Registry.h"

namespace game {

class CurrencyWorld;
class ItemDropHolder;
template <class Input>
class Formula;

// Data that all loot shares: the templates of items and money on the ground, and the limit for the
// price of gems and runes.
class LootFiles : public Registry<LootFiles> {
 public:
  engine::TemplateOf<ItemDropHolder> ItemDropHolderTemplate;
  engine::TemplateOf<CurrencyWorld> CurrencyWorldTemplate;
  // The highest price in gold of the gems and runes that a monster or chest of a certain level can
  // drop. If null, there is no limit.
  engine::Ref<Formula<int>> StoneWorthFormula;

  static void Describe(engine::Description<LootFiles>& d);
};

}  // namespace game
