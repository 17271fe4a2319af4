/*
 * Moves gold and crystals from the old saved amounts into the wallet of the given player, then
 * tries to unlock storage expansions and explains the change in a window. The old amounts double
 * as the marker for unfinished work: they are set to zero once moved, so a later call finds
 * nothing and ends silently.
 */
#include "game/legacy_items/SaveUpgraders.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(CurrencyUpgrader);

void CurrencyUpgrader::Describe(engine::Description<CurrencyUpgrader>& d) {
  d.Method("TryUpgrade", &CurrencyUpgrader::TryUpgrade);
}

void CurrencyUpgrader::TryUpgrade(Player& player) {
  PlayerItems& items = PlayerItems::Of(player);
  std::string description = Localize("CurrencyManagementChangeDescription");
  bool any = false;
  for (const auto& [currency, place] :
       {std::pair{CurrencyType::Gold, "{gold}"}, std::pair{CurrencyType::Crystals, "{crystals}"}}) {
    const int amount = SaveSystem::LoadCurrency(currency, "");
    // Filled in before the test for zero, so that the text shows 0 for a currency the player
    // didn't have, instead of the bare placeholder.
    description = Replace(description, place, NumberToStringWithSpaces(amount));
    if (amount == 0) continue;
    any = true;
    items.Wallet().AddCurrency(currency, amount);
    // Without this reset, the next call would pay out the same amount again.
    SaveSystem::SaveCurrency(currency, 0, "");
  }
  // With no old money there are neither expansions nor a window.
  if (!any) return;
  constexpr int expansions = 16;
  std::vector<std::string> ids;
  // Builds the ids from "p_stor_exp_1" to "p_stor_exp_16".
  for (int i = 1; i <= expansions; ++i) ids.push_back("p_stor_exp_" + std::to_string(i));
  items.PersonalStorage().TryUnlockExpansions(ids);
  constexpr float fontSize = 13;
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("CurrencyManagementChange"), description, Localize("Okay"), {}, {}, fontSize);
}

}  // namespace game
