/*
 * A window that offers the decorations of a location that aren't unlocked yet, one block per
 * entry. Open fills the blocks and the currency panel, a click goes from the block through its
 * callback to TryUnlock, and OnClosed drops the pointers again. Blocks and panel only point to
 * entries, decorations and player, so these must live for as long as the window shows them.
 */
#include "game/world/decorations/DecorationPanel.h"

#include <algorithm>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/CurrencyItemPanel.h"
#include "game/world/decorations/LocationDecorations.h"

namespace game {

ENGINE_CLASS(DecorationBlock);
ENGINE_CLASS(DecorationPanel);

namespace {

void Show(AutoIncreasedList<MiniItemTranslation*>& tiles, const std::vector<ItemAssetInfo>& infos,
          bool showSign) {
  tiles.Show(infos, [showSign](MiniItemTranslation& tile, const ItemAssetInfo& info) {
    tile.Translate(info.GetItemInstance(), showSign);
  });
}

}  // namespace

void DecorationBlock::Describe(engine::Description<DecorationBlock>& d) {
  d.Needed("nameText", &DecorationBlock::nameText)
      .Needed("itemTranslationTemplate", &DecorationBlock::itemTranslationTemplate)
      .Needed("rewardContent", &DecorationBlock::rewardContent)
      .Needed("priceContent", &DecorationBlock::priceContent)
      .Needed("canvasGroup", &DecorationBlock::canvasGroup)
      .Method("OnClick", &DecorationBlock::OnClick);
}

// The lambda keeps a reference to content, so pass a member that lives as long as the tiles, not a
// temporary.
DecorationBlock::Tiles DecorationBlock::MakeTiles(const engine::Ref<engine::SceneObject>& content) {
  return Tiles([this, &content] { return &itemTranslationTemplate.Create(content.Get()); });
}

void DecorationBlock::Translate(IDecorationEntry& entry, const Player& player) {
  constexpr float pale = 0.3f;
  cachedDecorationEntry = &entry;
  nameText->SetText(Localize(entry.Name()));
  Show(rewardTranslations, entry.GetFilteredRewards(player), true);
  Show(priceTranslations, entry.Price(), false);
  // An entry that isn't available stays visible, but pale and without input, so it can't be
  // clicked.
  canvasGroup->SetAlpha(entry.Available() ? 1 : pale);
  canvasGroup->SetTakesInput(entry.Available());
}

// Forgets the entry, so a later click on this block does nothing until the next Translate.
void DecorationBlock::Clear() {
  cachedDecorationEntry = nullptr;
  for (auto* tiles : {&rewardTranslations, &priceTranslations}) {
    for (MiniItemTranslation* each : *tiles) each->Clear();
  }
}

void DecorationBlock::OnClick() {
  if (onClickAction && cachedDecorationEntry) onClickAction(*cachedDecorationEntry);
}

void DecorationPanel::Describe(engine::Description<DecorationPanel>& d) {
  d.Base<Window>()
      .Needed("decorationBlockTemplate", &DecorationPanel::decorationBlockTemplate)
      .Needed("content", &DecorationPanel::content)
      .Needed("nameText", &DecorationPanel::nameText)
      .Needed("currencyItemPanel", &DecorationPanel::currencyItemPanel);
}

DecorationBlock* DecorationPanel::MakeBlock() {
  DecorationBlock& made = decorationBlockTemplate.Create(content.Get());
  // The callback isn't tied to one entry: the block passes whichever entry it shows at the moment,
  // so it stays valid when the block gets another one.
  made.Initialize([this](IDecorationEntry& entry) { TryUnlock(entry); });
  return &made;
}

void DecorationPanel::Open(LocationDecorations& decorations, Player& buyer) {
  locationDecorations = &decorations;
  player = &buyer;
  nameText->SetText(Localize(decorations.Name()));
  std::vector<engine::Ref<const ItemAsset>> tracked;
  std::vector<IDecorationEntry*> offered;
  for (IDecorationEntry* entry : decorations.DecorationEntries()) {
    for (const ItemAssetInfo& price : entry->Price()) {
      const engine::Ref<const ItemAsset> asset = price.Asset();
      // Keeps each asset once, in the order of first appearance: prices of wood and stone, then
      // wood again, give wood and stone. Entries that are already unlocked count here too, though
      // they get no block.
      if (std::ranges::find(tracked, asset) == tracked.end()) tracked.push_back(asset);
    }
    if (!entry->Unlocked()) offered.push_back(entry);
  }
  decorationTranslations.Show(offered, [&](DecorationBlock& block, IDecorationEntry* entry) {
    block.Translate(*entry, buyer);
  });
  currencyItemPanel->Translate(tracked, PlayerItems::Of(buyer).Inventory());
  Window::Open();
}

// Closes the window whatever the result of the attempt, so the blocks never show an outdated
// state.
void DecorationPanel::TryUnlock(IDecorationEntry& entry) {
  if (locationDecorations && player) locationDecorations->TryUnlock(entry, *player);
  Close();
}

// Open sets all of this again, so nothing from the previous location is left over.
void DecorationPanel::OnClosed() {
  locationDecorations = nullptr;
  player = nullptr;
  for (DecorationBlock* each : decorationTranslations) each->Clear();
}

}  // namespace game
