/*
 * Guards and draws one ingredient slot of a recipe. SetIngredient stores the wanted ingredient,
 * and the drop check, the labels and the description all read it from there. UpdateVisuals redraws
 * everything from the present ingredient and item, so it can be called at any time after either
 * has changed. A null ingredient makes a blank slot that accepts nothing.
 */
#include "game/trade/benches/IngredientHolder.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/items/screens/ItemWindows.h"
#include "game/trade/recipes/Ingredients.h"

namespace game {

ENGINE_CLASS(IngredientHolder);

void IngredientHolder::Describe(engine::Description<IngredientHolder>& d) {
  d.Needed("itemHolder", &IngredientHolder::itemHolder)
      .Needed("itemTranslation", &IngredientHolder::itemTranslation)
      .Needed("amountLabel", &IngredientHolder::amountLabel)
      .Needed("bagLabel", &IngredientHolder::bagLabel);
}

void IngredientHolder::Awake() {
  // Captures this and not the ingredient, so that the check follows each later SetIngredient.
  itemHolder->AddLimitation([this](const game::Item& dropped, std::string& whyFalse) {
    if (ingredient && ingredient->Check(dynamic_cast<const ItemInstance*>(&dropped))) return true;
    whyFalse = Localize("WrongIngredient");
    return false;
  });
  itemHolder->ItemChangedEvent.Add(this, &IngredientHolder::UpdateVisuals);
  itemHolder->TappedEmptyEvent.Add(this, &IngredientHolder::DescribeIngredient);
  UpdateVisuals();
}

// Null if the slot is empty or its item isn't an ItemInstance.
std::shared_ptr<ItemInstance> IngredientHolder::Item() const {
  return std::dynamic_pointer_cast<ItemInstance>(itemHolder->Item());
}

void IngredientHolder::SetIngredient(std::shared_ptr<const IIngredient> wanted) {
  // Store the new ingredient before the old item leaves, because its departure can trigger
  // UpdateVisuals, which should already draw the new one.
  ingredient = std::move(wanted);
  itemHolder->TryUnblockCurrentItem();
  // If the slot was empty, no item has changed and nothing else would redraw it.
  UpdateVisuals();
}

void IngredientHolder::DescribeIngredient() {
  if (!ingredient) return;
  InspectableItemWindow::Inspect(ingredient);
  GlobalEvents::CallWarning(Localize("DragItHere"), {1, 1, 1});
}

void IngredientHolder::UpdateVisuals() {
  const auto item = Item();
  itemTranslation->SetTranslation(item ? nullptr : ingredient.get());
  // Two pieces placed out of five needed read "2 / 5", and an empty slot reads "0 / 5".
  amountLabel->SetText(ingredient ? Format("<color=white>{0}</color> / {1}",
                                           item ? item->Amount() : 0, ingredient->RequiredAmount())
                                  : "");
  ShowBag(item ? nullptr : ingredient.get());
}

void IngredientHolder::ShowBag(const IIngredient* wanted) {
  constexpr engine::Color enough{0.54f, 0.88f, 0.36f}, tooFew{1, 0.49f, 0.42f};
  // When the scene ends, items leave their slots, which calls this function. The player may already
  // be destroyed then.
  Player* player = Player::Current();
  bagLabel->Object().SetActive(wanted && player);
  if (!wanted || !player) return;
  const int amount = wanted->CountIn(PlayerItems::Of(*player).Inventory(), false);
  bagLabel->SetText(Localize("Inventory") + ": " + std::to_string(amount));
  // If five are needed, four in the bag get the warning color and five get the other one.
  bagLabel->SetColor(amount < wanted->RequiredAmount() ? tooFew : enough);
}

}  // namespace game
