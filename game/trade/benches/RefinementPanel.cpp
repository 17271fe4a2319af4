/*
 * Lets the player pick one row of a placed item's refinements and work on it. A click on a row
 * reaches SelectTranslation through the row's event; the panel stores that row and updates its UI.
 * Show then asks the item's Refinements which rows can be replaced or added to, and TryWork asks
 * again for the selected row when the work is done. The selection belongs to the panel and not to
 * the item, so it stays when another item is placed.
 */
#include "game/trade/benches/RefinementPanel.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/core/Localization.h"
#include "game/items/equipment/Refinements.h"

namespace game {

ENGINE_CLASS(RefinementTranslation);
ENGINE_CLASS(RefinementPanel);

void RefinementTranslation::Describe(engine::Description<RefinementTranslation>& d) {
  d.Needed("modifierText", &RefinementTranslation::modifierText)
      .Needed("selectedVisuals", &RefinementTranslation::selectedVisuals)
      .Needed("rerollVisuals", &RefinementTranslation::rerollVisuals)
      .Needed("button", &RefinementTranslation::button)
      .Method("OnClick", &RefinementTranslation::OnClick);
}

void RefinementTranslation::Show(const std::string& text, bool canReroll, bool selected) {
  modifierText->SetText(text);
  button->SetInteractable(!text.empty());
  rerollVisuals->SetActive(canReroll);
  selectedVisuals->SetActive(selected);
}

void RefinementPanel::Describe(engine::Description<RefinementPanel>& d) {
  d.Base<Workbench>()
      .Needed("refiner", &RefinementPanel::refiner)
      .Needed("refinementTranslations", &RefinementPanel::refinementTranslations)
      .Needed("refineButton", &RefinementPanel::refineButton)
      .Needed("rerollButton", &RefinementPanel::rerollButton);
}

void RefinementPanel::Awake() {
  Workbench::Awake();
  for (const auto& row : refinementTranslations) {
    // The row passes itself along with the event, so one handler can serve every row.
    row->ClickEvent.Add(this, &RefinementPanel::SelectTranslation);
  }
}

bool RefinementPanel::Takes(const Item& item, std::string& whyFalse) const {
  auto* gear = dynamic_cast<const EquipmentItem*>(&item);
  // The order matters: the cast gives null for anything but equipment, and the later checks use
  // gear. Failing any of the three conditions gives the same message.
  if (gear && gear->GetComponent<Refinements>() && refiner->CanBeRefined(*gear)) return true;
  whyFalse = Localize("OnlyEquipment");
  return false;
}

void RefinementPanel::SelectTranslation(RefinementTranslation& row) {
  selectedTranslation = &row;
  UpdateUI();
}

EquipmentItem* RefinementPanel::Placed() const {
  return dynamic_cast<EquipmentItem*>(PlacedItem().get());
}

int RefinementPanel::SelectedIndex() const {
  // If no row is selected, the search ends at end(), and the index equals the number of rows. With
  // four rows, 0 to 3 are real rows and 4 means no selection, so Show marks none of them as
  // selected.
  const auto found = std::ranges::find(refinementTranslations, selectedTranslation);
  return static_cast<int>(found - refinementTranslations.begin());
}

void RefinementPanel::Show() {
  auto* item = Placed();
  // Without an item, or without Refinements on it, this is null. Each test below is then false and
  // all rows get an empty text.
  auto* refinements = item ? item->GetComponent<Refinements>() : nullptr;
  const int selected = SelectedIndex();
  const bool canReroll = refinements && refinements->RefinementCanBeReplaced(selected);
  const bool canRefine = refinements && refinements->RefinementCanBeAdded(selected);
  View().infoPanel->SetActive(!item);
  View().practicePanel->SetActive(item != nullptr);
  for (int i = 0; i < static_cast<int>(refinementTranslations.size()); ++i) {
    std::string text;
    // If row 0 can be replaced and row 1 can be added to, row 0 shows its modifier and row 1 the
    // invitation to add. A row that allows neither keeps the empty text.
    const bool isThere = refinements && refinements->RefinementCanBeReplaced(i);
    if (isThere) {
      text = refinements->GetStatModifier(i).ToString();
    } else if (refinements && refinements->RefinementCanBeAdded(i)) {
      text = Localize("AddNewRefinement");
    }
    refinementTranslations[static_cast<std::size_t>(i)]->Show(text, isThere, i == selected);
  }
  refineButton->SetActive(canRefine);
  rerollButton->SetActive(canReroll);
  // The button is hidden when the selected row offers no work, so it can stay interactable
  // whenever it is visible.
  View().workButton->Object().SetActive(canRefine || canReroll);
  View().workButton->SetInteractable(true);
}

Workbench::Result RefinementPanel::TryWork() {
  EquipmentItem* item = Placed();
  auto* refinements = item ? item->GetComponent<Refinements>() : nullptr;
  const int selected = SelectedIndex();
  // The test for null comes first because both calls dereference the item. Refine is given no row,
  // while Reroll needs the index of the one to replace.
  const bool isDone = refinements && (refinements->RefinementCanBeAdded(selected)
                                          ? refiner->Refine(*item)
                                          : refiner->Reroll(*item, selected));
  return isDone ? Result::Succeeded : Result::Refused;
}

}  // namespace game
