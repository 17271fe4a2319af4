#include "engine/content/Describe.h"
#include "game/items/ItemAsset.h"
#include "game/loot/LootTree.h"

namespace game {
namespace {

// A group that gives the loot of one branch, or of none. Rolls the branches from the last to the
// first, so the rarest must be the last.
class QualityLootGroup : public LootProvider {
 public:
  static void Describe(engine::Description<QualityLootGroup>& d) {
    d.Base<LootProvider>().Needed("chanceables", &QualityLootGroup::chanceables);
  }

 protected:
  Items GetItemAssetsInternal(const LootRoll& roll) const override {
    for (auto branch = chanceables.rbegin(); branch != chanceables.rend(); ++branch) {
      if (branch->Roll(roll.random, roll.quality))
        return branch->element->GetItemAssets({roll.characterClass, roll.random, roll.level});
    }
    return {};
  }
  Items GetAllPossibleDropInternal(int level) const override {
    return game::GetAllPossibleDrop(chanceables, level);
  }

 private:
  LootChances chanceables;
};
ENGINE_CLASS(QualityLootGroup);

}  // namespace
}  // namespace game
