// The items that the player pays to use a LocationInteractable. In the present content files
// everything is free.
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/world/interaction/LocationInteractable.h"
#include "game/world/interaction/Payment.h"

namespace game {
namespace {

class ItemRequirement : public IInteractRequirement {
 public:
  bool TryFulfill(Player& player) const override { return TryPay(player, {price}); }

  static void Describe(engine::Description<ItemRequirement>& d) {
    d.Base<IInteractRequirement>().Field("price", &ItemRequirement::price);
  }

 private:
  ItemAssetInfo price;
};
ENGINE_CLASS(ItemRequirement);

class ItemsRequirement : public IInteractRequirement {
 public:
  bool TryFulfill(Player& player) const override { return TryPay(player, prices); }

  static void Describe(engine::Description<ItemsRequirement>& d) {
    d.Base<IInteractRequirement>().Needed("prices", &ItemsRequirement::prices);
  }

 private:
  std::vector<ItemAssetInfo> prices;
};
ENGINE_CLASS(ItemsRequirement);

}  // namespace
}  // namespace game
