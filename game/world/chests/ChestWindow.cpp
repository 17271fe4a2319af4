/*
 * Fills a window from the ChestEventArgs of one chest and keeps them, because Click later needs
 * the action inside them. The window knows nothing of keys or loot rules: the action decides
 * whether the chest opens.
 */
#include "game/world/chests/ChestWindow.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/ItemTranslation.h"

namespace game {

ENGINE_CLASS(ChestWindow);

void ChestWindow::Describe(engine::Description<ChestWindow>& d) {
  d.Base<Window>()
      .Needed("lootPanel", &ChestWindow::lootPanel)
      .Needed("pricePanel", &ChestWindow::pricePanel)
      .Needed("priceCaption", &ChestWindow::priceCaption)
      .Field("ownedText", &ChestWindow::ownedText)
      .Method("Click", &ChestWindow::Click);
}

void ChestWindow::Open(ChestEventArgs chest) {
  args = std::move(chest);
  lootPanel->SetTranslation(
      BestFirst(ClassMethods::Filter(Player::Current()->Class(), args.PossibleDrops)));
  pricePanel->SetTranslation(args.PricesInfo);
  priceCaption->SetActive(!args.PricesInfo.empty());
  // ownedText is optional in the content files, unlike the two panels.
  if (ownedText) ShowOwned();
  Window::Open();
}

// Adds one text per price, in the order of the prices. The amounts are those at the time of
// opening the window.
void ChestWindow::ShowOwned() {
  const auto& bag = PlayerItems::Of(*Player::Current()).Inventory();
  std::string owned;
  for (const ItemAssetInfo& price : args.PricesInfo) {
    owned += Format(Localize("YouHave"), bag.GetAmount(*price.Asset())) + " ";
  }
  ownedText->SetText(owned);
}

// Needs an earlier Open, since an empty std::function throws when called.
void ChestWindow::Click() {
  if (args.InteractAction()) Close();
}

}  // namespace game
