#pragma once

#include "engine/content/Template.h"
#include "game/core/Registry.h"

namespace game {

class CurrencyWorld;
class ItemDropHolder;

// What lies on the ground, whoever drops it.
class LootFiles : public Registry<LootFiles> {
 public:
  engine::TemplateOf<ItemDropHolder> ItemDropHolderTemplate;
  engine::TemplateOf<CurrencyWorld> CurrencyWorldTemplate;

  static void Describe(engine::Description<LootFiles>& d);
};

}  // namespace game
