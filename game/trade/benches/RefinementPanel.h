#pragma once

#include "engine/object/Event.h"
#include "game/items/screens/Workbench.h"

namespace game {

class EquipmentItem;
class Refinements;
class Refiner;

// A row of the RefinementPanel: shows one refinement, or that the player can add one there.
class RefinementTranslation : public engine::Component {
 public:
  // Pass an empty text for a row in which no refinement can be added yet. Its button is then
  // disabled.
  void Show(const std::string& text, bool canReroll, bool selected);
  void OnClick() { ClickEvent(*this); }
  engine::Event<RefinementTranslation&> ClickEvent;

  static void Describe(engine::Description<RefinementTranslation>& d);

 private:
  engine::Ref<engine::Label> modifierText;
  engine::Ref<engine::SceneObject> selectedVisuals;
  engine::Ref<engine::SceneObject> rerollVisuals;
  engine::Ref<engine::Button> button;
};

// The workbench that adds refinements (extra bonuses) to equipment, and rolls existing ones again.
// So far no item has the Refinements component, so this workbench takes no items.
class RefinementPanel : public Workbench {
 public:
  void SelectTranslation(RefinementTranslation& row);

  static void Describe(engine::Description<RefinementPanel>& d);

 protected:
  void Awake() override;
  bool IsReady() const override { return true; }
  bool Takes(const Item& item, std::string& whyFalse) const override;
  void Show() override;
  // Rolls the selected refinement again, or adds one if the selected row has none.
  Result TryWork() override;

 private:
  EquipmentItem* Placed() const;
  int SelectedIndex() const;

  engine::Ref<Refiner> refiner;
  std::vector<engine::Ref<RefinementTranslation>> refinementTranslations;
  // The two captions of the work button: for adding a refinement, and for rolling one again.
  engine::Ref<engine::SceneObject> refineButton;
  engine::Ref<engine::SceneObject> rerollButton;
  engine::Ref<RefinementTranslation> selectedTranslation;
};

}  // namespace game
