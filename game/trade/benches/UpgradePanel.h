#pragma once

#include <memory>

#include "engine/content/Template.h"
#include "game/characters/actors/IPlayerView.h"
#include "game/foundation/ActionData.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

class InspectableItemTranslation;
class Item;
class ItemInstance;
class ModifiersChangePanel;
class SoundGroup;
struct ItemAssetInfo;

// Shows one ingredient of an upgrade, with the amount that the player has and the amount that is
// needed.
class UpgradeIngredientTranslation : public engine::Component {
 public:
  void Translate(const ItemAssetInfo& info, int have);

  static void Describe(engine::Description<UpgradeIngredientTranslation>& d);

 private:
  engine::Ref<InspectableItemTranslation> itemTranslation;
  engine::Ref<engine::Label> amountText;
};

// The window that upgrades a piece of jewellery to its next better form. A button in the window of
// the item opens it.
class UpgradePanel : public Window, public IPlayerView {
 public:
  void Initialize(Player& player) override;

  // Does nothing for an item that can't be upgraded.
  void Open(const std::shared_ptr<ItemInstance>& itemToUpgrade);
  void Upgrade();

  static void Describe(engine::Description<UpgradePanel>& d);

 protected:
  void OnClosed() override { currentItem = nullptr; }

 private:
  using Actions = std::vector<ActionData<Player>>;

  void OfferUpgrade(const std::shared_ptr<Item>& item, Player& player, Actions& actions);
  void OpenOffered(Player&) { Open(offeredItem); }
  // Shows how much the level and the gear score of a piece of equipment will grow. The new level is
  // red if the player's level is too low to wear the result.
  void ShowGain(const ItemInstance& next, const Player& player);

  engine::Ref<InspectableItemTranslation> currentItemTranslation;
  engine::Ref<InspectableItemTranslation> nextItemTranslation;
  engine::Ref<engine::Label> currentItemNameText;
  engine::Ref<engine::Label> nextItemNameText;
  engine::Ref<ModifiersChangePanel> gain;
  engine::TemplateOf<UpgradeIngredientTranslation> ingredientTranslationTemplate;
  engine::Ref<engine::SceneObject> ingredientContent;
  engine::Ref<engine::Button> upgradeButton;
  engine::Ref<SoundGroup> upgradedSounds;
  AutoIncreasedList<UpgradeIngredientTranslation*> ingredientTranslations{
      [this] { return &ingredientTranslationTemplate.Create(ingredientContent.Get()); }};
  std::shared_ptr<ItemInstance> currentItem;
  std::shared_ptr<ItemInstance> offeredItem;
};

}  // namespace game
