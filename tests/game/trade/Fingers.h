// Functions that use a workbench like a player.
#pragma once

#include "game/items/containers/ItemContainer.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/Workbench.h"
#include "game/presentation/widgets/choices/TabsPanel.h"
#include "game/trade/benches/CraftingUI.h"
#include "game/trade/benches/RecipesPanel.h"

namespace game {

inline void ChooseRecipe(CraftingUI& bench, int tab, std::size_t row) {
  bench.OpenRecipesPanel();
  bench.Object().GetInChildren<TabsPanel>(true)->TrySelectTabOfIndex(tab);
  bench.Object().GetAllInChildren<RecipeUI>(true)[row]->Select();
}

// Puts the first fitting item from the bag into each empty slot of the workbench.
inline void FillPlaces(Workbench& bench, const ItemContainer& bag) {
  for (const auto& holder : bench.Object().Get<WorkbenchView>()->itemHolders) {
    if (holder->Item()) continue;
    for (const auto& item : bag.GetItems()) {
      if (item->Blocked() || !holder->CanBePlaced(item.get(), false)) continue;
      holder->SetItem(item);
      break;
    }
  }
}

}  // namespace game
