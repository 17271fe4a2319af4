#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/Formulas.h"
#include "game/core/GlobalEvents.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"
#include "game/loot/DropManager.h"
#include "game/world/locations/LocationHooks.h"

namespace game {
namespace {

// Rewards the winner of a round: gold and crystals fly out, and some items of one kind go straight
// into the hero's inventory. The amounts grow with the level of the location and with the number of
// rounds won since the hero entered it.
class RoundReward : public engine::Component, public INeedAverageLocationLevel {
 public:
  void SetAverageLvl(int placeLvl) override { lvl = placeLvl; }
  void Throw() {
    ++thrown;
    const engine::Vector2 from = Object().Position();
    const auto times = static_cast<float>(thrown);
    DropManager::DropGold(currencyDropPower * times, lvl, from);
    DropManager::DropCrystals(currencyDropPower * times, lvl, from);
    const float amount = amountByLevel->Evaluate(static_cast<float>(lvl)) * times;
    if (amount >= 1) Give(ItemAssetInfo{itemBase, static_cast<int>(amount)}.GetItemInstance());
  }

  static void Describe(engine::Description<RoundReward>& d) {
    d.Field("currencyDropPower", &RoundReward::currencyDropPower)
        .Needed("itemBase", &RoundReward::itemBase)
        .Needed("amountByLevel", &RoundReward::amountByLevel)
        .Method("Throw", &RoundReward::Throw);
  }

 private:
  // Puts the items straight into the inventory: the next round begins too soon for the player to
  // look for them among the coins. If the inventory is full, the items drop to the ground.
  void Give(const std::shared_ptr<Item>& item) {
    const engine::Vector2 from = Object().Position();
    Player* winner = Player::Current();
    if (winner && PlayerItems::Of(*winner).Inventory().TryAddItem(item)) {
      GlobalEvents::CallItemPickedUp(*item, from);
    } else {
      DropManager::DropItem(item, from);
    }
  }

  float currencyDropPower = 1;
  engine::Ref<ItemAsset> itemBase;
  engine::Ref<Formula<float>> amountByLevel;
  int lvl = 1;
  int thrown = 0;
};
ENGINE_CLASS(RoundReward);

}  // namespace
}  // namespace game
