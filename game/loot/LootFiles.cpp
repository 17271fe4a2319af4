/*
 * Declares the loot assets: both pickup templates are needed, but StoneWorthFormula may be left
 * out, and DropManager::Fits then sets no price limit.
 */
#include "game/loot/LootFiles.h"

#include "engine/content/Describe.h"
#include "game/characters/stats/Formulas.h"
#include "game/loot/pickups/CurrencyWorld.h"
#include "game/loot/pickups/ItemDropHolder.h"

namespace game {

ENGINE_CLASS(LootFiles);

void LootFiles::Describe(engine::Description<LootFiles>& d) {
  d.Needed("ItemDropHolderTemplate", &LootFiles::ItemDropHolderTemplate)
      .Needed("CurrencyWorldTemplate", &LootFiles::CurrencyWorldTemplate)
      .Field("StoneWorthFormula", &LootFiles::StoneWorthFormula);
}

}  // namespace game
