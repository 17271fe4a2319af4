#pragma once

#include "engine/object/Event.h"
#include "game/items/screens/Workbench.h"

namespace game {

class EquipmentItem;
class Refinements;
class Refiner;

// One of the places for a refinement: what is there, or that one can be added.
class RefinementTranslation : public engine::Component {
 public:
  // Empty for a place that can't be used yet.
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

// Adds refinements to a piece of equipment, and rolls them again. Nothing that one can own takes
// any so far.
class RefinementPanel : public Workbench {
 public:
  void SelectTranslation(RefinementTranslation& row);

  static void Describe(engine::Description<RefinementPanel>& d);

 protected:
  void Awake() override;
  bool IsReady() const override { return true; }
  bool Takes(const Item& item, std::string& whyFalse) const override;
  void Show() override;
  // Rolls the chosen one again, or adds it.
  Result TryWork() override;

 private:
  EquipmentItem* Placed() const;
  int SelectedIndex() const;

  engine::Ref<Refiner> refiner;
  std::vector<engine::Ref<RefinementTranslation>> refinementTranslations;
  // On the button, for the one and for the other.
  engine::Ref<engine::SceneObject> refineButton;
  engine::Ref<engine::SceneObject> rerollButton;
  engine::Ref<RefinementTranslation> selectedTranslation;
};

}  // namespace game
