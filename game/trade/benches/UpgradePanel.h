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

// One thing that an upgrade takes, and how much of it there is.
class UpgradeIngredientTranslation : public engine::Component {
 public:
  void Translate(const ItemAssetInfo& info, int have);

  static void Describe(engine::Description<UpgradeIngredientTranslation>& d);

 private:
  engine::Ref<InspectableItemTranslation> itemTranslation;
  engine::Ref<engine::Label> amountText;
};

// Turns a piece of jewellery into its better form, step by step. Opened from the piece's own
// window.
class UpgradePanel : public Window, public IPlayerView {
 public:
  void Initialize(Player& player) override;

  // Stays closed for what can't be upgraded.
  void Open(const std::shared_ptr<ItemInstance>& itemToUpgrade);
  void Upgrade();

  static void Describe(engine::Description<UpgradePanel>& d);

 protected:
  void OnClosed() override { currentItem = nullptr; }

 private:
  using Actions = std::vector<ActionData<Player>>;

  void OfferUpgrade(const std::shared_ptr<Item>& item, Player& player, Actions& actions);
  void OpenOffered(Player&) { Open(offeredItem); }
  // Of a piece of equipment: red is a level that the player hasn't reached.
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
