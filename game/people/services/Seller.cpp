/*
 * Opens the shop window with either the shared shop or this seller's own copy of it.
 */
#include "game/people/services/Seller.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/trade/shops/Shop.h"
#include "game/trade/shops/ShopUI.h"

namespace game {

ENGINE_CLASS(Seller);

void Seller::Describe(engine::Description<Seller>& d) {
  d.Field("name", &Seller::name)
      .NamesText()
      .Field("color", &Seller::color)
      .Field("icon", &Seller::icon)
      .Needed("shop", &Seller::shop)
      .Field("createInstance", &Seller::createInstance);
}

void Seller::Awake() {
  // The copy is made once, when the component awakes, and not on each visit. So changes to its
  // stock last as long as this seller does. Without a copy, Interact falls back to the shared
  // shop.
  if (createInstance) shopInstance = shop->GetCopy();
}

IInteractable::Data Seller::InteractableData() const { return {Localize(name), color, icon}; }

void Seller::Interact(Player&) {
  if (auto* window = UserInterface::GetWindow<ShopUI>()) {
    window->Open(shopInstance ? *shopInstance : *shop);
  }
}

}  // namespace game
