// Additional loot for chests in realms. No file in content/ uses it.
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/Chanceable.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/loot/DeathDrops.h"
#include "game/loot/IAdditionalDrops.h"
#include "game/loot/ILootLocation.h"

namespace game {
namespace {

// Rolls each drop independently of the others. Leaves out items that the player's class can't use.
class AdditionalDropsIndependent : public engine::Component, public IAdditionalDrops {
 public:
  // The factor stays 1 unless the drops scale with difficulty. If they do, it comes from the
  // DropQuality feature of the current location, and it is 0 when there is no location.
  std::vector<engine::Ref<ItemAsset>> Roll(const Player& player) override {
    float factor = 1;
    if (scale == DifficultyInfluence::ScaleWithDifficulty) {
      const ILootLocation* place = ILootLocation::Current();
      factor = place ? FindFeature(place->Features(), LocationFeatureType::DropQuality).Coef() : 0;
    }
    std::vector<engine::Ref<ItemAsset>> rolled;
    for (const auto& drop : drops) {
      // The chance is rolled before the class is checked, so a success for an unusable item is
      // lost and doesn't pass to another drop.
      if (drop.Roll(factor) && ClassMethods::Filter(player.Class(), *drop.element)) {
        rolled.push_back(drop.element);
      }
    }
    return rolled;
  }

  static void Describe(engine::Description<AdditionalDropsIndependent>& d) {
    d.Needed("dropper", &AdditionalDropsIndependent::dropper)
        .Field("scale", &AdditionalDropsIndependent::scale)
        .Needed("drops", &AdditionalDropsIndependent::drops);
  }

 protected:
  // Registers this object with the dropper, which must be a component that implements IDropper: a
  // cast to a reference throws std::bad_cast if the type doesn't fit.
  void Awake() override { dynamic_cast<IDropper&>(*dropper).AddDrops(*this); }

 private:
  engine::Ref<engine::Component> dropper;
  DifficultyInfluence scale = DifficultyInfluence::ScaleWithDifficulty;
  std::vector<Chanceable<engine::Ref<ItemAsset>>> drops;
};
ENGINE_CLASS(AdditionalDropsIndependent);

// Gives one of its drops, even if the player's class can't use it.
class AdditionalDropsWeightables : public engine::Component, public IAdditionalDrops {
 public:
  // The player is ignored, and so is the difficulty: the choice depends on the weights alone.
  std::vector<engine::Ref<ItemAsset>> Roll(const Player&) override {
    // Returns early because there is no element to choose from an empty list.
    if (drops.empty()) return {};
    return {ChooseElement(drops)};
  }

  static void Describe(engine::Description<AdditionalDropsWeightables>& d) {
    d.Needed("dropper", &AdditionalDropsWeightables::dropper)
        .Field("drops", &AdditionalDropsWeightables::drops);
  }

 protected:
  // As above, the component must implement IDropper, or the cast throws as soon as this object
  // awakes.
  void Awake() override { dynamic_cast<IDropper&>(*dropper).AddDrops(*this); }

 private:
  engine::Ref<engine::Component> dropper;
  std::vector<Weightable<engine::Ref<ItemAsset>>> drops;
};
ENGINE_CLASS(AdditionalDropsWeightables);

}  // namespace
}  // namespace game
