// Two kinds of a box that is ticked or not. Their whole look is what content wires to their
// events. They store nothing.
#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Button;
}

namespace game {

// Tells every value that it is given, new or not.
class Tick : public engine::Component, public engine::IPointerClick {
 public:
  engine::AuthoredEvent<> onSelected;
  engine::AuthoredEvent<> onUnselected;
  // After one of the others, while it can't be changed by the player.
  engine::AuthoredEvent<> onDisabled;
  engine::AuthoredEvent<bool> Changed;

  bool Selected() const { return selected; }
  void SetValue(bool newSelected) { SetValue(newSelected, true); }
  // Without the callback only the look changes.
  void SetValue(bool newSelected, bool callback);
  bool Interactable() const { return interactable; }
  // Shows with the next value.
  void SetInteractable(bool value) { interactable = value; }

  void OnPointerClick(const engine::PointerEvent&) override;

  static void Describe(engine::Description<Tick>& d);

 private:
  bool interactable = true;
  bool selected = false;
};

// A button that stays in. Tells only changes.
class ButtonTick : public engine::Component {
 public:
  engine::AuthoredEvent<> onSelected;
  engine::AuthoredEvent<> onUnselected;
  engine::AuthoredEvent<bool> Changed;
  // Setting it here tells nobody.
  bool selected = false;

  void SetValue(bool value);
  bool Interactable() const;
  void SetInteractable(bool interactable);
  void OnClick() { SetValue(!selected); }

  static void Describe(engine::Description<ButtonTick>& d);

 protected:
  void Awake() override;

 private:
  engine::Ref<engine::Button> button;
};

}  // namespace game
