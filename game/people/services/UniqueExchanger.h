#pragma once

#include <string>
#include <vector>

#include "engine/content/AssetFolder.h"
#include "game/people/InteractAction.h"
#include "game/trade/benches/IUniqueExchanger.h"

namespace game {

class ItemAsset;

// Takes unique gear from the player, and pays with pieces of currencyAsset. Gems and cards that are
// inserted in the gear return to the player.
class UniqueExchanger : public InteractAction, public IUniqueExchanger {
 public:
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  bool IsExcluded(const Item& item) const override;
  bool CanBeExchanged(const Item& item, ItemAssetInfo& price) const override;
  void TryExchange(Player& player, const std::vector<std::shared_ptr<Item>>& items) override;

  static void Describe(engine::Description<UniqueExchanger>& d);

 private:
  // The localization key of the button in the NPC's window.
  std::string intecationName = "ExchangeUniqueGear";
  engine::Ref<engine::Sprite> icon;
  engine::Ref<ItemAsset> currencyAsset;
  engine::AssetFolder<ItemAsset> excludedAssets;
};

}  // namespace game
