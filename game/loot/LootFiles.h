#pragma once

#include "engine/content/Template.h"
#include "game/core/Registry.h"

namespace game {

class CurrencyWorld;
class ItemDropHolder;
template <class Input>
class Formula;

// What lies on the ground, whoever drops it, and how precious it is.
class LootFiles : public Registry<LootFiles> {
 public:
  engine::TemplateOf<ItemDropHolder> ItemDropHolderTemplate;
  engine::TemplateOf<CurrencyWorld> CurrencyWorldTemplate;
  // Up to which price gems and runes are treasures of a level. None: all of them.
  engine::Ref<Formula<int>> StoneWorthFormula;

  static void Describe(engine::Description<LootFiles>& d);
};

}  // namespace game
