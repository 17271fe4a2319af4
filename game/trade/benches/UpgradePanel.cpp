/*
 * Offers an upgrade for items in the bag and carries it out in a window that compares the item
 * with its upgraded form. When actions for an item are asked for, OfferUpgrade remembers the item
 * and may add an action that leads to Open. Open stores the current item and fills the window from
 * its recipe, and Upgrade then works on that stored item. Open and Upgrade both need an existing
 * JewelleryUpgrader.
 */
#include "game/trade/benches/UpgradePanel.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/NumberReferences.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/screens/ChangeLines.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/items/screens/ItemWindows.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/trade/recipes/JewelleryUpgrader.h"

namespace game {

ENGINE_CLASS(UpgradeIngredientTranslation);
ENGINE_CLASS(UpgradePanel);

namespace {

// The item must not be null, as its name and rarity are read here.
void ShowItem(InspectableItemTranslation& tile, engine::Label& name,
              const std::shared_ptr<ItemInstance>& item) {
  tile.SetTranslation(item);
  name.SetText(ColorString(item->LocalizedName(), item->Rarity()->Color()));
}

}  // namespace

void UpgradeIngredientTranslation::Describe(engine::Description<UpgradeIngredientTranslation>& d) {
  d.Needed("itemTranslation", &UpgradeIngredientTranslation::itemTranslation)
      .Needed("amountText", &UpgradeIngredientTranslation::amountText);
}

void UpgradeIngredientTranslation::Translate(const ItemAssetInfo& info, int have) {
  constexpr engine::Color red{1, 0, 0};
  constexpr engine::Color green{0, 1, 0};
  itemTranslation->SetTranslation(info.itemBase->GetItemInstance());
  auto shortened = [](int amount) { return NumberToStringK(static_cast<float>(amount)); };
  // The colour depends on the exact amounts, not on the shortened texts, so it is right even where
  // both shorten to the same text. Having 3 of 5 gives a red 3, and having 5 of 5 a green 5.
  amountText->SetText(ColorString(shortened(have), have < info.Amount() ? red : green) + " / " +
                      shortened(info.Amount()));
}

void UpgradePanel::Describe(engine::Description<UpgradePanel>& d) {
  d.Base<Window>()
      .Needed("currentItemTranslation", &UpgradePanel::currentItemTranslation)
      .Needed("nextItemTranslation", &UpgradePanel::nextItemTranslation)
      .Needed("currentItemNameText", &UpgradePanel::currentItemNameText)
      .Needed("nextItemNameText", &UpgradePanel::nextItemNameText)
      .Needed("gain", &UpgradePanel::gain)
      .Needed("ingredientTranslationTemplate", &UpgradePanel::ingredientTranslationTemplate)
      .Needed("ingredientContent", &UpgradePanel::ingredientContent)
      .Needed("upgradeButton", &UpgradePanel::upgradeButton)
      .Field("upgradedSounds", &UpgradePanel::upgradedSounds)
      .Method("Upgrade", &UpgradePanel::Upgrade);
}

void UpgradePanel::Initialize(Player&) {
  // Subscribed here and not in Open, because the offer is what leads the player to this window.
  InteractableItemWindow::ActionsAskedEvent.Add(this, &UpgradePanel::OfferUpgrade);
}

void UpgradePanel::OfferUpgrade(const std::shared_ptr<Item>& item, Player& player,
                                Actions& actions) {
  // The action below carries no item, so the item is remembered here. Each new request replaces
  // it, and an item that is not an ItemInstance leaves it null.
  offeredItem = std::dynamic_pointer_cast<ItemInstance>(item);
  const auto& upgrader = JewelleryUpgrader::Instance();
  if (upgrader && upgrader->IsUpgradable(offeredItem.get()) &&
      PlayerItems::Of(player).Inventory().Contains(*item)) {
    actions.push_back({"Upgrade", {this, &UpgradePanel::OpenOffered}});
  }
}

void UpgradePanel::Open(const std::shared_ptr<ItemInstance>& itemToUpgrade) {
  const JewelleryUpgrader& upgrader = *JewelleryUpgrader::Instance();
  const UpgradeRecipe* recipe = upgrader.TryGetUpgradeRecipe(itemToUpgrade.get());
  // Without a recipe, the method leaves before changing anything, so the window and the current
  // item stay as they were.
  if (!recipe) return;
  Player& player = *Player::Current();
  // Must be set before the steps below: ShowGain and the count of ingredients both read it.
  currentItem = itemToUpgrade;
  ShowItem(*currentItemTranslation, *currentItemNameText, currentItem);
  // This result serves as a preview for the tile and the gain. Upgrade gets its item from
  // TryUpgrade instead.
  const auto next = recipe->MakeResult(*currentItem);
  ShowItem(*nextItemTranslation, *nextItemNameText, next);
  ShowGain(*next, player);
  ingredientTranslations.Show(recipe->IngredientAssets(), [&](auto& row, const auto& each) {
    row.Translate(each, JewelleryUpgrader::CountFor(*currentItem, *each.Asset(), player));
  });
  upgradeButton->SetInteractable(upgrader.CanUpgrade(currentItem.get(), player));
  Window::Open();
}

void UpgradePanel::ShowGain(const ItemInstance& next, const Player& player) {
  // Cleared before the casts are checked, so that an item that isn't equipment shows no lines left
  // from the previous one.
  gain->Clear();
  auto* from = dynamic_cast<const EquipmentItem*>(currentItem.get());
  auto* to = dynamic_cast<const EquipmentItem*>(&next);
  if (!from || !to) return;
  constexpr engine::Color better = engine::Color::Hex(0x4AE015);
  constexpr engine::Color tooHigh = engine::Color::Hex(0xF0404A);
  gain->AddLine(Localize("Lvl"), std::to_string(from->Lvl()),
                ColorString(std::to_string(to->Lvl()), to->CanUse(player) ? better : tooHigh));
  gain->AddLine(Localize("GearScore(Single)"), std::to_string(ToInt(from->GetTotalGearScore())),
                ColorString(std::to_string(ToInt(to->GetTotalGearScore())), better));
}

void UpgradePanel::Upgrade() {
  const JewelleryUpgrader& upgrader = *JewelleryUpgrader::Instance();
  const auto upgraded = upgrader.TryUpgrade(currentItem, *Player::Current());
  // After a failed attempt the window stays open and unchanged, and no sound is played.
  if (!upgraded) return;
  if (upgradedSounds) upgradedSounds->PlayRandom(1);
  // An item with further steps left goes straight into the next one, and Open then refreshes the
  // preview, the ingredient counts and the button. An item with two steps left reopens the window
  // after the first upgrade and closes it after the second.
  upgrader.IsUpgradable(upgraded.get()) ? Open(upgraded) : Close();
}

}  // namespace game
