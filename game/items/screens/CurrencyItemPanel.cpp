/*
 * Puts icons and amounts into small item views. The panel looks up each requested asset in a list
 * of what the container holds, taken once per call, and gives the result to a row. The single item
 * view instead keeps a share of the item itself, so that a tap can still open its description
 * later.
 */
#include "game/items/screens/CurrencyItemPanel.h"

#include <algorithm>

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Numbers.h"
#include "game/items/ItemInstance.h"
#include "game/items/ItemTraits.h"
#include "game/items/containers/ItemContainer.h"
#include "game/items/screens/ItemWindows.h"

namespace game {

ENGINE_CLASS(CurrencyItemTranslation);
ENGINE_CLASS(CurrencyItemPanel);
ENGINE_CLASS(MiniItemTranslation);

void CurrencyItemTranslation::Describe(engine::Description<CurrencyItemTranslation>& d) {
  d.Needed("iconImage", &CurrencyItemTranslation::iconImage)
      .Needed("amountText", &CurrencyItemTranslation::amountText);
}

void CurrencyItemTranslation::Translate(engine::Ref<engine::Sprite> icon, int amount) {
  iconImage->SetSprite(icon);
  amountText->SetText(NumberToStringK(static_cast<float>(amount)));
}

void CurrencyItemTranslation::Clear() {
  iconImage->SetSprite({});
  amountText->SetText("");
}

void CurrencyItemPanel::Describe(engine::Description<CurrencyItemPanel>& d) {
  d.Needed("content", &CurrencyItemPanel::content)
      .Needed("translationTemplate", &CurrencyItemPanel::translationTemplate);
}

void CurrencyItemPanel::Translate(const std::vector<engine::Ref<const ItemAsset>>& assets,
                                  const ItemContainer& container) {
  const auto owned = container.GetItemAssetsAndAmount();  // also contains the money
  translations.Show(assets, [&owned](CurrencyItemTranslation& row, const auto& asset) {
    // Compares asset pointers, so only the very same asset counts. An asset that the container
    // lacks still gets its row, with 0: for 250 of one asset and none of another, the rows get 250
    // and 0.
    const auto found =
        std::ranges::find(owned, asset.Get(), [](const auto& each) { return each.first; });
    row.Translate(asset->Icon(), found == owned.end() ? 0 : found->second);
  });
}

void MiniItemTranslation::Describe(engine::Description<MiniItemTranslation>& d) {
  d.Needed("iconImage", &MiniItemTranslation::iconImage)
      .Needed("amountText", &MiniItemTranslation::amountText)
      .Method("OnClick", &MiniItemTranslation::OnClick);
}

// The item must not be null, because its icon is read at once. With the sign, a stack of 5 shows
// "+5". An item that isn't stackable counts as 1.
void MiniItemTranslation::Translate(std::shared_ptr<ItemInstance> shown, bool showSign) {
  item = std::move(shown);
  iconImage->SetSprite(item->Icon());
  auto* stack = dynamic_cast<const IStackable*>(item.get());
  amountText->SetText((showSign ? "+" : "") + std::to_string(stack ? stack->Amount() : 1));
}

void MiniItemTranslation::Clear() {
  // Gives up this view's share of the item, so a cleared view doesn't keep it alive.
  item = nullptr;
  iconImage->SetSprite({});
  amountText->SetText("");
}

void MiniItemTranslation::OnClick() { InspectableItemWindow::Inspect(item); }

}  // namespace game
